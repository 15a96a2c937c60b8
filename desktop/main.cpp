#include "src/app/Main.h"
#include "desktop/LocalPlay.h"
#include "gallery/Gallery.h"
#include "gallery/Player.h"
#include "practice/BackEnds.h"

#include <iostream>

int main(int count, char** arguments) {
    platform::Options options;
    bingo::Surroundings surroundings;
    auto& places = surroundings.places;
    places.application += "/../app";
    std::string orders, phoneOrders;
    const auto answer =
        options.read({arguments + 1, arguments + count},
                     {{"--home", "FOLDER", "keep what is stored there, instead of with the user's data",
                       [&](const std::string& given) {
                           places.storage = given + "/data", places.cache = given + "/cache";
                           return !given.empty();
                       }},
                      {"--servers", "ORDERS", "play against the local servers, and tell them this first",
                       [&](const std::string& given) { return !(orders = given).empty(); }},
                      {"--phone", "ORDERS", "what the practice phone is told first",
                       [&](const std::string& given) { return !(phoneOrders = given).empty(); }},
                      {"--connect-to", "WAY", "HOST:PORT:ADDRESS:PORT: this host and port is that address",
                       [&](const std::string& given) {
                           surroundings.elsewhere.push_back(given);
                           return std::ranges::count(given, ':') >= 3;
                       }},
                      {"--link", "URL", "start by an app link",
                       [&](const std::string& given) { return !(surroundings.link = given).empty(); }}});
    if (answer) {
        (answer->status == 0 ? std::cout : std::cerr) << answer->text;
        return answer->status;
    }
    if (options.gallery.empty() && options.width <= options.height) {
        std::cerr << "The game needs a stage that is wider than high: --size 1280x800, for instance\n";
        return 2;
    }
    try {
        platform::Application application(options, "Zentaro Bingo", places.application + "/assets/icon.png");
        if (!options.gallery.empty()) {
            gallery::open(options.gallery, application.stage());
            return application.run();
        }
        std::optional<desktop::LocalPlay> local;
        if (!(orders + phoneOrders).empty() || desktop::LocalPlay::isAskedFor(surroundings))
            local.emplace(application, surroundings,
                          practice::Practice::Options{.data = places.application + "/../../practice/data",
                                                      .content = places.application + "/../content",
                                                      .saves = places.storage + "-servers"});
        if (!orders.empty()) local->servers.backEnds->order(orders);
        if (!phoneOrders.empty()) local->phone.order(phoneOrders);
        const auto game = platform::make<bingo::Main>(application, surroundings);
        const auto player = platform::make<gallery::Player>(application, game->beans);
        return application.run();
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 2;
    }
}
