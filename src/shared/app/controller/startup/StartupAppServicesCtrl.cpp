#include "src/shared/app/controller/startup/StartupAppServicesCtrl.h"

#include "platform/data/Date.h"
#include "src/app/common/modulekit/ModuleEvent.h"
#include "src/app/common/utils/TextUtils.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

#include <algorithm>

namespace bingo {

void StartupAppServicesCtrl::postConstruct() {
    using Name = RestStartupEvent;
    const std::string& store = config->storeId;
    const auto othersRead = [] {};

    add<MultiConfigResponseEvent>(EventType<Event>("getRestConfig"), MultiConfigEvent(), othersRead);
    add<ServerTimeResponseEvent>(
        Name::GET_REST_SERVER_TIME, ServerTimeEvent(),
        [this](const Json& reply) {
            if (const auto now = platform::parseDate(reply["utc_now"].text()))
                serverTime->setNow(now->time_since_epoch().count());
        },
        Need::Optional);
    add<PatternsResponseEvent>(Name::GET_REST_PATTERNS, PatternsEvent(), [this](const Json& reply) {
        for (BingoPatternsVO& set : extractPatternsFromData(reply["patterns"]))
            patterns->addPatterns(std::move(set));
    });
    add<CollectionResponseEvent>(Name::GET_REST_COLLECTION_ITEMS, CollectionEvent(), othersRead);
    add<RoomsResponseEvent>(Name::GET_REST_ROOMS, RoomsEvent(store),
                            [this](const Json& reply) { addRooms(reply["rooms"]); });
    add<BotsResponseEvent>(Name::GET_REST_BOTS, BotsEvent(), [this](const BotInfoSD& bot) {
        users->add(UserVO::createBotUser(bot, config->baseURL));
    });
    add<RewardsResponseEvent>(Name::GET_REST_REWARDS, RewardsEvent(),
                              [this](const RewardSD& reward) { rewards->addReward(reward); });
    add<LevelsResponseEvent>(Name::GET_REST_LEVELS, LevelsEvent(),
                             [this](const LevelSD& level) { levels->addLevel(level); });
    add<PowerupsResponseEvent>(Name::GET_REST_POWERUPS, PowerupsEvent(),
                               [this](const PowerupSD& powerup) { powerups->addPowerup(powerup); });
    add<GoodBundlesResponseEvent>(
        Name::GET_REST_STORE_BUNDLES, GoodBundlesEvent(),
        [this](const GoodBundleSD& bundle) { goodBundles->registerGoodBundle(bundle); });
    add<AdsResponseEvent>(
        Name::GET_REST_ADS, AdsEvent(config->FBappId), [this](const AdSD& ad) { addAd(ad); }, Need::Optional);
    add<SettingsResponseEvent>(Name::GET_REST_SETTINGS, SettingsEvent(store), othersRead, Need::Optional);
    add<EndOfRoundOffersResponseEvent>(Name::GET_REST_END_OF_ROUND_OFFERS, EndOfRoundOffersEvent(store),
                                       othersRead, Need::Optional);

    on(StartupEvent::STARTUP_REST_SERVICES_BEGIN, &StartupAppServicesCtrl::begin);
    on(StartupEvent::CROSS_MODEL_DATA, &StartupAppServicesCtrl::link);
}

template <class Answer, class Request, class F>
void StartupAppServicesCtrl::add(const EventType<Event>& name, const Request& request, F load, Need need) {
    Catalogue& catalogue = catalogues_.emplace_back(Catalogue{name, Request::TYPE, Answer::TYPE, need});
    on(name, [=, this] {
        logger().info("[STARTUP] {0}", name.text());
        dispatch(request);
    });
    on(Answer::TYPE, [=, this, &catalogue](const Answer& answer) {
        if (std::exchange(catalogue.isLoaded, true)) return;
        if constexpr (std::is_invocable_v<F>)
            load();
        else if constexpr (std::is_invocable_v<F, decltype(answer.data)>)
            load(answer.data);
        else
            for (const auto& entry : answer.data) load(entry);
        logger().info("[STARTUP] {0}: received", name.text());
    });
}

void StartupAppServicesCtrl::addRooms(const Json& list) {
    for (const Json& entry : list.items()) {
        const std::string availability = entry["availability"].text();
        const bool isKnown = getEnum<RoomEnum>(entry["id"].text()).has_value();
        if (!isKnown || (availability != "active" && availability != "disabled")) continue;
        if (auto room = platform::deserialize<RoomVO>(entry)) rooms->addRoom(std::move(*room));
    }
    std::ranges::stable_sort(rooms->rooms, {}, [](const RoomPtr& room) { return room->index; });
}

void StartupAppServicesCtrl::addAd(const AdSD& ad) {
    if (TextUtils::small(ad.name).find(config->storeId) != std::string::npos) // or else for another store
        ads->addAd(std::make_shared<AdVO>(ad.id, ad.name, ad.position, ad.action, ad.media_url));
}

void StartupAppServicesCtrl::begin() {
    std::vector<std::reference_wrapper<platform::Flow>> loads;
    for (const Catalogue& catalogue : catalogues_) {
        if (catalogue.isLoaded) continue;
        auto& load = flow().dispatch(catalogue.name).waitFor(EventType<Event>(catalogue.answer.text()));
        const RestErrorFor error(catalogue.request);
        loads.push_back(catalogue.need == Need::Required ? load.orElse(error, [] {}) : load.orGoOn(error));
    }
    flow()
        .all(loads)
        .onFail([this] { dispatch(InitFailedEvent(StartupEvent::STARTUP_REST_SERVICES_BEGIN)); })
        .call(&StartupAppServicesCtrl::finish)
        .start();
}

void StartupAppServicesCtrl::finish() {
    dispatch(StartupEvent::CROSS_MODEL_DATA);
    logger().info("[STARTUP] [APP-SERVICE] == APP-SERVICE DATA END ==");
    dispatch(StartupEvent::STARTUP_REST_SERVICES_COMPLETE);
}

void StartupAppServicesCtrl::link() {
    const auto rewardsOf = [this](const std::vector<std::string>& ids) {
        std::vector<RewardPtr> found;
        for (const std::string& id : ids) found.push_back(rewards->getRewardById(id));
        return found;
    };
    for (const LevelPtr& level : levels->getAllLevels())
        level->rewardVO = rewards->getRewardById(level->rewardId);
    for (const RoomPtr& room : rooms->rooms) {
        room->daubRewardVO = rewards->getRewardById(room->daubRewardId);
        room->bingoRewardVO = rewardsOf(room->bingoRewardIds);
        room->chestRewardVO = rewardsOf(room->chestRewardIds);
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

void AnnouncementController::onSetting(const SettingResponseEvent& answer) {
    if (answer->id != idOf(SettingEnum::FEATURED_ROOM_ID)) return;
    settings->setSettingById(SettingEnum::FEATURED_ROOM_ID, answer->value);
    markRoom();
}

} // namespace bingo
