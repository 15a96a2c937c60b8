#include "src/kessit/network/ClientNetworkFactory.h"

#include "platform/core/Log.h"
#include "platform/net/Connection.h"

namespace bingo {

namespace {

constexpr std::string_view KEEP_ALIVE = "KEEP_ALIVE";
constexpr std::size_t longestMessage = 1 << 20;
const platform::Logger logger("com.varno.bingo.kessit.network::DefaultClientNetwork");

/// Calls once, when nothing has restarted it for its time.
class Limit {
public:
    Limit(int milliseconds, std::function<void()> expired)
        : milliseconds_(milliseconds), expired_(std::move(expired)) {
        restart();
    }
    ~Limit() { stop(); }
    Limit(const Limit&) = delete;

    void restart() {
        stop();
        timer_ = platform::Loop::current().timer(milliseconds_ / 1000.0, 1, expired_);
    }
    void set(int milliseconds) {
        if (milliseconds == -1) return stop();
        milliseconds_ = milliseconds;
        restart();
    }

private:
    void stop() {
        if (timer_) timer_->end();
    }

    int milliseconds_;
    std::function<void()> expired_;
    std::shared_ptr<platform::Timer> timer_;
};

/// A client on a real socket.
class DefaultClientNetwork final : public ClientNetwork {
public:
    DefaultClientNetwork(DataFilter& codec, const ClientConfig& settings)
        : codec_(codec), settings_(settings) {
        connection_.connected = [this] { begin(); };
        connection_.failed = [this](std::error_code error) {
            const bool forbidden =
                error == std::errc::permission_denied || error == std::errc::operation_not_permitted;
            tell(forbidden ? &ClientObserver::onSecurityError : &ClientObserver::onIOError, error);
        };
        connection_.received = [this](std::string_view bytes) { receive(bytes); };
        connection_.closed = [this] { end(ClientObserverDisconnectionReason::KICKED_OUT); };
    }

    bool connect() override {
        if (!connection_.isOpen())
            connection_.connect(settings_.ip, settings_.port, settings_.connectionAttemptTimeOut / 1000.0);
        return connection_.isOpen();
    }

    void close() override { end(ClientObserverDisconnectionReason::BY_DEMAND); }

    void sendMsg(std::string_view id, const Json& payload) override {
        if (!limits_) return logger.warn("Not connected: {0} is not sent", id);
        limits_->clientInactivity.restart();
        limits_->keepAlive.restart();
        sendByteArray(codec_.serialize(id, payload));
    }
    void sendByteArray(std::string bytes) override { connection_.send(std::move(bytes) + settings_.endSign); }

    void setServerInactivityTimeOut(int milliseconds) override {
        set(&Limits::serverInactivity, milliseconds);
    }
    void setClientInactivityTimeOut(int milliseconds) override {
        set(&Limits::clientInactivity, milliseconds);
    }

private:
    /// They begin and end with the connection.
    struct Limits {
        explicit Limits(DefaultClientNetwork& client)
            : keepAlive(client.settings_.keepAliveTimeout, [&client] { client.keepAlive(); }),
              serverInactivity(
                  client.settings_.serverInactivityTimeOut,
                  [&client] { client.end(ClientObserverDisconnectionReason::SERVER_INACTIVITY_TIMED_OUT); }),
              clientInactivity(client.settings_.clientInactivityTimeOut, [&client] {
                  client.end(ClientObserverDisconnectionReason::CLIENT_INACTIVITY_TIMED_OUT);
              }) {}
        Limit keepAlive, serverInactivity, clientInactivity;
    };

    void begin() {
        limits_.emplace(*this);
        tell(&ClientObserver::onConnection);
    }

    void keepAlive() { sendByteArray(codec_.serialize(KEEP_ALIVE, Json::Object())); }

    void end(std::string_view reason) {
        tell(&ClientObserver::onDisconnection, reason);
        connection_.close();
        limits_.reset();
        unfinished_.clear();
    }

    void receive(std::string_view bytes) {
        limits_->serverInactivity.restart();
        limits_->keepAlive.restart();
        std::vector<std::string> messages;
        for (const char byte : bytes) {
            if (byte == settings_.endSign)
                messages.push_back(std::exchange(unfinished_, {}));
            else if (unfinished_.size() < longestMessage)
                unfinished_ += byte;
        }
        for (const std::string& message : messages)
            if (connection_.isOpen()) platform::Loop::guarded([&] { take(message); });
    }
    void take(const std::string& bytes) {
        const Json message = codec_.deserialize(bytes);
        if (message.exists()) return tell(&ClientObserver::onReceiveData, message);
        if (!bytes.empty()) logger.warn("{0} bytes that are no message", bytes.size());
    }

    void set(Limit Limits::*limit, int milliseconds) {
        if (!limits_) return logger.warn("Not connected: a limit of {0} ms is not set", milliseconds);
        ((*limits_).*limit).set(milliseconds);
    }

    DataFilter& codec_;
    const ClientConfig settings_;
    platform::Connection connection_;
    std::optional<Limits> limits_;
    std::string unfinished_;
};

} // namespace

std::unique_ptr<ClientNetwork> ClientNetworkFactory::defaultClientNetwork(DataFilter& codec,
                                                                          const ClientConfig& settings) {
    return std::make_unique<DefaultClientNetwork>(codec, settings);
}

} // namespace bingo
