/*
 * Assembles the beans and the plugin description from which the log-in comes up. loginBeans
 * gathers one ordered list: models, the controllers that work on them, the store and advertising
 * parts, the log-in's own controllers, and the screen at the end. A new bean belongs in the group
 * that matches it, so that this order holds. loginPlugin hands that function over uncalled,
 * together with the events for starting and clearing and the assets the screen is drawn with.
 */
#include "src/app/login/LoginBeans.h"

#include "src/app/RoundBeans.h"
#include "src/app/chartboost/ChartBoostController.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/controllers/FreeOffers.h"
#include "src/app/common/controllers/LocalNotificationController.h"
#include "src/app/common/controllers/RateMeController.h"
#include "src/app/common/controllers/SessionMController.h"
#include "src/app/common/controllers/TransactionsController.h"
#include "src/app/common/models/MobileAdsModel.h"
#include "src/app/login/LoginController.h"
#include "src/app/login/LoginMediator.h"
#include "src/app/login/PlayerChangeController.h"
#include "src/app/login/UserLoginController.h"
#include "src/app/rewardable/RewardableBoot.h"
#include "src/gamescene/endofroundoffers/EndOfRoundOffersLoader.h"
#include "src/shared/app/controller/collection/CollectionCtrl.h"
#include "src/shared/app/controller/facebook/FriendsCtrl.h"
#include "src/shared/app/controller/message/MessageCtrl.h"
#include "src/shared/app/controller/spindlex/SpindlexCtrl.h"
#include "src/shared/app/controller/startup/StartupAppServicesCtrl.h"
#include "src/shared/app/controller/user/DoubtCtrl.h"
#include "src/shared/app/controller/user/MainUserCtrl.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/util/TimeUtil.h"

namespace bingo {

namespace {
/// Models first, then who fills them, then the log-in, and the screen last.
BeanList loginBeans(const platform::Beans& beans) {
    BeanList all = beansOf<UserModel, BingoPatternModel, LevelModel, PowerupModel, CollectionModel,
                           SpindlexProgressionModel, RewardModel, MobileAdsModel, GoodBundlesModel,
                           RewardableLinkModel, PostalMessageModel, TimeUtil, ServerTimeModel, SessionMModel,
                           EnergyRefillModel, EndOfRoundOffersModel>(beans);
    // Appends a whole group behind what is there already, so the order of the calls below is the
    // order of the list.
    const auto add = [&](const BeanList& more) { all.insert(all.end(), more.begin(), more.end()); };
    // These entries wrap their bean in a member, so they are unpacked one by one where add would
    // take a ready BeanList.
    for (const auto& entry : roundLoginBeans()) all.push_back(entry.bean);
    add(beansOf<StartupAppServicesCtrl, AnnouncementController, MainUserCtrl, StartupMainUserCtrl, DoubtCtrl,
                FriendsCtrl, FBServiceCtrl, GiftServiceCtrl, MessageCtrl, MobileEnergyRefillController,
                SpindlexProgressionCtrl, CollectionCtrl>(beans));
    add(beansOf<MobileTransactionsController, EndOfRoundOffersLoader, RewardableBoot>(beans));
    add(beansOf<RateMeController, TapJoyController, AdColonyController>(beans));
    // An Amazon build gets the other groups but not this controller, so code shared by the stores
    // can't count on it.
    if (Build::STORE != StoreEnum::AMAZON) add(beansOf<SessionMController>(beans));
    add(chartBoostBeans(beans));
    add(beansOf<UserLoginModel, AuthenticationController, UserLoginController, PlayerChangeController,
                LoginController>(beans));
    add(loginScreenBeans(beans));
    return all;
}
} // namespace

// MobileStartupController sends INIT_LOGIN and waits for LOGIN_INITIALIZED before it hides the
// splash screen. Both assets have to be listed, because LoginMediator uses them as soon as it is
// set up.
const Plugin loginPlugin = {.init = LoginPluginEvent::INIT_LOGIN,
                            .ready = LoginPluginEvent::LOGIN_INITIALIZED,
                            .clear = LoginPluginEvent::CLEAR_LOGIN,
                            .cleared = LoginPluginEvent::LOGIN_CLEARED,
                            .assets = {AssetEnum::TEXTURE_CURTAINS, AssetEnum::STARTUP_LIKE_ATLAS},
                            .beans = loginBeans,
                            .staysAlive = true};

} // namespace bingo
