#include "src/app/Main.h"
#include "gallery/Gallery.h"
#include "gallery/Player.h"
#include "practice/BackEnds.h"
#include "practice/Practice.h"
#include "src/shared/app/Players.h"

#include <iostream>

namespace {

/// The servers that the game plays against on one machine, on the game's own clock.
struct Servers {
    Servers(const bingo::Surroundings& game, const std::string& orders, std::optional<std::uint64_t> seed)
        : practice({.data = game.places.application + "/../../practice/data",
                    .content = game.places.application + "/../content",
                    .saves = game.places.storage + "-servers",
                    .now = [] { return platform::Loop::current().now(); },
                    .wallClock = [] { return platform::Loop::current().wallClock(); },
                    .seed = static_cast<unsigned>(seed.value_or(std::random_device{}()))}) {
        if (!orders.empty()) practice.backEnds->control(practice::Json::parse(orders));
        poll = platform::Loop::current().onPoll([this] { return practice.poll(); });
        bingo::FbOpenGraph::baseURL = practice.url() + "/social/";
    }
    practice::Practice practice;
    std::shared_ptr<platform::Tie> poll;
};

} // namespace

int main(int count, char** arguments) {
    platform::Options options;
    bingo::Surroundings surroundings;
    auto& places = surroundings.places;
    places.application += "/../app";
    std::string orders;
    const auto answer = options.read(
        {arguments + 1, arguments + count},
        {{"--home", "FOLDER", "keep what is stored there, instead of with the user's data",
          [&](const std::string& given) {
              places.storage = given + "/data", places.cache = given + "/cache";
              return !given.empty();
          }},
         {"--servers", "ORDERS", "what the local servers are told first, as their control route takes it",
          [&](const std::string& given) { return !(orders = given).empty(); }}});
    if (answer) {
        (answer->status == 0 ? std::cout : std::cerr) << answer->text;
        return answer->status;
    }
    try {
        platform::Application application(options, "Bingo");
        if (!options.gallery.empty()) {
            gallery::open(options.gallery, application.stage());
            return application.run();
        }
        Servers servers(surroundings, orders, options.seed);
        surroundings.elsewhere = {"practice.test:80:127.0.0.1:" + std::to_string(servers.practice.port())};
        const auto game = platform::make<bingo::Main>(application, surroundings);
        const auto player = platform::make<gallery::Player>(application, game->beans);
        return application.run();
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 2;
    }
}
