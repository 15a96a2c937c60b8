#include "platform/net/ReturnAddress.h"
#include "tests/platform/net/Server.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

TEST(ReturnAddress, LetsABrowserComeBackOnce) {
    Loop loop;
    Http http;
    std::unique_ptr<ReturnAddress> door;
    HttpFields carried;
    door = std::make_unique<ReturnAddress>([&](const HttpFields& query) {
        carried = query;
        door.reset();
        return "Welcome back";
    });
    const std::string url = door->url();
    std::string pages;
    const auto visit = [&](const std::string& address, const HttpFields& headers = {}) {
        http.send({.url = address, .headers = headers}, [&](const HttpAnswer& answer) {
            pages += std::to_string(answer.status) + answer.body.substr(answer.body.rfind('>') + 1) + " ";
        });
        loop.settle();
    };
    visit(url + "favicon.ico");
    visit(url + "?code=1", {{"Host", "elsewhere.example"}});
    EXPECT_TRUE(carried.empty());
    visit(url + "?code=a%20b&state=2");
    EXPECT_EQ(carried, (HttpFields{{"code", "a b"}, {"state", "2"}}));
    visit(url + "?code=1");
    EXPECT_EQ(pages, "404 404 200Welcome back 0 ");
}

} // namespace
