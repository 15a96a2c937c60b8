#pragma once

#include "practice/World.h"

#include <list>
#include <memory>

namespace practice {

class Hall;

// The game server: one connection for each player's stay in a room. It listens on a free port, which it
// writes into the world, and does nothing on its own: whoever owns it calls poll() as often as there may be
// news.
class GameServer {
public:
    explicit GameServer(World& world);
    ~GameServer();

    bool poll(); // does all that is ready; false when there was nothing to do
    void openShortcut();
    // To every connection, just as they are: what no sane server would say.
    void send(const std::string& bytes);

private:
    struct Link;
    struct Door;

    void commit();
    void accept();
    void read(Link& link);
    void write(Link& link);
    void hear(Link& link, const std::string& frame);
    void login(Link& link, const std::string& token);
    void join(Link& link, const std::string& roomId);
    void leave(Link& link);

    World& world_;
    std::unique_ptr<Door> door_;
    std::list<Link> links_;
    std::map<std::string, std::unique_ptr<Hall>> halls_; // by room
    int opened_ = 0;
    bool moved_ = false;
};

} // namespace practice
