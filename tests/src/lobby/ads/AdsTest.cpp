/*
 * Checks which popups the lobby asks for on entry and in what order, and what an ad does once its
 * button is tapped. EntryChain starts the chain with an event and reads the requests that follow;
 * Ads sends such requests itself and looks at buttons, events and tracked clicks. In both, hear()
 * names the events to record, and since() lists those that came after its last call.
 */
#include "src/app/common/models/MobileAdsModel.h"
#include "src/app/softcurrency/SoftCurrencyMediator.h"
#include "src/lobby/common/EnterLobbyOnceController.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "tests/src/lobby/Mailing.h"

using namespace bingo;

namespace {

using Show = LobbyAdsEvent;
using Navigation = LobbyNavigationEvent;
using testing::Contains;
using testing::Not;

struct EntryChain : Mailing {
    void SetUp() override {
        Mailing::SetUp();
        mail->addAds();
        mail->setSales({SaleScope::LOBBY_OFFER, SaleScope::STARTER_PACK});
        hear(PushNotificationEvent::EVALUATE_PUSH_NOTIFICATION_STATUS, Navigation::SHOW_DAILY_ZORVIK,
             MailboxEvent::UPDATE_MAILBOX, Navigation::SHOW_OFFERS_POPUP, Navigation::SHOW_STARTER_PACK,
             Show::SHOW_SALE_POPUP, Show::SHOW_TAPJOY_AD_POPUP, Show::SHOW_FEATURED_ROOM_POPUP,
             Show::SHOW_NEW_ROOM_POPUP, Show::SHOW_STORE_POPUP, Show::SHOW_GENERIC_AD_POPUP,
             Show::SHOW_FAN_PAGE_AD_POPUP, Show::SHOW_SESSION_M_AD_POPUP, SessionMEvent::LOG_ACTION);
    }
    /// What the chain asks for after an event, without the names of the families.
    std::vector<std::string> stepsAfter(const EventType<Event>& event = Show::INIT_LOBBY_STARTUP) {
        say(event);
        std::vector<std::string> steps = since();
        // Turns "LobbyAdsEvent.SHOW_STORE_POPUP" into "SHOW_STORE_POPUP". A name without a dot
        // stays whole, since npos + 1 is 0.
        for (std::string& step : steps) step.erase(0, step.find('.') + 1);
        return steps;
    }
};

TEST_F(EntryChain, WaitsForTheBoardAndGoesThroughAllInItsOrder) {
    mail->addFriends(1);
    mail->addAds(); // two of each
    mail->inventory.spins = 2;
    game->need<EnterLobbyOnceController>(); // without the lobby, so that no board comes by itself
    // The chain halts at the board until DAILY_ZORVIK_SHOWN comes, so nothing after it may be in
    // this list.
    EXPECT_THAT(stepsAfter(), ElementsAre("EVALUATE_PUSH_NOTIFICATION_STATUS", "SHOW_DAILY_ZORVIK"));
    mail->enter();
    auto steps = stepsAfter(Navigation::DAILY_ZORVIK_SHOWN);
    // Two ads of a kind give two store popups, but the featured room is asked for once.
    EXPECT_EQ(std::ranges::count(steps, "SHOW_STORE_POPUP"), 2);
    EXPECT_EQ(std::ranges::count(steps, "SHOW_FEATURED_ROOM_POPUP"), 1);
    // Drops repeated neighbours, so that the list below checks the order of kinds; a kind that
    // came back later would still stand out.
    steps.erase(std::ranges::unique(steps).begin(), steps.end());
    EXPECT_THAT(steps, ElementsAre("UPDATE_MAILBOX", "SHOW_OFFERS_POPUP", "SHOW_SALE_POPUP",
                                   "SHOW_TAPJOY_AD_POPUP", "SHOW_FEATURED_ROOM_POPUP", "SHOW_NEW_ROOM_POPUP",
                                   "SHOW_STORE_POPUP", "SHOW_GENERIC_AD_POPUP", "SHOW_FAN_PAGE_AD_POPUP",
                                   "SHOW_SESSION_M_AD_POPUP", "LOG_ACTION"));
}

TEST_F(EntryChain, LeavesOutWhatIsNotForThisPlayer) {
    mail->enter();
    auto& settings = model<SettingsModel>();
    settings.specialSaleEnabled = false;
    // Spelt with a capital, this doesn't count as enabled: the Tapjoy step is missing below.
    settings.setSettingById(SettingEnum::TAPJOY_ENABLED, "True");
    settings.setSettingById(SettingEnum::FEATURED_ROOM_ID, "");
    // Takes two steps off the end, the SessionM popup and LOG_ACTION.
    model<SessionMModel>().isEnabled = false;
    EXPECT_THAT(stepsAfter(),
                ElementsAre("EVALUATE_PUSH_NOTIFICATION_STATUS", "UPDATE_MAILBOX", "SHOW_OFFERS_POPUP",
                            "SHOW_STARTER_PACK", "SHOW_NEW_ROOM_POPUP", "SHOW_STORE_POPUP",
                            "SHOW_GENERIC_AD_POPUP", "SHOW_FAN_PAGE_AD_POPUP"));
    mail->inventory.experience = 0;
    // Having spent something rules out the starter pack but not the offers.
    mail->user.totalSpent = 1;
    EXPECT_THAT(stepsAfter(),
                testing::AllOf(Contains("SHOW_OFFERS_POPUP"), Not(Contains("SHOW_STARTER_PACK"))));
    mail->user.totalSpent = 0;
    mail->inventory.spins = 1;
    // With a spin left the chain stops after its first step here, and no popup is asked for.
    EXPECT_THAT(stepsAfter(), ElementsAre("EVALUATE_PUSH_NOTIFICATION_STATUS"));
}

TEST_F(EntryChain, GoesOnWithoutBoardMailAndOffer) {
    mail->inventory.spins = 1;
    mail->isDown = true;
    // The model hands out a pointer to a const sale; the cast shares that object, so its media are
    // cleared in place and not in a copy.
    std::const_pointer_cast<Sale>(model<SaleModel>().getSaleByScope(SaleScope::LOBBY_OFFER))->media.clear();
    game->need<EnterLobbyOnceController>();
    stepsAfter();
    mail->enter();
    // The failure stands in for DAILY_ZORVIK_SHOWN and lets the chain go on. It is dispatched
    // without say(), so rest() has to follow by hand.
    game->beans.events().dispatch(InitFailedEvent(Navigation::SHOW_DAILY_ZORVIK));
    rest();
    // The fan page comes late in the order, so reaching it proves that neither the mail nor the
    // offer held the chain up.
    EXPECT_THAT(since(), Contains("LobbyAdsEvent.SHOW_FAN_PAGE_AD_POPUP"));
}

struct Ads : Mailing {
    void SetUp() override {
        Mailing::SetUp();
        mail->enter();
        // Adds one entry for each tracked ad: true when its button was tapped, false when it was
        // closed without that.
        game->beans.events().listen(MixPanelEvent::TRACK_CUSTOM_ADS, [this](const DataEvent<Json>& facts) {
            clicks.push_back(facts.data["userClicked"].flag());
        });
    }
    void show(const DataType<AdPtr>& request, const char* action = "",
              const char* picture = "[media]/games/fruit-tumble.png") {
        say(request, std::make_shared<const AdVO>("1", "Ad", std::nullopt, action, picture));
    }
    std::vector<bool> clicks;
};

TEST_F(Ads, EachButtonLeadsWhereItsAdSaysOnce) {
    const struct {
        DataType<AdPtr> request;
        const char *action, *label;
        EventType<Event> effect;
    } cases[] = {
        {Show::SHOW_SALE_POPUP, "CASH", "BUY NOW!", AppEvent::OPEN_HARD_CURRENCY_CASH},
        {Show::SHOW_SALE_POPUP, "", "BUY NOW!", AppEvent::OPEN_HARD_CURRENCY_COINS},
        {Show::SHOW_STORE_POPUP, "keys", "BUY NOW!", AppEvent::OPEN_SOFT_CURRENCY_KEYS},
        {Show::SHOW_STORE_POPUP, "powerups", "BUY NOW!", AppEvent::OPEN_SOFT_CURRENCY_POWERUPS},
        {Show::SHOW_STORE_POPUP, "energy", "BUY NOW!", AppEvent::OPEN_SOFT_CURRENCY_TICKETS},
        {Show::SHOW_TAPJOY_AD_POPUP, "cash", "SAVE NOW", TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS},
        {Show::SHOW_TAPJOY_AD_POPUP, "", "SAVE NOW", TapJoyBingoEvent::SHOW_TAPJOY_COINS_OFFERS},
        {Show::SHOW_FAN_PAGE_AD_POPUP, "", "GO!", MobileUtilsEvent::OPEN_FB_FAN_PAGE},
        {Show::SHOW_SESSION_M_AD_POPUP, "", "LEARN MORE", SessionMEvent::OPEN_SESSION_M},
    };
    // The effects of all rows are heard from the start, so a button that set off another row's
    // effect would show as well.
    for (const auto& row : cases) hear(row.effect);
    for (const auto& row : cases) {
        show(row.request, row.action);
        EXPECT_THAT(texts("ad_btn"), ElementsAre(row.label));
        tap("ad_btn", 2);
        EXPECT_THAT(since(), ElementsAre(row.effect.text()));
        // label is a plain pointer; with a std::string on one side the texts are compared and not
        // the addresses.
        if (row.label == std::string("BUY NOW!")) { // no store came to cover it
            // Closing the alert gives the ad back, and its button works once more.
            say(AppNativeDialogEvent::ALERT_CLOSED, AlertAnswer());
            tap("ad_btn", 2);
            EXPECT_THAT(since(), ElementsAre(row.effect.text()));
            tap("closeBtn");
        }
        EXPECT_FALSE(sees("ad_btn"));
        // Empties the list for the next row. Closing an ad whose button was tapped must not add a
        // false.
        EXPECT_THAT(std::exchange(clicks, {}), testing::Each(true));
    }
}

TEST_F(Ads, AnAddressKeepsItsCapitalsAndAMissingPictureIsSkipped) {
    show(Show::SHOW_NEW_ROOM_POPUP, "", "nowhere/gone.png");
    show(Show::SHOW_GENERIC_AD_POPUP, "http://host/Big?Q=1");
    // Waits behind the second ad, while the first was skipped for want of its picture. Tapping one
    // and closing the other gives the clicks true and false.
    show(Show::SHOW_GENERIC_AD_POPUP);
    EXPECT_THAT(texts("ad_btn"), ElementsAre("MORE INFO!"));
    tap("ad_btn");
    rest();
    EXPECT_THAT(texts("ad_btn"), ElementsAre("GOT IT!"));
    tap("closeBtn");
    EXPECT_THAT(mail->pages, ElementsAre("http://host/Big?Q=1"));
    EXPECT_THAT(clicks, ElementsAre(true, false));
}

TEST_F(Ads, OneComesBackFromUnderAStoreUnlessItLedThere) {
    game->open(softCurrencyPlugin);
    show(Show::SHOW_STORE_POPUP);
    show(Show::SHOW_FAN_PAGE_AD_POPUP);
    say(AppEvent::OPEN_SOFT_CURRENCY_KEYS);
    EXPECT_FALSE(sees("ad_btn"));
    // Closes the keys store, which brings the store ad back; taps that ad, which leads to a store;
    // closes this one too. The store ad is now gone, and the fan page ad that waited has its turn.
    for (const char* button : {"closeBtn", "ad_btn", "closeBtn"}) tap(button), rest();
    EXPECT_THAT(texts("ad_btn"), ElementsAre("GO!"));
}

TEST_F(Ads, TheFeaturedRoomDropsThoseThatWait) {
    model<SettingsModel>().setSettingById(SettingEnum::FEATURED_ROOM_ID, "thrask");
    hear(AppEvent::ROOM_SELECTED, MixPanelEvent::TRACK_CLICK_ENTER_ROOM);
    show(Show::SHOW_FEATURED_ROOM_POPUP);
    // Waits behind the featured room's ad and is dropped when the tap leads into the room.
    show(Show::SHOW_FAN_PAGE_AD_POPUP);
    tap("ad_btn");
    rest();
    EXPECT_FALSE(sees("ad_btn"));
    EXPECT_THAT(since(), ElementsAre("roomSelected", "mixpanel/track/click_enter_room"));
    EXPECT_EQ(model<RoomModel>().lastRoomPlayed, "thrask");

    model<RoomModel>().getRoomById("thrask")->availability = "disabled";
    show(Show::SHOW_FEATURED_ROOM_POPUP);
    tap("ad_btn");
    EXPECT_TRUE(since().empty()) << "it is coming soon";
}

TEST_F(Ads, OnlyThoseForThisScreenAreKept) {
    auto& ads = game->need<MobileAdsModel>();
    using enum AdPositionEnum;
    // The id is the first letter of the name. Its ending decides: lowRes is left out, HIGHres is
    // kept, and so is "c", which has none.
    for (const auto& [name, position] :
         {std::pair{"a HIGHres", EL_STORE}, {"b lowRes", EL_STORE}, {"c", EL_FEATURED_ROOM}})
        ads.addAd(std::make_shared<AdVO>(std::string(1, name[0]), name, position, "", ""));
    EXPECT_TRUE(ads.getAdById("a") && !ads.getAdById("b") && ads.getAdById("c"));
}

} // namespace
