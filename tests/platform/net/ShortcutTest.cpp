#include "platform/net/Shortcut.h"

#include "platform/net/Connection.h"
#include "platform/net/Http.h"
#include "tests/platform/net/Server.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

struct Shortcuts : testing::Test {
    Loop loop;
    Server server{[](auto&) {}};
    std::optional<Shortcut> shortcut{server.port()};
    std::string heard;

    /// Says something to who has come by the shortcut, and hangs up.
    void answer(const std::string& bytes) {
        loop.settle();
        const auto socket = shortcut->accept();
        ASSERT_TRUE(socket);
        EXPECT_EQ(write(*socket, bytes.data(), bytes.size()), std::ssize(bytes));
        loop.settle();
        close(*socket);
    }
};

TEST_F(Shortcuts, CarryRequests) {
    const auto http = make<Http>();
    http->send({.url = server.url("/")}, [this](const HttpAnswer& answer) { heard = answer.body; });
    answer(httpAnswer("200 OK", "near"));
    EXPECT_EQ(heard, "near");
}

TEST_F(Shortcuts, CarryConnectionsWhileTheyAreOpen) {
    Connection connection;
    connection.received = [this](std::string_view bytes) { heard += bytes; };
    connection.connect("127.0.0.1", server.port(), 12);
    answer("near");
    EXPECT_EQ(heard, "near");

    shortcut.reset();
    connection.connected = [&] { connection.send("far"); };
    connection.connect("127.0.0.1", server.port(), 12);
    loop.settle();
    EXPECT_EQ(server.peers.front().got, "far");
}

} // namespace
