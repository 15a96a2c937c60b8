/*
 * Builds one World and passes it to the save file, the back ends and the game server, which share
 * its accounts, results and clock. Members are initialised in the order in which the class
 * declares them, so the accounts are read before either server exists, and the HTTP server, which
 * calls into the back ends, comes last and is destroyed first. With a saves folder world.commit
 * writes the file; without one it keeps its default, which stores nothing and succeeds.
 */
#include "practice/Practice.h"

#include "practice/BackEnds.h"
#include "practice/Save.h"
#include "practice/game/GameServer.h"
#include "practice/http/Server.h"

namespace practice {

namespace {

World awaken(const Practice::Options& options) {
    World world(options.data, options.seed);
    if (options.now) world.now = options.now;
    world.wallClock = options.wallClock;
    return world;
}

} // namespace

Practice::Practice() : Practice(Options{}) {}

Practice::Practice(Options options)
    : world(awaken(options)),
      save_(options.saves.empty() ? nullptr : std::make_unique<SaveFile>(world, options.saves)),
      backEnds(std::make_unique<BackEnds>(world, options.content)),
      gameServer(std::make_unique<GameServer>(world)),
      server_(std::make_unique<Server>([this](const Request& request) { return backEnds->answer(request); },
                                       [this] { return world.now(); }, options.port)) {
    // The address contains the port, which only the finished server_ can tell.
    backEnds->url = url();
    backEnds->takesOrders = options.control;
    world.resultUrl = url() + "/main/results/";
    if (!save_) return;
    save_->begin();
    world.commit = [this] { return save_->write(); };
}

Practice::~Practice() {
    if (!save_) return;
    // Who sits in a room gets what the round has brought so far.
    world.cutLinks();
    gameServer->poll();
    world.commit();
}

void Practice::openShortcuts() {
    server_->openShortcut();
    gameServer->openShortcut();
}

// With | instead of || the game server is polled even when the HTTP side has already moved.
bool Practice::poll() { return server_->poll() | gameServer->poll(); }

int Practice::port() const { return server_->port(); }
std::string Practice::url() const { return "http://127.0.0.1:" + std::to_string(port()); }

std::map<std::string, std::string> Practice::config(const std::string& url) {
    return {{"gatewayUrl", url + "/main"},  {"qentUrl", url + "/second"},
            {"gameServer", url + "/multi"}, {"contentUrl", url},
            {"socialUrl", url + "/social"}, {"mixpanelUrl", url + "/analytics"}};
}

} // namespace practice
