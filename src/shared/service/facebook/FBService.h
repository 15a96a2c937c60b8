#pragma once

#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/util/Patience.h"

#include <functional>

namespace bingo {

/// The game's only door to the social network. It answers each request event by an event, later. What the
/// game wants to read there is asked for again until it comes, or the player has gone. What the device has
/// decides which of the two kinds there is.
class FBService : public BaseController {
public:
    void postConstruct() override;

protected:
    using Replied = std::function<void(const Json& reply)>;

    virtual void init(const FBInitEvent& request) = 0;
    virtual void logIn(const FBLoginEvent& request) = 0;
    virtual void logOut() = 0;
    /// Gives up all that is still being asked: a late answer would be taken for the next player's.
    virtual void forgetPlayer() = 0;
    virtual void rerequestPermission(const FBRerequestPermissionEvent& request) = 0;
    virtual void invite(const FBFriendInviteEvent& request) = 0;
    /// Reads a place of the network's graph. While the player stays, there is one reply.
    virtual void graph(const std::string& path, const Json& parameters, Replied replied) = 0;

private:
    /// Asks until a reply has the wanted member, and hands that reply on.
    void read(const std::string& path, const Json& parameters, std::string_view wanted, const Replied& take,
              GrowingPause pause = {});
    template <class Answer> void readList(const std::string& path, const Json& parameters) {
        read(path, parameters, "data", [this](const Json& reply) { dispatch(Answer(reply["data"])); });
    }

    std::map<std::string, std::shared_ptr<Owner>> unread_; // by path
};

} // namespace bingo
