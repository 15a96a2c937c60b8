/*
 * Looks up settings by id and carries the server's last reported time forward.
 */
#include "src/shared/app/Settings.h"

#include "platform/core/Loop.h"
#include "src/shared/util/Find.h"

#include <chrono>

namespace bingo {

std::string SettingsModel::getSettingById(SettingEnum setting) const {
    return findIn(values_, std::string(idOf(setting)));
}

void ServerTimeModel::setNow(Moment now) {
    reference_ = now;
    savedAt_ = platform::Loop::current().wallClock();
}

Moment ServerTimeModel::calculateNow() const {
    using namespace std::chrono;
    if (!reference_) return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    // The wall clock counts in seconds: 1.25 since setNow() adds 1250 ms, and 0.5 rounds to the
    // nearest.
    return *reference_ + static_cast<Moment>((platform::Loop::current().wallClock() - savedAt_) * 1000 + 0.5);
}

} // namespace bingo
