#include "src/net/API.h"

#include "platform/core/Beans.h"
#include "tests/platform/net/Server.h"

#include <gtest/gtest.h>

using namespace bingo;
using platform::Json;

namespace {

TEST(Api, LocatesRequests) {
    API api;
    const struct {
        std::string base, verb, path;
        HttpFields fields;
        std::string request;
    } rows[] = {
        {"https://host/api/",
         "GET",
         "/users/[userId]/summary",
         {{"userId", "42"}},
         "GET https://host/api/users/42/summary "},
        {"http://host//x", "GET", "//a//b/", {}, "GET http://host/x/a/b "},
        {"http://host",
         "GET",
         "/[a]/[a]?x=[b]",
         {{"a", "1?y=2#"}, {"b", "2 3&y=4"}},
         "GET http://host/1%3Fy%3D2%23/[a]?x=2%203%26y%3D4 "},
        {"http://host",
         "GET",
         "/sales",
         {{"scope", "a"}, {"scope", "b"}},
         "GET http://host/sales scope=a&scope=b"},
        {"http://host", "GET", "[url]", {{"url", "http://other//r/"}}, "GET http://other//r/ "},
        {"http://host", "GET", "[url]", {{"url", ""}}, "GET  "},
        {"http://host", "POST", "/a", {}, "POST http://host/a force_post=true"},
        {"http://host", "POST", "/a", {{"b", "1"}}, "POST http://host/a b=1"},
        {"http://host", "PUT", "/a", {{"b", "1"}}, "POST http://host/a b=1&_method=put PUT"},
        {"http://host", "DELETE", "/a", {}, "POST http://host/a _method=delete DELETE"},
    };
    for (const auto& row : rows) {
        api.baseURL = row.base;
        const HttpRequest got = api.locate(row.verb, row.path, row.fields);
        std::string request = got.method + " " + got.url + " " + platform::formEncoded(got.form);
        for (const auto& [name, value] : got.headers) {
            EXPECT_EQ(name, "X-HTTP-Method-Override");
            request += " " + value;
        }
        EXPECT_EQ(request, row.request);
    }
    EXPECT_THROW(api.locate("PATCH", "/a", {}), std::logic_error);
}

/// A server that gives the ordered answers, one each second at most, and keeps what it was sent.
struct Calls : testing::Test {
    struct Caller : platform::Owner {
        void answered(const Json& reply) { log += "answered " + reply["x"].text(); }
        void done() { log += "done"; }
        void failed(const HttpAnswer& fault, const Json& reply) {
            log += "failed " + std::to_string(fault.status) + " " + reply["x"].text();
        }
        std::string log;
    };

    platform::Loop loop;
    std::vector<std::string> answers, requests;
    Server server{[this](Server::Peer& peer) {
        requests.push_back(std::exchange(peer.got, ""));
        const std::string answer = answers.empty() ? "200 {}" : answers.front();
        if (!answers.empty()) answers.erase(answers.begin());
        peer.send(httpAnswer(answer.substr(0, 3) + " X", answer.substr(4)));
    }};
    platform::Beans beans;
    std::shared_ptr<API> api = platform::make<API>();
    std::shared_ptr<OAuth> auth = platform::make<OAuth>();
    std::shared_ptr<Resource> resource = platform::make<Resource>(*api, "/x");
    std::shared_ptr<Caller> caller = platform::make<Caller>();

    Calls() {
        beans.addAll({{platform::make<platform::Http>()}, {auth}, {api}, {resource}});
        api->baseURL = server.url("");
        auth->setPlayer("1", "2", "secret");
    }
    std::string after(double seconds) {
        loop.settle();
        loop.run(seconds);
        loop.settle();
        return std::exchange(caller->log, "");
    }
};

TEST_F(Calls, EndInOneHandler) {
    const struct {
        std::string answer, read, unread;
    } rows[] = {
        {R"(200 {"x": 5})", "answered 5", "done"}, {R"(301 {"x": 5})", "answered 5", "done"},
        {"200 <html>", "failed 200 ", "done"},     {R"(409 {"x": 5})", "failed 409 5", "failed 409 5"},
        {"404 ", "failed 404 ", "failed 404 "},
    };
    for (const auto& row : rows) {
        answers = {row.answer, row.answer};
        resource->get()->then(caller.get(), &Caller::answered, &Caller::failed);
        EXPECT_EQ(after(0), row.read);
        resource->post()->then(caller.get(), &Caller::done, &Caller::failed);
        EXPECT_EQ(after(0), row.unread);
    }
}

TEST_F(Calls, TryAgainWhenTheServerIsAtFault) {
    answers = {"503 ", "500 ", R"(200 {"x": 1})"};
    resource->post({{"a", "b"}})->then(caller.get(), &Caller::answered, &Caller::failed);
    EXPECT_EQ(after(1.9), "");
    EXPECT_EQ(after(0.2), "answered 1");
    ASSERT_EQ(requests.size(), 3u);
    EXPECT_EQ(requests[0], requests[1]); // with the same signature
    EXPECT_EQ(requests[0], requests[2]);

    answers = {"503 ", "503 ", "502 ", "200 {}"};
    resource->get()->then(caller.get(), &Caller::answered, &Caller::failed);
    EXPECT_EQ(after(5), "failed 502 ");
    answers = {"500 ", "404 ", "200 {}"};
    resource->get()->then(caller.get(), &Caller::answered, &Caller::failed);
    EXPECT_EQ(after(5), "failed 404 ");
}

TEST_F(Calls, SayWhatWentWrong) {
    answers = {"404 "};
    std::string error;
    resource->get()->await(*caller, [&](const HttpAnswer& fault) { error = fault.error; });
    after(0);
    EXPECT_EQ(error, "HTTP error 404");

    const auto own = std::make_shared<Call>();
    own->then(caller.get(), &Caller::answered, &Caller::failed);
    own->notifyResult(R"({"x": 1})");
    EXPECT_EQ(after(0), "answered 1");
}

TEST_F(Calls, TellNobodyWhoHasGone) {
    answers = {"503 "};
    resource->post()->then(caller.get(), &Caller::done, &Caller::failed);
    loop.settle();
    caller->endTies();
    EXPECT_EQ(after(2), "");
    EXPECT_EQ(requests.size(), 2u); // but the request goes its way

    const auto own = std::make_shared<Call>();
    own->then(caller.get(), &Caller::done, &Caller::failed);
    own->notifyFault();
    own->notifyResult();
    EXPECT_EQ(after(0), "failed 400 ");
}

TEST_F(Calls, KeepAnEarlyAnswerForTheirOneAsker) {
    const auto own = std::make_shared<Call>();
    own->notifyFault();
    own->then(caller.get(), &Caller::done, &Caller::failed);
    own->notifyResult();
    EXPECT_THROW(own->then(
                     caller.get(), [] {}, [] {}),
                 std::logic_error);
    EXPECT_EQ(after(1), "failed 400 ");
}

} // namespace
