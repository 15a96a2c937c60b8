/*
 * Plays the servers' part for the mailbox and shows it in several scenes. Mail listens on the bus
 * for requests to list or claim messages and answers them a moment later out of its inbox, or with
 * an error while it is down. Scenes first fill the inbox and the models, then enter the lobby,
 * show the header and send the event that starts what they want to see.
 */
#include "gallery/Mail.h"

#include "gallery/Gallery.h"
#include "src/app/busy/BusyIconMediator.h"
#include "src/app/chartboost/ChartBoostModel.h"
#include "src/app/rewardable/RewardableMediator.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Settings.h"
#include "src/shared/app/controller/message/MessageCtrl.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/AtEnd.h"

namespace gallery {

using namespace bingo;
using namespace platform;

Mail& Mail::on(Stage& stage) {
    const auto mail = make<Mail>(stage);
    // The empty function does its work by what it captures: its copy of the pointer keeps the mail
    // alive with the stage. The listeners hold this, so the mail must outlive the scene's
    // function.
    stage.keep(atEnd([mail] {}));
    return *mail;
}

Mail::Mail(Stage& stage) : Lobby(stage) {
    // The page is only noted down, and true tells the caller that it was opened.
    game.need<Device>().openLink = [this](const std::string& page) { return pages.push_back(page), true; };
    game.need<UserModel>(), game.need<RewardableLinkModel>(), game.need<ServerTimeModel>();
    game.need<MessageCtrl>(), game.need<RewardableMediator>();
    game.open(busyIconPlugin);

    Dispatcher& bus = game.beans.events();
    Owner::on(bus, UserIncomingMessagesEvent::TYPE, [this, &bus](const OutputRestEvent& request) {
        // The inbox is read when the answer goes out, so a message that is added in between is
        // listed too.
        answer(request, [this, &bus] { bus.dispatch(UserIncomingMessagesResponseEvent(inbox)); });
    });
    Owner::on(bus, UserIncomingMessageClaimsEvent::TYPE, [this, &bus](const OutputRestEvent& request) {
        // The claimed message's id must be the request's last field. It is copied, because the
        // reply runs after this handler has returned.
        answer(request, [this, &bus, id = request.fields.back().second] {
            // A claimed message is gone from the next list. An id that isn't there removes
            // nothing, but is answered with the coins all the same.
            std::erase_if(inbox, [&](const auto& message) { return message.id == id; });
            UserIncomingMessageClaimstSD claim{id, GlobalPuchasedPayloadSD()};
            claim.reified_payload->coins = 150;
            bus.dispatch(UserIncomingMessageClaimsResponseEvent(claim));
        });
    });
}

void Mail::answer(const OutputRestEvent& request, std::function<void()> reply) {
    // The request and the reply are captured by value, as both are needed after the caller has
    // gone on. isDown and refusal are read when the time is up, so a change within that 0.1 still
    // counts. On a refusal the reply doesn't run, and a claim leaves the inbox as it was.
    after(0.1, [=, this] {
        if (!isDown) return reply();
        game.say(RestServiceErrorEvent::NO_ANSWER, "", request, "", platform::HttpAnswer{.status = refusal});
    });
}

void Mail::addGift(const std::string& sender, bool canBeGifted) {
    auto& users = game.need<UserModel>();
    // The sender's name serves as the id too. One who is known already isn't changed, so
    // canBeGifted counts only with the first gift.
    if (!users.getUserById(sender)) {
        const UserPtr added = UserVO::createUser(sender, "fb" + sender, true);
        added->firstname = sender;
        added->picURL = "";
        added->gifting.canBeGifted = canBeGifted;
        users.add(added);
    }
    UserIncomingMessagesSD& gift = inbox.emplace_back();
    // Gifts and links share one counter, which doesn't go back after a claim, so a claim's id fits
    // a single message: "1", "2", "3".
    gift.id = std::to_string(++lastId_);
    gift.fromId = sender;
    gift.type = MessageTypeEnum::MAILBOX_GIFT;
}

void Mail::addLink(const std::string& payload, const std::string& error) {
    UserIncomingMessagesSD& link = inbox.emplace_back();
    link.id = std::to_string(++lastId_);
    // The reason alone decides the type: "Expired" makes a failure, whatever the payload is.
    link.type = error.empty() ? MessageTypeEnum::REWARDABLE_LINK : MessageTypeEnum::REWARDABLE_LINK_FAILURE;
    link.error = error;
    readJson(Json::parse(payload), link.link_payload);
}

void Mail::addAds() {
    for (const Json& ad : Game::catalogue("ads"))
        game.need<AdsModel>().addAd(std::make_shared<AdVO>(
            ad["id"].text(), ad["name"].text(), getEnum<AdPositionEnum>(ad["ad_position_id"].text()),
            ad["actions"].text(), ad["medium"]["content"].text()));
    auto& settings = game.need<SettingsModel>();
    settings.specialSaleEnabled = true;
    // Settings are stored as text, so the switches below are the word "true" and not a bool.
    settings.setSettingById(SettingEnum::FEATURED_ROOM_ID, "zorvik");
    settings.setSettingById(SettingEnum::TAPJOY_ENABLED, "true");
    settings.setSettingById(SettingEnum::SESSIONM_ENABLED, "true");
    game.need<SessionMModel>().isEnabled = true;
}

namespace {

void enterAndSay(Mail& mail, const EventType<Event>& request) {
    // The lobby and its header have to stand before the request goes out, and the inbox should be
    // filled before this call.
    mail.enter();
    mail.showHeader();
    mail.game.say(request);
}

void mailbox(Stage& stage) {
    Mail& mail = Mail::on(stage);
    mail.addGift("Ada", false);
    mail.addGift("Maximiliana-Konstantina");
    mail.addGift("Leo");
    const auto ad = std::make_shared<ChartBoostVO>(ChartBoostAdData{Json::parse(
        R"({"name": "Fruit Tumble", "more_apps": {"featured_text": "Match, pop &amp; tumble!"}})")});
    // The picture is read from the local content and set by hand before the model gets the ad.
    ad->texture = Texture(Picture::load(buildFolder() / "content/media/games/fruit-tumble.png"));
    mail.game.need<ChartBoostModel>().addChartBoostAdData(ad);
    enterAndSay(mail, MailboxEvent::REQUEST_SHOW_MAILBOX);
}

void noGifts(Stage& stage) {
    Mail& mail = Mail::on(stage);
    // There are friends to send gifts to, but the inbox stays empty, so the list comes back
    // without messages.
    mail.addFriends(2);
    enterAndSay(mail, MailboxEvent::REQUEST_SHOW_MAILBOX);
}

/// One after the other: two rewards, five, all there are, and the two failures.
void rewardLinks(Stage& stage) {
    Mail& mail = Mail::on(stage);
    // A piece of JSON without its braces, so that powerups can be joined to it. Its four
    // currencies and one powerup make five entries, with the keys counted though their amount is
    // 0; with seven powerups there are eleven.
    const std::string currencies =
        R"("coins": {"amount": 1250000}, "energy": {"amount": 5}, "cash": {"amount": 20}, "keys": {"amount": 0})";
    mail.addLink(R"({"coins": {"amount": 500}, "energy": {"amount": 5}})");
    mail.addLink("{" + currencies + R"(, "powerups": {"double_xp": 3}})");
    mail.addLink("{" + currencies + R"(, "powerups": {"chest_square": 1, "coins_square": 2, "double_coins": 3,
        "double_friends_daub": 4, "double_xp": 5, "friends_daub": 6, "instant_bingo_square": 7}})");
    mail.addLink("", "Expired");
    mail.addLink("", "Failed to create rewardable link visit");
    enterAndSay(mail, MailboxEvent::UPDATE_MAILBOX);
}

void ads(Stage& stage) {
    Mail& mail = Mail::on(stage);
    // The ads must be in the model before the startup event below asks for them.
    mail.addAds();
    enterAndSay(mail, LobbyAdsEvent::INIT_LOBBY_STARTUP);
}

const Scene all[] = {
    {"mailbox", mailbox}, {"mailbox_no_gifts", noGifts}, {"reward_links", rewardLinks}, {"ads", ads}};

} // namespace

} // namespace gallery
