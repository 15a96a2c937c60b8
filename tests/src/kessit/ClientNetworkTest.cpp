/*
 * Runs a network client against a listening server on one event loop and checks how it splits
 * bytes into messages, keeps a quiet line alive and names the reason when a connection ends. The
 * fixture is the client's observer and its filter at once, so reports end up as words in one log.
 * A test calls connect() first, because peer() needs an accepted connection; heard() hands out the
 * log and empties it.
 */
#include "src/kessit/network/ClientNetworkFactory.h"
#include "tests/platform/net/Server.h"

#include <gtest/gtest.h>

using namespace bingo;
using namespace std::string_literals;

namespace {

/// A client with short limits and a server that only listens; both write down what they hear.
struct Client : testing::Test, ClientObserver, DataFilter {
    platform::Loop loop;
    Server server{[](auto&) {}};
    // The limits are in milliseconds while loop.run() counts seconds: 40 for keep-alive, 400 for
    // the server's silence, 140 for the client's own.
    std::unique_ptr<ClientNetwork> client =
        ClientNetworkFactory::create(*this, {.ip = "127.0.0.1",
                                             .port = server.port(),
                                             .keepAliveTimeout = 40'000,
                                             .serverInactivityTimeOut = 400'000,
                                             .clientInactivityTimeOut = 140'000});
    std::string log;

    Client() { client->addObserver(*this); }

    std::string serialize(std::string_view id, const Json& payload) override {
        return std::string(id) + payload.print();
    }
    Json deserialize(std::string_view bytes) override { return bytes.empty() ? Json() : Json(bytes); }

    void onConnection() override { log += "connected "; }
    void onDisconnection(std::string_view reason) override { log.append(reason) += " "; }
    // Throws before it writes, so "bad" leaves no word in the log, and the "four" after it shows
    // that the client went on.
    void onReceiveData(const Json& message) override {
        if (message.text() == "bad") throw std::runtime_error("can't be taken");
        log += message.text() + " ";
    }
    void onIOError(std::error_code) override { log += "error "; }

    void connect() {
        EXPECT_FALSE(client->connect());
        loop.settle();
        EXPECT_TRUE(client->connect());
    }
    auto& peer() { return *std::next(server.peers.rbegin()); } // one more waits for the next connection
    void say(const std::string& bytes) {
        peer().send(bytes);
        loop.settle();
    }
    std::string heard() {
        loop.settle();
        return std::exchange(log, {});
    }
};

// A zero byte ends a message, however the bytes are cut: "thr", "e" and "e\0" make one "three".
// The empty message between two zeros leaves no mark in the log.
TEST_F(Client, PutsMessagesTogether) {
    connect();
    say("one\0two\0thr"s);
    say("e");
    say("e\0\0bad\0four\0"s);
    EXPECT_EQ(heard(), "connected one two three four ");
    client->sendMsg("hello", Json::Object{{"n", 1}});
    loop.settle();
    EXPECT_EQ(peer().got, "hello{\"n\":1}\0"s);
}

// Counted from connect(): "a" goes out at 39, so a keep-alive is due at 79, and by 128 there is
// still just that one. The server's "b" at 128 allows another by 169. Neither counts as the
// client's activity, so its 140 seconds end at 179.
TEST_F(Client, KeepsASilentLineAliveOnce) {
    connect();
    loop.run(39);
    client->sendMsg("a", {});
    loop.run(39);
    EXPECT_EQ(peer().got, "anull\0"s);
    loop.run(50);
    EXPECT_EQ(peer().got, "anull\0KEEP_ALIVE{}\0"s);
    say("b\0"s);
    loop.run(41);
    EXPECT_EQ(peer().got, "anull\0KEEP_ALIVE{}\0KEEP_ALIVE{}\0"s);
    EXPECT_EQ(heard(), "connected b ");
    loop.run(11);
    EXPECT_EQ(heard(), "CLIENT_INACTIVITY_TIMED_OUT ") << "keeping alive is no activity";
}

// Each end tells its reason once, and the next connection starts with fresh limits and an empty buffer.
TEST_F(Client, TellsWhyAConnectionEnds) {
    const struct {
        std::function<void()> cause;
        std::string reason;
    } ends[] = {
        {[&] { peer().close(); }, "KICKED_OUT "},
        {[&] { client->close(); }, "BY_DEMAND "},
        {[&] { loop.run(141); }, "CLIENT_INACTIVITY_TIMED_OUT "},
        {[&] {
             // Works on the open connection, and a message starts the count afresh: 29 seconds,
             // "x", 29 more, then 1.1 to pass 30. The "x" also completes what was left in the
             // buffer.
             client->setServerInactivityTimeOut(30'000);
             loop.run(29);
             say("x\0"s);
             loop.run(29);
             EXPECT_EQ(heard(), "unfinishedx ");
             loop.run(1.1);
         },
         "SERVER_INACTIVITY_TIMED_OUT "},
        {[&] {
             // -1 stops the count, so 150 seconds pass without an end; the next message sent
             // starts the 140 again.
             client->setClientInactivityTimeOut(-1);
             loop.run(150);
             EXPECT_EQ(heard(), "");
             client->sendMsg("a", {});
             loop.run(141);
         },
         "CLIENT_INACTIVITY_TIMED_OUT "},
    };
    for (const auto& end : ends) {
        connect();
        say("whole\0unfinished"s);
        EXPECT_EQ(heard(), "connected whole ");
        end.cause();
        EXPECT_EQ(heard(), end.reason);
        client->sendMsg("late", {});
        client->setServerInactivityTimeOut(5);
        loop.run(1);
        EXPECT_EQ(heard(), "");
    }
    client->close();
    EXPECT_EQ(heard(), "BY_DEMAND ") << "also when there is no connection";
}

TEST_F(Client, HearsNothingMoreOnceItHasClosed) {
    struct Leaver final : ClientObserver {
        explicit Leaver(ClientNetwork& client) : client(client) {}
        void onReceiveData(const Json&) override { client.close(); }
        ClientNetwork& client;
    } leaver(*client);
    // Added after the fixture, which has logged "first" by the time the leaver closes. "second"
    // came in the same bytes and is dropped.
    client->addObserver(leaver);
    connect();
    say("first\0second\0"s);
    EXPECT_EQ(heard(), "connected first BY_DEMAND ");
}

TEST_F(Client, ReportsThatNobodyAnswers) {
    const auto nobody = ClientNetworkFactory::create(*this, {.ip = "127.0.0.1", .port = 1});
    nobody->addObserver(*this);
    EXPECT_FALSE(nobody->connect());
    EXPECT_EQ(heard(), "error ");
}

} // namespace
