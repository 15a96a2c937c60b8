#pragma once

#include "src/app/common/models/MobileAppConfigModel.h"
#include "src/app/common/modulekit/BaseController.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/Goods.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"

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
        EventType<Event> name;
        EventKind request, answer;
        Need need;
        bool isLoaded = false;
    };
    /// Who asks for it by name gets the request sent. The first answer is written into the models by a
    /// function that takes one of its entries, or all of it, or nothing if others read it.
    template <class Answer, class Request, class F>
    void add(const EventType<Event>& name, const Request& request, F load, Need need = Need::Required);
    void addRooms(const Json& list);
    void addAd(const AdSD& ad);

    void begin();
    void link();
    void finish();

    Inject<IMobileAppConfigModel> config{this};
    Inject<IBingoPatternModel> patterns{this};
    Inject<IRoomModel> rooms{this};
    Inject<IUserModel> users{this};
    Inject<IRewardModel> rewards{this};
    Inject<ILevelModel> levels{this};
    Inject<IPowerupModel> powerups{this};
    Inject<IGoodBundlesModel> goodBundles{this};
    Inject<IAdsModel> ads{this};
    Inject<IServerTimeModel> serverTime{this};

    std::list<Catalogue> catalogues_;
};

/// Keeps the server's settings, whoever has asked for them.
class SettingsCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    Inject<ISettingsModel> settings{this};
};

/// Marks the featured room when the rooms are there, and each time the server names another one.
class AnnouncementController final : public BaseController {
public:
    void postConstruct() override;

private:
    void markRoom() { rooms->setFeaturedRoom(settings->featuredRoomId()); }
    void onSetting(const SettingResponseEvent& answer);

    Inject<IRoomModel> rooms{this};
    Inject<ISettingsModel> settings{this};
};

} // namespace bingo
