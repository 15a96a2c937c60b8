/*
 * Shows a small copy of the daily chip board in the lobby and opens the real one when it is
 * tapped. The skin draws the board, keeps the chip turning and reports taps; the mediator sets its
 * state from two models. Spins in the inventory switch the badge and the pulsing glow, and the
 * board's special state picks the chip's picture and the banner.
 */
#include "src/app/common/assets/AssetEnum.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/lobby/dailyzorvik/DailyZorvikEvents.h"
#include "src/shared/app/Extras.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

struct RightAnnouncementViewEvent {
    static constexpr EventType<Event> BUTTON_CLICKED{"BUTTON_CLICKED"};
};

/// The daily chip board in small, with a chip that keeps turning over.
class RightAnnouncementSkin final : public Skin {
public:
    platform::Point design() const override {
        return screenModel->isPhone() ? platform::Point{428, 413} : platform::Point{472, 456};
    }
    // Only the width counts, so the proportions hold. A larger design makes a smaller board: a
    // width of 380 gives a scale of 380 / 428, about 0.89, on a phone and 380 / 472, about 0.81,
    // elsewhere.
    void resize(double width, double) override { view->setScale(width / design().x); }

    void initialize() override {
        using platform::linear;
        const auto glow = add({"board_glow", {0, 0, 380, 386}, Part::TRANSPARENT});
        glow->setTouchable(false);
        // Board, chip and banner share one container, so a tap on any of them counts as a tap on
        // the button.
        const auto button = view->add<platform::Container>();
        add(*button, {"board", {0, 0, 380, 386}});
        chip_ = add(*button, {"chip", {187, 197, 194, 194}, Pivot::CENTRE});
        special_ = add(*button, {"special", {190, 309, 304, 88}, Pivot::CENTRE});
        on(button->events(), platform::Tap::TYPE,
           [this] { view->dispatch(Event(RightAnnouncementViewEvent::BUTTON_CLICKED)); });

        badge_ = view->add<platform::Container>();
        badge_->setName("free_chip");
        badge_->setPosition(260, 20);
        // The badge lies on the board but outside the button's container, so it has to let taps
        // through. Its digit is a fixed picture: it tells that a chip is there, not how many.
        badge_->setTouchable(false);
        putMirrored(*badge_, textureAtlas["notification_border"], {0, 0, 96, 96});
        add(*badge_, {"nbr_1", {36, 27, 24, 42}});

        // Narrowing to a width of 1 and back around the chip's centre looks like a turn, 0.8 s for
        // each. The glow's pulse is only written here; showNotification sets it going.
        flip_.kill().to(chip_, 0.4, {.width = 1}, linear).then().to(chip_, 0.4, {.width = 194}, linear);
        flip_.repeat().play();
        pulse_.kill().to(glow, 0.8, {.alpha = 1}, linear).then().to(glow, 1.6, {.alpha = 0}, linear).repeat();
    }

    void setSpecial(bool isSpecial) {
        const char* picture = isSpecial ? "chip_gold" : "chip";
        chip_->setTexture(textureAtlas[picture]);
        // The name follows the picture, so a search for the chip by name has to reckon with both.
        chip_->setName(picture);
        special_->setVisible(isSpecial);
    }
    void showNotification() {
        badge_->setVisible(true);
        pulse_.forward();
    }
    void hideNotification() {
        badge_->setVisible(false);
        pulse_.rewind();
    }

private:
    std::shared_ptr<platform::Container> badge_;
    std::shared_ptr<platform::Image> chip_, special_;
    platform::Timeline flip_{this}, pulse_{this};
};

class RightAnnouncementMediator final : public LobbyMediator {
public:
    void postConstruct() override {
        build(*skin, AssetEnum::REWARDS_ATLAS, onStage({1668, 720, 380, 386}, {1662, 870, 380, 386}));
        on(*skin, RightAnnouncementViewEvent::BUTTON_CLICKED,
           [this] { dispatch(LobbyNavigationEvent::SHOW_DAILY_ZORVIK, false); });
        // Each refresh is both registered and called at once, because the models may have been
        // filled before this listener existed.
        on(InventoryEvent::UPDATED, &RightAnnouncementMediator::showFreeChip);
        showFreeChip();
        on(ZorvikBoardEvent::SPECIAL_EVENT_SETTLED, &RightAnnouncementMediator::showEvent);
        showEvent();
    }

private:
    void showEvent() { skin->setSpecial(board->isSpecial()); }
    void showFreeChip() {
        mainUser->inventory.spins > 0 ? skin->showNotification() : skin->hideNotification();
    }

    Inject<RightAnnouncementSkin> skin{this};
    Inject<MainUserModel> mainUser{this};
    Inject<ZorvikBoardModel> board{this};
};

} // namespace

BeanList rightAnnouncementBeans(const platform::Beans& beans) {
    return beansOf<RightAnnouncementSkin, RightAnnouncementMediator>(beans);
}

} // namespace bingo
