#pragma once

#include "practice/World.h"

#include <memory>

namespace practice {

class BackEnds;
class GameServer;
class SaveFile;
class Server;

// The name by which the game's configuration knows these servers.
constexpr std::string_view HOST = "practice.test";

// All that the game plays against on one machine: the HTTP back ends and the game server, each on a free
// port. They work inside poll(), on the thread that calls it.
class Practice {
public:
    struct Options {
        std::filesystem::path data = "practice/data";
        std::filesystem::path content = "build/content"; // what the game can download
        std::filesystem::path saves;       // keeps the accounts; without it they end with the program
        std::function<double()> now;       // the game's clock in seconds; a steady clock by default
        std::function<double()> wallClock; // the same with the time that the game stood still
        unsigned seed = std::random_device{}();
        int port = 0;         // a free one
        bool control = false; // opens the route /control, by which anybody on this machine gives orders
    };
    // Throws std::runtime_error if another program has the same saves.
    explicit Practice(Options options);
    Practice();
    ~Practice();

    // From now on this program reaches both servers without the network, and so always in the same way.
    void openShortcuts();

    bool poll();             // does what is ready and tells whether anything moved
    int port() const;        // of the HTTP side
    std::string url() const; // http://127.0.0.1:PORT

    // What the game's config.json has to say if it is to find these servers under that address.
    static std::map<std::string, std::string> config(const std::string& url);

    World world;

private:
    std::unique_ptr<SaveFile> save_; // fills the world before the servers see it

public:
    const std::unique_ptr<BackEnds> backEnds; // faults, maintenance, next prizes: what a test sets up
    const std::unique_ptr<GameServer> gameServer;

private:
    std::unique_ptr<Server> server_;
};

} // namespace practice
