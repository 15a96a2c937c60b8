#include "src/logging/RemoteLogging.h"
#include "tests/platform/net/Server.h"

#include <gtest/gtest.h>

using namespace bingo;
using platform::Level;

namespace {

TEST(RemoteLogging, LinesCarryTheFactsAndBadNewsTheStack) {
    std::vector<std::string> sent;
    RemoteLoggingTarget target(
        [&](std::string_view level, std::string_view category, const std::string& body) {
            sent.push_back(std::string(category) + " " + std::string(level) + " " + body);
        },
        Level::Info);
    target.loggingParams.addParameter("user_id", "Not logged yet");
    target.loggingParams.addParameter("os", "");
    target.loggingParams.addParameter("user_id", "5");
    target.write(Level::Info, "com.varno.bingo.app::Main", "Up");
    target.loggingParams.removeParameter("os");
    target.write(Level::Fatal, "com.varno.bingo.app::Main", "Down");
    target.write(Level::Fatal, "platform::Picture", "/home/somebody/a.png is no picture");
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0], R"(com.varno.bingo.app::Main info Up os="" user_id="5")");
    const std::string start = R"(com.varno.bingo.app::Main critical Down user_id="5" )";
    EXPECT_TRUE(sent[1].starts_with(start)) << sent[1];
    EXPECT_GT(sent[1].size(), start.size());
    EXPECT_EQ(sent[1].find('/'), std::string::npos) << "folders may tell who plays";

    for (const char* name : {"", "two words", "a.b", "42"})
        EXPECT_THROW(target.loggingParams.addParameter(name, ""), std::logic_error) << name;
    EXPECT_NO_THROW(target.loggingParams.addParameter("1st-place", ""));
    EXPECT_THROW(target.loggingParams.removeParameter("os"), std::logic_error);
}

TEST(RemoteLogging, SendsLinesOneByOneOrTogether) {
    platform::Loop loop;
    std::vector<std::string> got;
    Server server([&](Server::Peer& peer) {
        if (peer.got.find("\r\n\r\n") + 4 >= peer.got.size()) return; // the body comes last
        got.push_back(peer.got.substr(0, peer.got.find(" HTTP"))
                      + peer.got.substr(peer.got.find("\r\n\r\n") + 3));
        peer.got.clear();
        peer.send(httpAnswer("200 OK", ""));
    });
    const auto http = platform::make<platform::Http>();
    sendToURL(*http, server.url("/clientlogs/"))("warning", "com.varno.bingo::Main", "Look out");
    loop.settle();

    const LogSender batch = sendToURLInBatches(*http, server.url("/all"));
    for (const double pause : {1.0, 1.5, 2.5}) {
        batch("info", "a::B", "line");
        loop.run(pause);
        loop.settle();
    }
    const std::string line = R"({"body":"line","log_level":"info","logger_name":"a::B"})";
    EXPECT_EQ(got, (std::vector<std::string>{"POST /clientlogs/com.varno.bingo::Main/warning\nLook out",
                                             "POST /all\n{\"logs\":[" + line + "," + line + "]}",
                                             "POST /all\n{\"logs\":[" + line + "]}"}));
}

} // namespace
