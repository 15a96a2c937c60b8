/*
 * Starts the practice servers, builds the service beans against them and logs a guest in over
 * HTTP, so that a test begins with a player's id and account. The order in the constructor
 * matters: the base URLs are set before the first request, and each request is settled before its
 * reply is used.
 */
#pragma once

#include "src/shared/fsm/States.h"
#include "src/shared/service/rest/RestService.h"
#include "src/shared/service/rest/ServiceBeans.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

using namespace bingo;

/// A guest who has just logged in to the real local back ends.
struct RestPlay : testing::Test, platform::Owner {
    platform::Loop loop;
    Servers practice;
    platform::Beans beans;
    std::shared_ptr<AppEventDispatcher> dispatcher = make<AppEventDispatcher>();
    std::string id;
    practice::Account* account = nullptr;

    RestPlay() {
        auto all = serviceBeans();
        all.insert(all.begin(), {{dispatcher}, {make<platform::Http>()}});
        beans.addAll(std::move(all));
        const auto config = practice::Practice::config(practice.url());
        beans.find<API>("bingoApi")->baseURL = config.at("gatewayUrl");
        beans.find<API>("qentApi")->baseURL = config.at("qentUrl");
        beans.find<API>("multiPlayerApi")->baseURL = config.at("gameServer") + "/";
        dispatcher->run(appStates);

        beans.find<Resource>("registrationsResource")
            ->post({{"auth_token", "guest"}})
            ->then(
                this, [this](const Json& reply) { id = reply.at("user.id").text(); }, [] {});
        loop.settle();
        // Needs the id from the registration. If this fails, account stays null.
        beans.find<Resource>("loginResource")
            ->post({{"userId", id}, {"oauth_token", "guest"}})
            ->then(
                this, [this](const Json& reply) { account = practice.world.byId(reply["user_id"].text()); },
                [] {});
        loop.settle();
        beans.find<OAuth>()->setPlayer("123", id, "guest");
    }
    // The Owner base would outlive the members, so the ties are cut while the beans still exist.
    ~RestPlay() override { endTies(); }
};
