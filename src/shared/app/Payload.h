#pragma once

#include "platform/data/Record.h"
#include "src/shared/app/PowerupEnum.h"

namespace bingo {

/// A text that may be missing, which is not the same as empty.
using AbsentText = std::optional<std::string>;

using platform::field;
using platform::fields;
using platform::Json;

struct PayloadSD {
    int amount = 0;
    static constexpr auto table = fields(field("amount", &PayloadSD::amount));
};

/// Power-ups by kind. It is told flat, or once more inside an object of the same name.
struct PayloadPowerupSD {
    std::map<std::string, int> counts;
    int of(PowerupEnum kind) const;
};
bool readJson(const Json& json, PayloadPowerupSD& powerups);
void writeJson(Json& json, const PayloadPowerupSD& powerups);

struct PayloadCollectionItemSD {
    std::map<std::string, int> amountByIdDico;
    static constexpr auto table = fields(field("collection_items", &PayloadCollectionItemSD::amountByIdDico));
};

/// What a goods bundle, a reward link or a message offers. A part that is there is given.
struct GlobalPayloadSD {
    std::optional<PayloadSD> coins, cash, keys, energy, random_powerups;
    std::optional<PayloadPowerupSD> powerups;
    std::optional<PayloadCollectionItemSD> collection_items;
    static constexpr auto table =
        fields(field("coins", &GlobalPayloadSD::coins), field("cash", &GlobalPayloadSD::cash),
               field("keys", &GlobalPayloadSD::keys), field("energy", &GlobalPayloadSD::energy),
               field("random_powerups", &GlobalPayloadSD::random_powerups),
               field("powerups", &GlobalPayloadSD::powerups),
               field("collection_items", &GlobalPayloadSD::collection_items));
};

} // namespace bingo
