#include "tests/practice/Client.h"

#include <asio.hpp>
#include <gtest/gtest.h>

#include <fstream>

using namespace practice;

namespace {

TEST(Http, GarbageHarmsNothing) {
    Practice practice({.control = true});
    Client client(practice);
    const std::string host = client.host();
    const struct {
        std::string bytes;
        int status;
    } requests[] = {
        {"nonsense\r\n\r\n", 400},
        {"GET  HTTP/1.1\r\n\r\n", 400},
        {"GET http://elsewhere/ HTTP/1.1\r\n\r\n", 400},
        {"GET / HTTP/1.1\r\nno colon\r\n\r\n", 400},
        {"POST /info HTTP/1.1\r\nContent-Length: 12x\r\n\r\n", 400},
        {"POST /info HTTP/1.1\r\nContent-Length: 99999999999999999999\r\n\r\n", 400},
        {"POST /info HTTP/1.1\r\nContent-Length: 9999999\r\n\r\n", 413},
        {"POST /info HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", 400},
        {std::string(40000, 'a'), 413},
        {"GET /%ff%00%zz%2 HTTP/1.1\r\n" + host + "\r\n", 404},
        {"DELETE /info HTTP/1.1\r\n" + host + "\r\n", 404},
        {"POST /control HTTP/1.1\r\nContent-Length: 3\r\n\r\n[[[", 400},
        {"POST /control HTTP/1.1\r\nContent-Length: 17\r\n\r\n{\"balls\":\"seven\"}", 400},
        {"POST /control HTTP/1.1\r\nContent-Length: 100000\r\n\r\n" + std::string(100000, '['), 400},
        {"POST /control HTTP/1.1\r\nContent-Length: 3\r\n\r\n{\"\xff", 400},
        {"GET /\xff HTTP/1.1\r\n" + host + "\r\n", 404},
        {"GET /control HTTP/1.1\r\n" + host + "\r\n", 200},
        {"GET /info HTTP/1.1\r\n" + host + "\r\n", 200},
    };
    for (const auto& request : requests)
        EXPECT_EQ(client.send(request.bytes).status, request.status) << request.bytes.substr(0, 60);
}

TEST(Http, KeepsItsDoorsShut) {
    Practice practice;
    Client client(practice);
    const auto logIn = [](const std::string& back) {
        return "/social/v2.2/dialog/oauth?person=900000000000001&redirect_uri="
               + platform::percentEncoded(back);
    };
    const struct {
        std::string target, host;
        int status;
    } requests[] = {
        {"/control", "127.0.0.1", 404},
        {"/info", "practice.test", 200},
        {"/info", "evil.example:80", 403},
        {"/info", "localhost.evil.example", 403},
        {logIn("http://127.0.0.1:1/back"), "localhost", 302},
        {logIn("http://127.0.0.1:1@evil.example/"), "localhost", 400},
        {logIn("http://localhost:1\\@evil.example/"), "localhost", 400},
        {logIn("http://127.0.0.1:1/\r\nSet-Cookie:a=b"), "localhost", 400},
    };
    for (const auto& [target, host, status] : requests)
        EXPECT_EQ(client.send("GET " + target + " HTTP/1.1\r\nHost: " + host + "\r\n\r\n").status, status)
            << target << " " << host;
}

TEST(Http, DropsIdleConnections) {
    double time = 0;
    Practice practice({.now = [&] { return time; }});
    asio::io_context context;
    std::deque<asio::ip::tcp::socket> idle;
    while (idle.size() < 210) {
        idle.emplace_back(context).connect(
            {asio::ip::address_v4::loopback(), asio::ip::port_type(practice.port())});
        practice.poll();
    }
    EXPECT_EQ(Client(practice).send("GET /info HTTP/1.1\r\n\r\n").status, 200);

    time += 61;
    practice.poll();
    idle.back().non_blocking(true);
    char byte = 0;
    asio::error_code error;
    idle.back().read_some(asio::buffer(&byte, 1), error);
    EXPECT_EQ(error, asio::error::eof);
}

TEST(Http, AnswersInOrderOnOneConnection) {
    Practice practice;
    Client client(practice);
    const std::string info = "GET /info HTTP/1.1\r\n" + client.host() + "\r\n";
    std::string three = info + info + "GET /nowhere HTTP/1.0\r\n" + client.host() + "\r\n";
    EXPECT_EQ(client.send(three).status, 200);
    for (int i = 0; i < 100 && practice.backEnds->journal.size() < 3; ++i) practice.poll();
    EXPECT_EQ(practice.backEnds->journal,
              (std::deque<std::string>{"GET /info 200", "GET /info 200", "GET /nowhere 404"}));
}

TEST(Http, ServesFilesOfTheContentFolderOnly) {
    const std::filesystem::path content = testing::TempDir() + "content",
                                assets = content / "zq/mobile/assets/1.0";
    create_directories(assets);
    for (const auto& file : {assets / "levels.json", assets.parent_path() / "World.cpp"})
        std::ofstream(file) << "{}";
    Practice practice({.content = content});
    Client client(practice);
    const auto status = [&](const std::string& path) {
        return client.send("GET " + path + " HTTP/1.1\r\n" + client.host() + "\r\n").status;
    };
    EXPECT_EQ(status("/zq/mobile/assets/1.0/levels.json"), 200);
    EXPECT_EQ(status("/zq/mobile/assets/1.0/../World.cpp"), 404);
    EXPECT_EQ(status("/zq/mobile/assets/1.0/%2e%2e/World.cpp"), 404);
    EXPECT_EQ(status("/zq/mobile/assets/1.0/..%2fWorld.cpp"), 404);
    EXPECT_EQ(status("/zq/mobile/assets/1.0/%2fetc%2fpasswd"), 404);
    EXPECT_EQ(status("/zq/mobile/assets/%2fetc/passwd"), 404);
    for (const char* page : {"tos", "privacypolicy", "support_android", "credits", "fanpage_mobile"})
        EXPECT_EQ(status("/pages/kuvo_" + std::string(page)), 200) << page;
    EXPECT_EQ(status("/pages/kuvo_nothing"), 404);
    EXPECT_EQ(client.send("GET /media/image/guest/icon_guest1.png HTTP/1.1\r\n\r\n").text.substr(1, 3),
              "PNG");
}

TEST(Http, ControlRouteMakesFaults) {
    double time = 0;
    Practice practice({.now = [&] { return time += 0.01; }, .control = true});
    Client client(practice);
    client.joinAsGuest();
    const auto order = [&](const std::string& json) {
        return client.send("POST /control HTTP/1.1\r\nContent-Length: " + std::to_string(json.size())
                           + "\r\n\r\n" + json);
    };
    EXPECT_EQ(order(R"({"fault": {"route": "/levels", "status": 503, "times": 2}})").status, 200);
    EXPECT_EQ(client.get("/main/levels").status, 503);
    EXPECT_EQ(client.get("/main/bots").status, 200);
    EXPECT_EQ(client.get("/main/levels").status, 503);
    EXPECT_EQ(client.get("/main/levels").status, 200);

    order(R"({"fault": {"route": "/levels", "unreadable": true}})");
    EXPECT_TRUE(client.get("/main/levels").json().is_discarded());
    order(R"({"fault": {"route": "/levels", "cut": true}})");
    EXPECT_EQ(client.get("/main/levels").status, 0);
    order(R"({"fault": {"route": "/levels", "delay": 5}})");
    const double before = time;
    EXPECT_EQ(client.get("/main/levels").status, 200);
    EXPECT_GE(time, before + 5);

    order(
        R"({"player": {"coins": 7, "meters": {"zorvik": 8}}, "maintenance": true, "settings": {"happy_hour": "true"}})");
    EXPECT_EQ(client.get(client.user()).json()["coins"], 7);
    EXPECT_EQ(client.get(client.user() + "/spindlex_progressions/zorvik").json()["progress"], 8);
    EXPECT_EQ(client.get("/second/applications/1/stores/gplay/maintenance").json()["state"],
              "MAINTENANCE_ACTIVE");
    EXPECT_EQ(client.get("/main/stores/gplay/settings/happy_hour").json()["value"], "true");
}

} // namespace
