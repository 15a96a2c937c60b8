// A newcomer's first evening and the day after, by touches alone. The story is in tests/scripts/evening; the
// servers are told only how fast to play and how luck falls, and give her nothing that she doesn't earn or
// buy.

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/header/HeaderSkin.h"
#include "src/shared/app/Collections.h"
#include "tests/src/app/Play.h"

namespace bingo {
namespace {

using platform::Beans;
using Counts = std::map<std::string, int>;

struct Evening : Play {
    /// One start of the game. After each chapter, the screen and the servers must agree.
    void live(std::initializer_list<std::string> chapters) {
        std::vector<std::string> script;
        for (const std::string& chapter : chapters)
            script.insert(script.end(),
                          {"play tests/scripts/evening/" + chapter + ".txt", "wait 1", "agree " + chapter});
        play(script, [this](practice::BackEnds& servers) {
            servers.givesDailyChip = true;
            commands["agree"] = [this, &world = servers.world](Beans& beans, const std::string& chapter) {
                account = *world.byId(beans.find<MainUserModel>()->userID());
                EXPECT_EQ(shown(beans), booked()) << "after " << chapter;
            };
        });
    }

    /// The header's figures, and what the collections hold.
    static Counts shown(Beans& beans) {
        Counts counts;
        for (const char* bar : {"LevelBar", "EnergyBar", "CashBar", "CoinBar", "KeyBar", "PowerUpBar"})
            counts[bar] = firstNumberIn(*beans.find<HeaderSkin>()->view->find(bar)).value_or(-1);
        for (const CollectionItemPtr& item : beans.find<CollectionModel>()->collectionItemList)
            if (item->quantity > 0) counts[item->id] = item->quantity;
        return counts;
    }
    static std::optional<int> firstNumberIn(platform::DisplayObject& object) {
        if (const auto* number = dynamic_cast<DigitsDisplay*>(&object)) return number->value();
        if (const auto* container = dynamic_cast<platform::Container*>(&object))
            for (const auto& child : container->children())
                if (!dynamic_cast<TimerContainer*>(child.get()))
                    if (const auto number = firstNumberIn(*child)) return number;
        return std::nullopt;
    }

    /// The same by the servers' books.
    Counts booked() const {
        Counts counts = {{"LevelBar", account.level}, {"EnergyBar", account.energy},
                         {"CashBar", account.cash},   {"CoinBar", account.coins},
                         {"KeyBar", account.keys},    {"PowerUpBar", 0}};
        for (const auto& [kind, count] : account.powerups) counts["PowerUpBar"] += count;
        for (const auto& [item, count] : account.items)
            if (count > 0) counts[item] = count;
        return counts;
    }

    void liveBothDays() {
        live({"1-welcome", "2-rounds", "3-wheel", "4-shopping", "5-friends"});
        if (HasFailure()) return;
        hoursLater = 25;
        live({"6-next-day"});

        // It is still the account that she began with as a guest.
        EXPECT_EQ(account.facebookId, "900000000000009");
        EXPECT_EQ(account.games, 2);
        EXPECT_EQ(account.bingos, 8);
        EXPECT_EQ(account.orders.size(), 2u);
        EXPECT_EQ(account.spins, 0);
    }

    practice::Account account;
};

TEST_F(Evening, OfANewcomerWithATablet) { liveBothDays(); }

TEST_F(Evening, OfANewcomerWithAPhone) {
    isPhone = true;
    liveBothDays();
}

} // namespace
} // namespace bingo
