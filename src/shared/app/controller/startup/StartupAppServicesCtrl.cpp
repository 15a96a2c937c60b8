/*
 * Loads the catalogues that the game needs at startup and links them. postConstruct lists each
 * request with its answer, a loader where one is wanted, and whether startup may go on without it,
 * but sends nothing. begin requests what isn't loaded yet and waits for it; finish then has link
 * join rewards and patterns to levels and rooms before it reports the end. SettingsCtrl stores the
 * settings from the same round of answers, and AnnouncementController marks a room once all is
 * complete.
 */
#include "src/shared/app/controller/startup/StartupAppServicesCtrl.h"

#include "platform/data/Date.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"
#include "src/shared/util/TextUtils.h"

#include <algorithm>

namespace bingo {

void StartupAppServicesCtrl::postConstruct() {
    using Self = StartupAppServicesCtrl;
    const std::string& store = config->storeId;
    // A catalogue added without a loader is still waited for, but its data is left to other
    // listeners, as the settings are to SettingsCtrl.
    add<MultiConfigResponseEvent>(MultiConfigEvent());
    add<ServerTimeResponseEvent>(ServerTimeEvent(), this, &Self::setTime, Need::Optional);
    add<PatternsResponseEvent>(PatternsEvent(), this, &Self::addPatterns);
    add<CollectionResponseEvent>(CollectionEvent());
    add<RoomsResponseEvent>(RoomsEvent(store), this, &Self::addRooms);
    add<BotsResponseEvent>(BotsEvent(), this, &Self::addBot);
    add<RewardsResponseEvent>(RewardsEvent(), rewards.get(), &RewardModel::addReward);
    add<LevelsResponseEvent>(LevelsEvent(), levels.get(), &LevelModel::addLevel);
    add<PowerupsResponseEvent>(PowerupsEvent(), powerups.get(), &PowerupModel::addPowerup);
    add<GoodBundlesResponseEvent>(GoodBundlesEvent(), goodBundles.get(),
                                  &GoodBundlesModel::registerGoodBundle);
    add<AdsResponseEvent>(AdsEvent(config->FBappId), this, &Self::addAd, Need::Optional);
    add<SettingsResponseEvent>(SettingsEvent(store)); // the refill and the partners read them only once
    add<EndOfRoundOffersResponseEvent>(EndOfRoundOffersEvent(store), Need::Optional);

    on(StartupEvent::STARTUP_REST_SERVICES_BEGIN, &Self::begin);
    on(StartupEvent::CROSS_MODEL_DATA, &Self::link);
}

template <class Answer>
StartupAppServicesCtrl::Catalogue& StartupAppServicesCtrl::add(const OutputRestEvent& request, Need need) {
    // The handlers keep a reference to this element, so catalogues_ must not move its elements as
    // it grows.
    Catalogue& catalogue = catalogues_.emplace_back(Catalogue{request, Answer::TYPE, need});
    on(Answer::TYPE, [this, &catalogue] {
        catalogue.isLoaded = true;
        logger().info("[STARTUP] Received {0}", catalogue.answer.text());
    });
    return catalogue;
}

template <class Answer, class O, class F>
void StartupAppServicesCtrl::add(const OutputRestEvent& request, O* model, F O::*load, Need need) {
    // The inner add registers the handler that sets isLoaded before this one is registered.
    // Without EARLY that handler could run first, and the loader would then skip the very first
    // answer.
    on(
        Answer::TYPE,
        [load = platform::bound(model, load), &catalogue = add<Answer>(request, need)](const Answer& answer) {
            // An answer that comes again is ignored, so its entries aren't loaded twice.
            if (catalogue.isLoaded) return;
            // A loader that accepts the whole data gets it in one call, as setTime does with its
            // Json; others, such as addBot, get it entry by entry.
            if constexpr (std::is_invocable_v<decltype(load), decltype(answer.data)>)
                load(answer.data);
            else
                for (const auto& entry : answer.data) load(entry);
        },
        Hears::EARLY); // before the answer counts as loaded
}

void StartupAppServicesCtrl::setTime(const Json& reply) {
    if (const auto now = platform::parseDate(reply["utc_now"].text()))
        serverTime->setNow(now->time_since_epoch().count());
}

void StartupAppServicesCtrl::addPatterns(const Json& reply) {
    for (BingoPatternsVO& set : extractPatternsFromData(reply["patterns"]))
        patterns->addPatterns(std::move(set));
}

void StartupAppServicesCtrl::addRooms(const Json& reply) {
    for (const Json& entry : reply["rooms"].items()) {
        const std::string availability = entry["availability"].text();
        const bool isKnown = getEnum<RoomEnum>(entry["id"].text()).has_value();
        if (!isKnown || (availability != "active" && availability != "disabled")) continue;
        if (auto room = platform::deserialize<RoomVO>(entry)) rooms->addRoom(std::move(*room));
    }
    // Rooms with the same index keep the order of the reply: indexes 2, 1, 2 become 1, 2, 2 with
    // the first 2 still ahead of the other.
    std::ranges::stable_sort(rooms->rooms, {}, [](const RoomPtr& room) { return room->index; });
}

void StartupAppServicesCtrl::addBot(const BotInfoSD& bot) {
    users->add(UserVO::createBotUser(bot, config->baseURL));
}

void StartupAppServicesCtrl::addAd(const AdSD& ad) {
    if (TextUtils::small(ad.name).find(config->storeId) != std::string::npos) // or else for another store
        ads->addAd(std::make_shared<AdVO>(ad.id, ad.name, ad.position, ad.action, ad.media_url));
}

void StartupAppServicesCtrl::begin() {
    std::vector<std::reference_wrapper<platform::Flow>> loads;
    for (const Catalogue& catalogue : catalogues_) {
        // After a failure, another begin asks only for what is still to come.
        if (catalogue.isLoaded) continue;
        auto& load = flow().dispatch(catalogue.request).waitFor(EventType<Event>(catalogue.answer.text()));
        const RestErrorFor error(catalogue.request);
        // A required catalogue that fails makes the whole load fail. An optional one is given up
        // on an error or when its time is over, but its handler stays, so a late answer is still
        // loaded.
        loads.push_back(catalogue.need == Need::Required
                            ? load.orElse(error, [] {})
                            : load.orGoOn(error).orGoOnAfter(OPTIONAL_ANSWER_SECONDS));
    }
    flow()
        .all(loads)
        .onFail([this] { dispatch(InitFailedEvent(StartupEvent::STARTUP_REST_SERVICES_BEGIN)); })
        .call(&StartupAppServicesCtrl::finish)
        .start();
}

void StartupAppServicesCtrl::finish() {
    // Answers may arrive in any order, so linking waits until here. It comes before COMPLETE so
    // that listeners to that find levels and rooms already joined.
    dispatch(StartupEvent::CROSS_MODEL_DATA);
    logger().info("[STARTUP] [APP-SERVICE] == APP-SERVICE DATA END ==");
    dispatch(StartupEvent::STARTUP_REST_SERVICES_COMPLETE);
}

void StartupAppServicesCtrl::link() {
    const auto rewardsOf = [this](const std::vector<std::string>& ids) {
        std::vector<RewardPtr> found;
        // One entry for each id, in the same order, so positions match those in the room's lists
        // of ids.
        for (const std::string& id : ids) found.push_back(rewards->getRewardById(id));
        return found;
    };
    for (const LevelPtr& level : levels->getAllLevels())
        level->rewardVO = rewards->getRewardById(level->rewardId);
    for (const RoomPtr& room : rooms->rooms) {
        room->daubRewardVO = rewards->getRewardById(room->daubRewardId);
        room->bingoRewardVO = rewardsOf(room->bingoRewardIds);
        room->chestRewardVO = rewardsOf(room->chestRewardIds);
        // This list is appended to, so without clearing it a second CROSS_MODEL_DATA would double
        // it. The lists above are assigned anew.
        room->patternsVO.clear();
        for (const std::string& id : room->patternsId)
            room->patternsVO.push_back(patterns->getPatternsVOByID(id));
    }
}

void SettingsCtrl::postConstruct() {
    on(SettingsResponseEvent::TYPE, [this](const SettingsResponseEvent& answer) {
        for (const SettingSD& setting : answer.data) {
            logger().debug("{0} = {1}", setting.id, setting.value);
            settings->addSetting(setting.id, setting.value);
        }
    });
}

void AnnouncementController::postConstruct() {
    on(StartupEvent::STARTUP_REST_SERVICES_COMPLETE, &AnnouncementController::markRoom);
    on(SettingResponseEvent::TYPE, &AnnouncementController::onSetting);
}

// Answers about other settings are ignored. The new value is stored before markRoom runs, the same
// method that marks the room at the end of startup.
void AnnouncementController::onSetting(const SettingResponseEvent& answer) {
    if (answer->id != idOf(SettingEnum::FEATURED_ROOM_ID)) return;
    settings->setSettingById(SettingEnum::FEATURED_ROOM_ID, answer->value);
    markRoom();
}

} // namespace bingo
