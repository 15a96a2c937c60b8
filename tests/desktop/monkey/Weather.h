#pragma once

#include "desktop/LocalPlay.h"
#include "platform/core/Random.h"

namespace monkey {

/// Makes the servers and the phone fail, dawdle and cut links, now and then.
class Weather final : public platform::Owner {
public:
    Weather(desktop::LocalPlay& world, platform::Random& dice) : world_(world), dice_(dice) {}

    /// From now on something goes wrong about every so many seconds.
    void storm(double seconds);
    /// Nothing more goes wrong. What is late still comes late.
    void calm();

private:
    void strike();
    void spoilCall(const std::string& fault);
    std::string anyRoute();
    void order(const std::string& orders);

    desktop::LocalPlay& world_;
    platform::Random& dice_;
    std::shared_ptr<platform::Timer> strikes_;
};

} // namespace monkey
