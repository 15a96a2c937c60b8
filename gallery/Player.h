#pragma once

#include "platform/app/Application.h"
#include "platform/core/Beans.h"

namespace bingo {
class BaseCard;
}

namespace gallery {

/// Plays in any room as a person does, with a finger of its own: looks at the cards that are shown, turns the
/// page, taps the numbers that were drawn, and presses what is to be pressed. Scripts get these commands:
///
///     room tullix                        goes there from the lobby, locked or not
///     autoplay daubs bingos powerups     does that from now on, while the script goes on; or `autoplay off`
///     person 900000000000001             is that one of people.json on the social network's log-in page
class Player final : public platform::Owner {
public:
    Player(platform::Application& application, platform::Beans& beans);

private:
    void enter(const std::string& room);
    void takeOn(const std::string& tasks);
    void logInAs(const std::string& person);

    /// Each makes one move if there is one to make, and says so.
    void move();
    bool daub(const bingo::BaseCard& card);
    bool call(const bingo::BaseCard& card);
    bool usePowerup();
    /// Taps it, or turns the page if it lies on the other one.
    bool tapOnCard(platform::DisplayObject& object);
    bool tap(platform::DisplayObject* object);

    platform::Application& application_;
    platform::Beans& beans_;
    bool daubs_ = false, bingos_ = false, powerups_ = false;
    std::shared_ptr<platform::Timer> pace_;
};

} // namespace gallery
