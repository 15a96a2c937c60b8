/*
 * Runs the app's round beans and state machine in the lobby, with an in-memory Wire where the
 * network connection would be. The constructor puts its own factory into the global
 * ClientNetworkFactory::current before it builds the beans, so the game gets a Wire when it asks
 * for a connection. What a test says passes through the codec to the observers, and what the game
 * sends is kept as serialized text in sent.
 */
#pragma once

#include "platform/core/Beans.h"
#include "src/app/RoundBeans.h"
#include "src/kessit/network/ClientNetworkFactory.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/fsm/States.h"
#include "src/shared/service/multiplayer/NetworkManager.h"

#include <gtest/gtest.h>

namespace bingo {

/// The game in its lobby, on a line that a test speaks into instead of a server.
struct Line : testing::Test {
    struct Wire final : ClientNetwork {
        // The fixture learns of its wire only here, so say() needs a game that has already made
        // its connection.
        Wire(Line& line, DataFilter& codec) : line(line), codec(codec) { line.wire = this; }
        bool connect() override { return tell(&ClientObserver::onConnection), true; }
        void close() override {
            tell(&ClientObserver::onDisconnection, ClientObserverDisconnectionReason::BY_DEMAND);
        }
        void sendMsg(std::string_view id, const Json& payload) override {
            line.sent = codec.serialize(id, payload);
        }
        void sendByteArray(std::string) override {}
        void setServerInactivityTimeOut(int milliseconds) override { line.serverLimit = milliseconds; }
        void setClientInactivityTimeOut(int milliseconds) override { line.clientLimit = milliseconds; }
        void say(std::string_view message) {
            const Json json = codec.deserialize(message);
            if (json.exists()) tell(&ClientObserver::onReceiveData, json);
        }
        Line& line;
        DataFilter& codec;
    };

    Line() {
        ClientNetworkFactory::current = [this](DataFilter& codec, const ClientConfig&) {
            return std::make_unique<Wire>(*this, codec);
        };
        beans.add(dispatcher);
        beans.addAll(roundAppBeans());
        network = beans.find<NetworkManager>();
        dispatcher->run(appStates);
        send(StateEvent(StartupEvent::COMPLETE));
    }
    // The factory is global and holds this fixture's address, so it must not stay behind for the
    // next test.
    ~Line() override { ClientNetworkFactory::current = ClientNetworkFactory::defaultClientNetwork; }

    void send(const Event& event) { dispatcher->dispatchEvent(event); }
    /// What the server says: `say("BALL", Json::parse(R"({"ball": {"element": 7}})"))`.
    void say(std::string_view id, const Json& data = Json::Object()) {
        wire->say(Json(Json::Object{{"id", id}, {"data", data}, {"roomId", 12}}).print());
    }
    std::string state() const { return std::string(dispatcher->getCurrentStateTags().back()); }

    // Declared first and so destroyed last: the beans and the dispatcher go while the loop still
    // exists.
    platform::Loop loop;
    platform::Beans beans;
    std::shared_ptr<AppEventDispatcher> dispatcher = make<AppEventDispatcher>();
    NetworkManager* network = nullptr;
    Wire* wire = nullptr;
    std::string sent;
    int serverLimit = 0, clientLimit = 0;
};

} // namespace bingo
