/*
 * Plays three partners of the game: an offer wall, videos and a portal of achievements. The first
 * two share Payer: the game names the player first, a sheet shows the reward, and pay() books it
 * on that player's account in the local servers' world. The id that the game gave at the start
 * decides between cash and coins. The portal pays nothing; it only keeps which actions were seen
 * and how many achievements were claimed.
 */
#include "practice/BackEnds.h"
#include "practice/phone/Service.h"

namespace practice::phone {

namespace {

constexpr const char* NOTE = "This is a practice partner. Nothing leaves this machine.";

/// A partner that has the local servers pay the player.
class Payer : public Service {
protected:
    // Cash goes first: a loot with cash and coins would be told by its cash alone.
    static std::string describe(const Loot& loot) {
        return loot.cash ? std::to_string(loot.cash) + " cash" : std::to_string(loot.coins) + " coins";
    }
    // Finds the account whose partner id is the one the game set. True only if the world was also
    // committed; with no such account nothing is given.
    bool pay(const Loot& loot) {
        World& world = phone().servers.world;
        for (auto& [id, account] : world.accounts)
            if (partnerIdOf(account) == player_) {
                world.give(account, loot);
                return world.commit();
            }
        return false;
    }

    std::string player_;
};

/// Knows its cash currency by the application's own id.
class OfferWall final : public Payer {
    void start() override {
        answer("connect", [this](const Arguments& given) {
            cashId_ = given[0].text();
            notify("CONNECT_SUCCEEDED");
        });
        answer("setUserID", [this](const Arguments& given) { player_ = given[0].text(); });
        answer("showOffers", &OfferWall::show);
    }

    void show(const Arguments& given) {
        // The id asked for is compared with the one from connect: the same gives 2 cash, another
        // gives 250 coins.
        const Loot reward = given[0].text() == cashId_ ? Loot{.cash = 2} : Loot{.coins = 250};
        phone().screen.show({.sender = "Practice offers",
                             .title = "Say hello to a partner",
                             .figure = describe(reward),
                             .text = "Complete this offer, and the reward goes to your account.",
                             .note = NOTE,
                             .buttons = {{"offer_close", "Close"}, {"offer_complete", "Complete"}}},
                            [this, reward](const std::string& button) {
                                // Pays before the game turns active again, so that a game which
                                // then asks the servers finds the reward there.
                                if (button == "offer_complete") pay(reward);
                                // On a phone the wall is another screen, from which the game comes back.
                                phone().isGameActive = false;
                                phone().isGameActive = true;
                            });
    }

    std::string cashId_;
};

/// Its orders: {"empty": true}, it has no videos.
class Videos final : public Payer {
    void start() override {
        // The fourth argument is the zone that pays in cash. show() gets its zone as the second.
        answer("configure", [this](const Arguments& given) { cashZone_ = given[3].text(); });
        answer("setCustomID", [this](const Arguments& given) { player_ = given[0].text(); });
        answer("isAvailable", [this](const Arguments&) { return !isEmpty_; });
        answer("show", &Videos::show);
    }
    void order(const Json& orders) override { isEmpty_ = orders["empty"].flag(); }

    void show(const Arguments& given) {
        const Loot reward = given[1].text() == cashZone_ ? Loot{.cash = 1} : Loot{.coins = 100};
        notify("AdStarted", "AdColony");
        phone().screen.show({.sender = "Practice video",
                             .title = "A word from nobody",
                             .figure = describe(reward),
                             .text = "Watch to the end, and the reward goes to your account.",
                             .note = NOTE,
                             .buttons = {{"video_skip", "Skip"}},
                             .seconds = 5},
                            [this, reward](const std::string& button) {
                                // A skipped video never gets to pay(), and a payment that fails
                                // counts as unpaid too.
                                const bool isPaid = button == "done" && pay(reward);
                                notify("AdFinished", "AdColony");
                                // The result is part of the code itself, as in "V4VCReward|true|1
                                // cash", and follows the notice that the ad has finished.
                                notify((isPaid ? "V4VCReward|true|" : "V4VCReward|false|") + describe(reward),
                                       "AdColony");
                            });
    }

    std::string cashZone_;
    bool isEmpty_ = false;
};

/// The first time of each action is an achievement, which waits in the portal until it is claimed.
class Rewards final : public Service {
    void start() override {
        answer("isSupportedPlatform", [](const Arguments&) { return true; });
        answer("shouldShowBadge", [](const Arguments&) { return true; });
        answer("startSession", [this](const Arguments&) { notify("SESSION_STATE_CHANGED"); });
        answer("getUser", [this](const Arguments&) {
            return Json::Object{{"unclaimedAchievementCount", waiting()}};
        });
        answer("logAction", &Rewards::count);
        answer("openPortal", &Rewards::open);
    }
    int earned() const { return static_cast<int>(kept["earned"].members().size()); }
    // Nothing is stored for this number. With 3 actions seen and 2 claimed it is 1.
    int waiting() const { return earned() - kept["claimed"].integer(); }

    void count(const Arguments& given) {
        // The dot makes it a path: each action becomes a member under "earned", and earned()
        // counts those.
        const std::string place = "earned." + given[0].text();
        // A repeated action ends here, without a save or a notice.
        if (kept.at(place).exists()) return;
        kept.member(place) = true;
        save();
        notify("UNCLAIMED_ACHIEVEMENT");
        notify("USER_UPDATED");
    }

    void open(const Arguments&) {
        Sheet sheet{.sender = "Practice rewards",
                    .title = "Your achievements",
                    .figure = std::to_string(earned()),
                    .text = "Your first round, bingo, power-up and more each earn one. "
                            + std::to_string(waiting())
                            + " to claim. Here, achievements are for show: a claim brings nothing.",
                    .note = NOTE,
                    .buttons = {{"portal_close", "Close"}}};
        // Added last, so it becomes the leading button at the right. With nothing to claim, Close
        // leads.
        if (waiting() > 0) sheet.buttons.push_back({"portal_claim", "Claim"});
        notify("ACTIVITY_PRESENTED");
        phone().screen.show(sheet, [this](const std::string& button) {
            if (button == "portal_claim") {
                // Stores the total at the time of the tap, not a sum of claims, so waiting() falls
                // to 0 even if an achievement came while the sheet was open.
                kept.member("claimed") = earned();
                save();
                notify("USER_ACTION");
            }
            // Sent for both buttons, after a claim's own notice.
            notify("ACTIVITY_DISMISSED");
        });
    }
};

// Declared in one statement, so they register in this order, in which the phone then starts them.
const Installed offerWall = install<OfferWall>("offerwall", "partner.offerwall"),
                videos = install<Videos>("videos", "partner.video"),
                rewards = install<Rewards>("rewards", "partner.rewards");

} // namespace

} // namespace practice::phone
