#pragma once

#include "src/shared/app/Extras.h"
#include "src/shared/app/Players.h"

namespace bingo {

/// A player's balances.
struct UserInventorySD {
    std::string id;
    int experience = 0, coins = 0, keys = 0, energy = 0, cash = 0;
    int spins = 0; // free chips of the daily board
    int level = 0;
    std::string energy_autorefill_reference;
    int maxEnergy = 0;
    bool tutorial_completed = false;
    static constexpr auto table =
        fields(field("id", &UserInventorySD::id), field("experience", &UserInventorySD::experience),
               field("coins", &UserInventorySD::coins), field("keys", &UserInventorySD::keys),
               field("energy", &UserInventorySD::energy), field("cash", &UserInventorySD::cash),
               field("spins", &UserInventorySD::spins), field("level", &UserInventorySD::level),
               field("energy_autorefill_reference", &UserInventorySD::energy_autorefill_reference),
               field("max_energy", &UserInventorySD::maxEnergy),
               field("tutorial_completed", &UserInventorySD::tutorial_completed));
};

/// The balances and the wheel's meters, after time has changed them.
struct UserUpdateSD {
    UserInventorySD inventorySD;
    std::vector<SpindlexRoomProgressionVO> spindlexSD;
    static constexpr auto table = fields(field("user", &UserUpdateSD::inventorySD),
                                         field("spindlex_progressions", &UserUpdateSD::spindlexSD));
};

/// What somebody else has paid for the player.
struct ProviderSD {
    Json total;
    static constexpr auto table = fields(platform::required("total", &ProviderSD::total));
};
struct ProvidersSD {
    std::optional<ProviderSD> tapjoy, adcolony;
    static constexpr auto table =
        fields(field("tapjoy", &ProvidersSD::tapjoy), field("adcolony", &ProvidersSD::adcolony));
};
/// What a player has spent in dollars, and what of it came from the offer wall and rewarded videos.
struct UserSummarySD {
    std::string user_id;
    double total_spent = 0;
    ProvidersSD providers;
    std::string third_party_id;

    double tapjoy_amount() const { return amountOf(providers.tapjoy); }
    double ad_colony_amount() const { return amountOf(providers.adcolony); }

    static constexpr auto table =
        fields(field("user_id", &UserSummarySD::user_id), field("total_spent", &UserSummarySD::total_spent),
               field("transactions.provider_details", &UserSummarySD::providers),
               field("third_party_id", &UserSummarySD::third_party_id));

private:
    static double amountOf(const std::optional<ProviderSD>& provider) {
        return provider ? provider->total["amount"].number() : 0;
    }
};

/// Whether the player is here for the first time today.
struct UserDailyConnectionSD {
    bool dailyFirstConnection = false;
};
inline bool readJson(const Json& json, UserDailyConnectionSD& connection) {
    connection.dailyFirstConnection = json["day_nb"].number() <= 1;
    return true;
}

/// The player behind an account of the social network.
struct UserIdSD {
    struct User {
        AbsentText id;
        static constexpr auto table = fields(field("id", &User::id));
    } user;
    static constexpr auto table = fields(field("user", &UserIdSD::user));
};

} // namespace bingo
