#include "practice/Practice.h"

#include "practice/BackEnds.h"
#include "practice/game/GameServer.h"
#include "practice/http/Server.h"

namespace practice {

namespace {

World awaken(const Practice::Options& options) {
    World world(options.data, options.seed);
    if (options.now) world.now = options.now;
    world.wallClock = options.wallClock;
    if (!options.saves.empty()) world.load(options.saves / "accounts.json");
    return world;
}

} // namespace

Practice::Practice() : Practice(Options{}) {}

Practice::Practice(Options options)
    : world(awaken(options)),
      backEnds(std::make_unique<BackEnds>(world, options.content)),
      gameServer(std::make_unique<GameServer>(world)),
      server_(std::make_unique<Server>([this](const Request& request) { return backEnds->answer(request); },
                                       [this] { return world.now(); }, options.port)) {
    backEnds->url = url();
    world.resultUrl = url() + "/main/results/";
    if (options.saves.empty()) return;
    save_ = options.saves / "accounts.json";
}

Practice::~Practice() {
    if (!save_.empty()) world.save(save_);
}

bool Practice::poll() {
    const bool moved = server_->poll() | gameServer->poll();
    if (moved && !save_.empty() && world.now() >= nextSave_) {
        world.save(save_);
        nextSave_ = world.now() + 1;
    }
    return moved;
}

int Practice::port() const { return server_->port(); }
std::string Practice::url() const { return "http://127.0.0.1:" + std::to_string(port()); }

std::map<std::string, std::string> Practice::config() const {
    return {
        {"gatewayUrl", url() + "/main"}, {"qentUrl", url() + "/second"}, {"gameServer", url() + "/multi"}};
}

} // namespace practice
