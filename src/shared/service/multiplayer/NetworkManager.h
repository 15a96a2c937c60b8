#pragma once

#include "src/kessit/ClientNetwork.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Reads and writes the game server's messages: {"id", "data", "roomId"}. Every message goes out with the
/// room id that the server told last.
class CustomJsonOnlyFilter final : public DataFilter {
public:
    static constexpr int GLOBAL_SERVER_MSG_ID = -1;
    std::string serialize(std::string_view id, const Json& payload) override;
    Json deserialize(std::string_view bytes) override;

private:
    int roomId_ = GLOBAL_SERVER_MSG_ID;
};

/// The link to the game server, one connection for each stay in a room. It sends every event bound for the
/// server, and raises what the server says, and how the connection fares, as events.
class NetworkManager final : public BaseController, private ClientObserver {
public:
    void postConstruct() override;
    void preDestroy() override;

    /// Names the server. Until then nothing can be sent.
    void init(const std::string& host, int port);
    void sendEvent(const OutputNetworkEvent& event);

    /// As of ClientNetwork.
    void setServerInactivityTimeOut(int milliseconds);
    void setClientInactivityTimeOut(int milliseconds);

private:
    void onConnection() override;
    void onDisconnection(std::string_view reason) override;
    void onReceiveData(const Json& message) override;
    void onIOError(std::error_code error) override;
    void onSecurityError(std::error_code error) override;
    void raise(const StateEvent& event);

    std::unique_ptr<CustomJsonOnlyFilter> filter_;
    std::unique_ptr<ClientNetwork> client_;
    /// The player has asked to leave the room. However its link ends now, that is no loss.
    bool isLeaving_ = false;
};

} // namespace bingo
