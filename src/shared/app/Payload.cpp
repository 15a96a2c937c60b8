/*
 * Reads power-up counts from either form of the JSON and writes them as a plain map keyed by the
 * kind's id.
 */
#include "src/shared/app/Payload.h"

#include "src/shared/util/Find.h"

namespace bingo {

int PayloadPowerupSD::of(PowerupEnum kind) const { return findIn(counts, std::string(idOf(kind))); }

bool readJson(const Json& json, PayloadPowerupSD& powerups) {
    const Json& inner = json["powerups"];
    // A count of 0 is not stored, and a kind already in counts then keeps its number.
    for (const PowerupEnum kind : getValues<PowerupEnum>())
        if (const int count = (inner.flag() ? inner : json)[idOf(kind)].integer())
            powerups.counts[std::string(idOf(kind))] = count;
    return true;
}

void writeJson(Json& json, const PayloadPowerupSD& powerups) { platform::writeJson(json, powerups.counts); }

} // namespace bingo
