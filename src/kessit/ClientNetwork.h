#pragma once

#include "platform/data/Json.h"

#include <algorithm>
#include <system_error>

namespace bingo {

using platform::Json;

/// Where a client connects to, and how long it waits for what, in milliseconds.
struct ClientConfig {
    static constexpr char EOM = 0;
    static constexpr std::string_view IP = "0.0.0.0";
    static constexpr int PORT = 9339, CONNECTION_ATEMPT_TIME_OUT = 12'000, KEEP_ALIVE_TIMEOUT = 40'000,
                         SERVER_INACTIVITY_TIME_OUT = 1'800'000, CLIENT_INACTIVITY_TIME_OUT = 1'800'000;

    std::string ip{IP};
    int port = PORT;
    char endSign = EOM; // ends every message
    int connectionAttemptTimeOut = CONNECTION_ATEMPT_TIME_OUT;
    int keepAliveTimeout = KEEP_ALIVE_TIMEOUT; // of silence, until one message goes out that says nothing
    int serverInactivityTimeOut = SERVER_INACTIVITY_TIME_OUT; // without receiving anything
    int clientInactivityTimeOut = CLIENT_INACTIVITY_TIME_OUT; // without sending a message
};

/// Why a connection ended.
struct ClientObserverDisconnectionReason {
    static constexpr std::string_view KICKED_OUT = "KICKED_OUT",
                                      SERVER_INACTIVITY_TIMED_OUT = "SERVER_INACTIVITY_TIMED_OUT",
                                      CLIENT_INACTIVITY_TIMED_OUT = "CLIENT_INACTIVITY_TIMED_OUT",
                                      BY_DEMAND = "BY_DEMAND";
};

/// Turns messages into bytes and back, without the end byte.
class DataFilter {
public:
    virtual ~DataFilter() = default;
    virtual std::string serialize(std::string_view id, const Json& payload) = 0;
    /// A missing value if the bytes are no message.
    virtual Json deserialize(std::string_view bytes) = 0;
};

/// Is told what happens on a connection.
class ClientObserver {
public:
    virtual ~ClientObserver() = default;
    virtual void onConnection() {}
    virtual void onDisconnection(std::string_view /*reason*/) {}
    virtual void onReceiveData(const Json& /*message*/) {}
    /// The connection could not be made.
    virtual void onIOError(std::error_code) {}
    /// The system does not allow it.
    virtual void onSecurityError(std::error_code) {}
};

/// A lasting connection that carries messages. It can end and be made again; nothing makes it again by
/// itself.
class ClientNetwork {
public:
    virtual ~ClientNetwork() = default;

    /// Tells whether the connection is there already.
    virtual bool connect() = 0;
    virtual void close() = 0;
    virtual void sendMsg(std::string_view id, const Json& payload) = 0;
    virtual void sendByteArray(std::string bytes) = 0;

    /// A new limit counts from now on, until the connection ends; -1 suspends the old one until the next
    /// message restarts it.
    virtual void setServerInactivityTimeOut(int milliseconds) = 0;
    virtual void setClientInactivityTimeOut(int milliseconds) = 0;

    void addObserver(ClientObserver& observer) { observers_.push_back(&observer); }
    void removeObserver(ClientObserver& observer) {
        const auto found = std::find(observers_.begin(), observers_.end(), &observer);
        if (found != observers_.end()) observers_.erase(found);
    }

protected:
    template <class... Parameters, class... Args>
    void tell(void (ClientObserver::*notice)(Parameters...), const Args&... args) {
        for (ClientObserver* observer : std::vector(observers_)) (observer->*notice)(args...);
    }

private:
    std::vector<ClientObserver*> observers_;
};

} // namespace bingo
