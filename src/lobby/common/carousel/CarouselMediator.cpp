/*
 * Ties the room carousel to the models. When a room settles in the centre, the skin's SELECT_ROOM
 * makes selectRoom store it in the model, ask for its player figures and refill the band below.
 * Model events go the other way: they renew locks, player figures, collection and spindlex
 * progress and the refill clock. Most handlers work on the currently selected room, so the skin's
 * listeners must be in place before the first setSelectedRoomIndex, which dispatches SELECT_ROOM.
 */
#include "src/app/common/assets/AssetEnum.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/lobby/common/carousel/CarouselSkin.h"
#include "src/lobby/common/carousel/CarouselViewEvent.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/util/TimeUtil.h"

namespace bingo {

namespace {

/// Keeps the selected room equal to the one in the carousel's centre, and the band below it up to date.
class CarouselMediator final : public LobbyMediator {
public:
    void postConstruct() override {
        using Self = CarouselMediator;
        build(*skin, AssetEnum::LOBBY_ATLAS, screenModel->canvasRect);
        skin->rooms = roomModel->rooms;
        // The skin takes remainders by the number of rooms, which must not be zero, and the
        // handlers below need a selected room. With no rooms, none of them is registered.
        if (roomModel->rooms.empty()) return logger().error("There is no room to play in");

        on(*skin, CarouselViewEvent::CLICK_PLAY, &Self::enterRoom);
        on(*skin, CarouselViewEvent::SELECT_ROOM, &Self::selectRoom);
        on(*skin, CarouselViewEvent::CLICK_COLLECTION, &Self::showCollections);
        on(*skin, CarouselViewEvent::ARROW_CLICKED, [this] { click(); });
        // Must precede the next line: defineSelectedRoomIndex reads this level, and the skin
        // judges by it which tiles are locked.
        skin->userLevel = mainUserModel->userVO->stats.level;
        skin->setSelectedRoomIndex(defineSelectedRoomIndex());
        on(InventoryEvent::UPDATED, &Self::updateLocks);
        on(SettingResponseEvent::TYPE, &Self::updateLocks); // it may name another featured room

        watch(collectionsModel->collectionItemList, &Self::onCollectionChange);
        on(MultiRoomInfosResponseEvent::TYPE, &Self::onRoomInfosRetrieved);
        on(AppEvent::LOBBY_READY, [this] { skin->show(); });
        // Until this event the arrows and the centre tile don't react to taps, though a swipe
        // already moves the carousel.
        on(AppEvent::ACTIVE_LOBBY, [this] { skin->activeLobbyButtons(); });
        restOnRoomChoice(*skin);
        on(SpindlexEvent::PROGRESS_UPDATED, &Self::updateSpindlexProgress);
        on(EnergyRefillEvent::TIMER_STARTED, &Self::startTimer);
        on(EnergyRefillEvent::TIMER_STOPPED, &Self::stopTimer);
    }

private:
    /// The room played last, the featured one for those who have played, or the latest that is unlocked.
    int defineSelectedRoomIndex() const {
        if (!roomModel->lastRoomPlayed.empty()) return roomModel->getRoomIndexById(roomModel->lastRoomPlayed);
        RoomPtr best = roomModel->getRoomById(settingsModel->featuredRoomId());
        if (!best || mainUserModel->customerType() == CustomerTypeEnum::INEXPERIENCED_USER) {
            // Reached when no featured room is found or the player is inexperienced. Of the rooms
            // returned for the player's level the highest unlockLevel wins: out of 1, 5 and 10 it
            // is 10, and the first one in a tie. The check for an empty list is needed because max
            // has no result for one.
            const auto open = roomModel->getRangeRoomByLevels(0, skin->userLevel);
            if (open.empty()) return 0;
            best = std::ranges::max(open, {}, &RoomVO::unlockLevel);
        }
        return roomModel->getRoomIndexById(best->id);
    }

    std::string roomId() const { return roomModel->currentSelectedRoom()->id; }

    void selectRoom() {
        // The model comes first, since roomId() and both updates below read the selected room from
        // it.
        roomModel->selectRoom(skin->selectedRoomIndex());
        dispatch(MultiRoomInfosEvent(roomId()));
        updateCollectionProgress();
        updateSpindlexProgress();
    }

    void updateLocks() {
        // The level is renewed before the locks, because the skin compares each room's unlock
        // level with it.
        skin->userLevel = mainUserModel->userVO->stats.level;
        skin->updateLocks();
    }

    void onRoomInfosRetrieved(const MultiRoomInfosResponseEvent& answer) {
        // An answer may come late: if the player has moved from one room to the next in the
        // meantime, the first room's figures must not be written to the second.
        if (answer->roomTypeId != roomId()) return;
        roomModel->updateCurrentRoomInfo(answer->players, answer->rooms);
        skin->updateRoomStats();
    }

    void onCollectionChange(const platform::ListChange<CollectionItemPtr>& change) {
        // Only a changed item renews the band at once; other changes to the list show with the
        // next selected room.
        if (change.what == platform::ListNotice::ItemChanged) updateCollectionProgress();
    }

    void updateCollectionProgress() {
        const auto show = [this](std::string_view suite, const std::vector<CollectionItemPtr>& items) {
            // Counts different items, not copies: quantities of 3, 0 and 1 give 2 out of 3.
            const auto owned =
                std::ranges::count_if(items, [](const auto& item) { return item->quantity > 0; });
            skin->band->setCollectionProgress(suite, static_cast<std::size_t>(owned), items.size());
        };
        const auto suites = collectionsModel->getCollectionItemByRoomId(roomId());
        show(CollectionSuiteEnum::COINS, suites->coins);
        show(CollectionSuiteEnum::CASH, suites->cash);
        show(CollectionSuiteEnum::SPINDLEX, suites->spindlex);
    }

    void updateSpindlexProgress() {
        const int progress = spindlexProgressionModel->getProgressionByRoomId(roomId());
        skin->band->setSpindlexProgression(progress);
        // The clock is followed only for progress strictly between nothing and the full set of
        // characters, and only while the model's timer runs. At either end stopTimer takes the
        // listener away.
        const bool canRunOut = progress > 0 && progress < std::ssize(RoomInfoBar::CHARACTERS);
        if (canRunOut && energyRefillModel->isTimerRunning)
            startTimer();
        else
            stopTimer();
    }

    void startTimer() {
        timeUtil->addClockListener(this, &CarouselMediator::updateRemainingTime);
        // Written at once, so the band doesn't wait for the next tick. stopTimer does the same, to
        // leave the model's final value on show.
        updateRemainingTime();
    }
    void stopTimer() {
        timeUtil->removeClockListener(this, &CarouselMediator::updateRemainingTime);
        updateRemainingTime();
    }
    void updateRemainingTime() { skin->band->setRemainingTime(energyRefillModel->remainingTimer); }

    // No check of the lock is needed here: the skin dispatches CLICK_PLAY only for an open room.
    void enterRoom() {
        click();
        chooseRoom(beans(), roomId(), "Play Button");
    }

    void showCollections() {
        click();
        dispatch(AppEvent::OPEN_COLLECTIONS, std::vector<std::string>());
    }

    Inject<CarouselSkin> skin{this};
    Inject<MainUserModel> mainUserModel{this};
    Inject<RoomModel> roomModel{this};
    Inject<SettingsModel> settingsModel{this};
    Inject<CollectionModel> collectionsModel{this};
    Inject<SpindlexProgressionModel> spindlexProgressionModel{this};
    Inject<EnergyRefillModel> energyRefillModel{this};
    Inject<TimeUtil> timeUtil{this};
};

} // namespace

BeanList carouselBeans(const platform::Beans& beans) {
    return beansOf<CarouselSkin, CarouselMediator>(beans);
}

} // namespace bingo
