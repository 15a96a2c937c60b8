#pragma once

#include "platform/app/Application.h"
#include "platform/core/Random.h"

#include <span>

namespace monkey {

/// Finds what can be touched, and touches it, nicely or not. Time passes while it does.
class Hand {
public:
    Hand(platform::Application& application, platform::Random& dice, std::function<void(double)> wait)
        : application_(application), dice_(dice), wait_(std::move(wait)) {}

    /// Taps the first of them that a finger can reach, if there is one. NAME and PARENT/NAME are as in
    /// scripts.
    bool tapFirst(std::span<const std::string> names);
    bool reaches(const std::string& name);
    /// Taps anything but those; rather what it has seldom touched.
    void tapAny(std::span<const std::string> spared = {});
    /// The same with any gesture: twice, with two fingers, held, or swiped. Or it types.
    void misbehave(std::span<const std::string> spared = {});
    /// All that a finger can reach, for a message.
    std::string inReach();

private:
    struct Target {
        std::string path;
        platform::DisplayObject* object;
    };

    std::vector<Target> targets() const;
    std::optional<platform::Point> reach(const Target& target);
    platform::Point choose(std::span<const std::string> spared);
    platform::Point anywhere();
    void press(platform::Point place, double seconds = 0);
    void swipe(platform::Point from, platform::Point to);
    void type();

    platform::Application& application_;
    platform::Random& dice_;
    std::function<void(double)> wait_;
    std::map<std::string, int> touched_;
};

} // namespace monkey
