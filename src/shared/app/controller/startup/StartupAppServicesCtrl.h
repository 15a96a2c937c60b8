#pragma once

#include "src/shared/app/Ads.h"
#include "src/shared/app/Goods.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/framework/BaseController.h"

#include <list>

namespace bingo {

/// Loads what is the same for everybody, all at once: a row for each catalogue. When all are there it links
/// them, and says so. If one that is needed doesn't come, it says that. The next time it is asked, it loads
/// only what is missing.
class StartupAppServicesCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    struct Catalogue {
        OutputRestEvent request;
        EventKind answer;
        Need need;
        bool isLoaded = false;
    };
    /// A catalogue that others read when its answer comes.
    template <class Answer> Catalogue& add(const OutputRestEvent& request, Need need = Need::Required);
    /// One whose answer, or each entry of it, goes to a method.
    template <class Answer, class O, class F>
    void add(const OutputRestEvent& request, O* model, F O::*load, Need need = Need::Required);

    void setTime(const Json& reply);
    void addPatterns(const Json& reply);
    void addRooms(const Json& reply);
    void addBot(const BotInfoSD& bot);
    void addAd(const AdSD& ad);

    void begin();
    void link();
    void finish();

    Inject<MobileAppConfigModel> config{this};
    Inject<BingoPatternModel> patterns{this};
    Inject<RoomModel> rooms{this};
    Inject<UserModel> users{this};
    Inject<RewardModel> rewards{this};
    Inject<LevelModel> levels{this};
    Inject<PowerupModel> powerups{this};
    Inject<GoodBundlesModel> goodBundles{this};
    Inject<AdsModel> ads{this};
    Inject<ServerTimeModel> serverTime{this};

    std::list<Catalogue> catalogues_;
};

/// Keeps the server's settings, whoever has asked for them.
class SettingsCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    Inject<SettingsModel> settings{this};
};

/// Marks the featured room when the rooms are there, and each time the server names another one.
class AnnouncementController final : public BaseController {
public:
    void postConstruct() override;

private:
    void markRoom() { rooms->setFeaturedRoom(settings->featuredRoomId()); }
    void onSetting(const SettingResponseEvent& answer);

    Inject<RoomModel> rooms{this};
    Inject<SettingsModel> settings{this};
};

} // namespace bingo
