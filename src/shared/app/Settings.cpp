#include "src/shared/app/Settings.h"

#include "platform/core/Loop.h"

#include <chrono>

namespace bingo {

std::string SettingsModel::getSettingById(SettingEnum setting) const {
    const auto value = values_.find(std::string(idOf(setting)));
    return value == values_.end() ? std::string() : value->second;
}

void ServerTimeModel::setNow(Moment now) {
    reference_ = now;
    savedAt_ = platform::Loop::current().now();
}

Moment ServerTimeModel::calculateNow() const {
    using namespace std::chrono;
    if (!reference_) return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    return *reference_ + static_cast<Moment>((platform::Loop::current().now() - savedAt_) * 1000 + 0.5);
}

} // namespace bingo
