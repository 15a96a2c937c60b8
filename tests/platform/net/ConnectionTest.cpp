#include "platform/net/Connection.h"
#include "tests/platform/net/Server.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct Connections : testing::Test {
    Loop loop;
    std::string log;
    Connection connection;

    Connections() {
        connection.connected = [this] { log += "connected "; };
        connection.failed = [this](std::error_code) { log += "failed "; };
        connection.received = [this](std::string_view bytes) { log += bytes; };
        connection.closed = [this] { log += "closed "; };
    }
    void connect(int port) {
        connection.connect("127.0.0.1", port, 12);
        EXPECT_EQ(log, "");
        loop.settle();
    }
};

TEST_F(Connections, CarryBytesBothWays) {
    Server server([](auto& peer) {
        if (peer.got.ends_with('\n')) peer.send("<" + peer.got);
    });
    connection.send("early");
    connect(server.port());
    EXPECT_TRUE(connection.isOpen());
    connection.send("one ");
    connection.send("two\n");
    loop.settle();
    EXPECT_EQ(log, "connected <one two\n");
}

TEST_F(Connections, TellOnceThatTheOtherSideHasGone) {
    for (const bool reset : {false, true}) {
        log.clear();
        Server server([&](auto& peer) { reset ? peer.reset() : peer.close(); });
        connect(server.port());
        connection.send("x");
        loop.settle();
        EXPECT_EQ(log, "connected closed ");
        EXPECT_FALSE(connection.isOpen());
        connection.send("y");
        loop.run(20);
        EXPECT_EQ(log, "connected closed ");
    }
}

TEST_F(Connections, FailWhereNobodyAnswers) {
    int port;
    {
        Server server([](auto&) {});
        port = server.port();
    }
    connect(port);
    EXPECT_EQ(log, "failed ");
    EXPECT_FALSE(connection.isOpen());
}

// What was sent arrives although the server had more to say, and the user hears nothing more.
TEST_F(Connections, EndInOrder) {
    Server server([](auto& peer) {
        if (peer.got.size() == 1) peer.send(std::string(100'000, 'x'));
    });
    connect(server.port());
    connection.send("a");
    const std::string last(3'000'000, 'b');
    connection.received = [this, &last](std::string_view) {
        connection.send(last);
        connection.close();
        log += "left ";
    };
    loop.settle();
    EXPECT_EQ(log, "connected left ");
    EXPECT_EQ(server.peers.front().got.size(), 1 + last.size());
    EXPECT_TRUE(server.peers.front().ended);
}

TEST_F(Connections, CanBeginAnewFromTheirOwnNotice) {
    Server server([](auto& peer) { peer.close(); });
    connection.closed = [this, &server] {
        log += "closed ";
        if (log.size() < 20) connection.connect("127.0.0.1", server.port(), 12);
    };
    connect(server.port());
    connection.send("x");
    loop.settle();
    EXPECT_EQ(log, "connected closed connected ");
    EXPECT_TRUE(connection.isOpen());
}

} // namespace
