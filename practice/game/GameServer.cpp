#include "practice/game/GameServer.h"

#include "platform/net/Shortcut.h"
#include "practice/Json.h"
#include "practice/game/Hall.h"

#include <asio.hpp>

#include <algorithm>

namespace practice {
namespace {

using asio::ip::tcp;
using namespace std::string_literals;

constexpr size_t longestFrame = 1 << 16, longestBacklog = 1 << 22; // bytes
constexpr size_t mostLinks = 200;
constexpr double lateness = 2; // seconds

// What a slow server may still say when the round has moved on. All else comes in order.
constexpr std::string_view mayBeLate[] = {"DAUB_ITEM_CONFIRM", "BINGO_CALL_CONFIRM", "USE_POWERUP_CONFIRM",
                                          "UPDATE_BINGO_CALL", "UPDATE_GAME_COUNT",  "PUBLIC_CHAT_MESSAGE"};

const std::string garbage[] = {
    "\0"s,
    "\xff\xfe not even text\0"s,
    "[[[[[[[[]]]]]]]]\0"s,
    "{\"id\":\"BALL\",\"data\":{\"ball\":\0"s,
    "{\"id\":\"BALL\",\"data\":null}\0"s,
    "{\"id\":\"NO_SUCH_MESSAGE\",\"data\":{},\"roomId\":-1}\0"s,
};

} // namespace

struct GameServer::Door {
    asio::io_context context;
    tcp::acceptor acceptor{context};
    std::optional<platform::Shortcut> shortcut;

    bool admit(tcp::socket& socket) {
        asio::error_code error;
        if (const auto near = shortcut ? shortcut->accept() : std::nullopt)
            socket.assign(tcp::v4(), *near, error);
        else
            acceptor.accept(socket, error);
        return !error;
    }
};

struct GameServer::Link {
    World& world;
    tcp::socket socket;
    std::string in = {}, out = {};
    std::multimap<double, std::string> late = {};
    std::string user = {};
    Hall* hall = nullptr;
    bool closing = false; // to be closed when all is sent
    bool gone = false;

    void tell(const std::string& message, const Json& data) {
        const Json envelope = {{"id", message}, {"data", data}, {"roomId", hall ? hall->number : -1}};
        const std::string frame = print(envelope) + '\0';
        const auto happens = [this](double chance) {
            return chance > 0 && std::bernoulli_distribution(chance)(world.random);
        };
        const LinkFaults& faults = world.linkFaults;
        gone |= happens(faults.cut);
        if (happens(faults.garbage)) out += garbage[world.roll(int(std::size(garbage)))];
        if (happens(faults.repeated)) out += frame;
        if (message == "BINGO_CALL_CONFIRM" && world.nextCall.delay > 0)
            late.emplace(world.now() + std::exchange(world.nextCall.delay, 0), frame);
        else if (std::ranges::count(mayBeLate, message) && happens(faults.late))
            late.emplace(world.now() + lateness, frame);
        else
            out += frame;
    }
    void refuse(const std::string& message) {
        tell("WARNING", {{"warningType", "REJECTED"}, {"rejectedActionType", message}});
    }
};

GameServer::GameServer(World& world) : world_(world), door_(std::make_unique<Door>()) {
    const tcp::endpoint endpoint(asio::ip::make_address(world.gameAddress), 0);
    door_->acceptor.open(endpoint.protocol());
    door_->acceptor.bind(endpoint);
    door_->acceptor.listen();
    door_->acceptor.non_blocking(true);
    world_.gamePort = door_->acceptor.local_endpoint().port();
    world_.cutLinks = [this] {
        for (Link& link : links_) link.gone = true;
    };
    for (auto& [id, room] : world_.rooms)
        if (room.enabled) room.players = room.minPlayers + world_.roll(room.maxPlayers - room.minPlayers + 1);
}

GameServer::~GameServer() { world_.cutLinks = nullptr; }

bool GameServer::poll() {
    moved_ = false;
    accept();
    for (Link& link : links_) read(link);
    for (auto& [id, hall] : halls_) moved_ |= hall->poll();
    if (moved_) commit();
    for (Link& link : links_) write(link);
    for (Link& link : links_)
        if (link.gone) leave(link);
    if (std::erase_if(links_, [](const Link& link) { return link.gone && !link.hall; }) > 0) {
        commit();
        moved_ = true;
    }
    std::erase_if(halls_, [this](const auto& entry) {
        if (!entry.second->deserted()) return false;
        world_.rooms[entry.first].instances = 0;
        return true;
    });
    return moved_;
}

void GameServer::openShortcut() { door_->shortcut.emplace(world_.gamePort); }

// What can't be saved is never told. The rounds end as in a crash: the links break, and the tickets come
// back.
void GameServer::commit() {
    if (world_.commit()) return;
    halls_.clear();
    links_.clear();
    for (auto& [id, room] : world_.rooms) room.instances = 0;
    for (auto& [id, account] : world_.accounts) account.refundStake();
    world_.commit();
}

void GameServer::send(const std::string& bytes) {
    for (Link& link : links_) link.out += bytes;
}

void GameServer::accept() {
    asio::error_code error;
    for (tcp::socket socket(door_->context); door_->admit(socket); moved_ = true) {
        socket.non_blocking(true, error);
        socket.set_option(tcp::no_delay(true), error);
        links_.push_back({world_, std::move(socket)});
        // Strangers who only stand in the door make room for those who come.
        if (links_.size() > mostLinks)
            std::ranges::find_if(links_, [](const Link& link) {
                return link.user.empty() && !link.gone;
            })->gone = true;
    }
}

void GameServer::read(Link& link) {
    char bytes[4096];
    asio::error_code error;
    const size_t size = link.socket.read_some(asio::buffer(bytes), error);
    if (error == asio::error::would_block) return;
    moved_ = true;
    link.gone |= bool(error);
    link.in.append(bytes, size);
    for (size_t end; !link.gone && !link.closing && (end = link.in.find('\0')) != std::string::npos;) {
        const std::string frame = link.in.substr(0, end);
        link.in.erase(0, end + 1);
        hear(link, frame);
    }
    link.gone |= link.in.size() > longestFrame;
}

void GameServer::write(Link& link) {
    while (!link.late.empty() && link.late.begin()->first <= world_.now())
        link.out += link.late.extract(link.late.begin()).mapped();
    asio::error_code error;
    if (!link.out.empty()) {
        const size_t size = link.socket.write_some(asio::buffer(link.out), error);
        link.out.erase(0, size);
        moved_ |= size > 0;
    }
    link.gone |= (error && error != asio::error::would_block) || link.out.size() > longestBacklog
                 || (link.closing && link.out.empty());
}

void GameServer::hear(Link& link, const std::string& frame) {
    std::string id;
    try {
        const Json message = Json::parse(frame);
        id = message.at("id");
        const Json& data = message.at("data");
        if (id == "KEEP_ALIVE" || id == world_.unheard) return;
        if (id == "USER_LOGIN")
            login(link, data.at("token"));
        else if (id == "JOIN_ROOM")
            join(link, data.at("roomType"));
        else if (id == "BACK_TO_LOBBY") {
            leave(link);
            link.tell("BACK_TO_LOBBY_CONFIRM", Json::object());
        } else if (!link.hall || !link.hall->hear(link.user, id, data))
            link.refuse(id);
    } catch (const Json::exception&) {
        link.refuse(id);
    }
}

// A player who comes back before the old connection is known to be dead takes its place.
void GameServer::login(Link& link, const std::string& token) {
    const Account* account = world_.byToken(token);
    leave(link);
    link.user = account ? account->id : "";
    for (Link& other : links_)
        if (&other != &link && account && other.user == account->id) {
            leave(other);
            other.gone = true;
        }
    link.tell("LOGIN", {{"success", account ? "OK" : "NOK"}});
}

void GameServer::join(Link& link, const std::string& roomId) {
    const auto room = world_.rooms.find(roomId);
    if (link.user.empty() || room == world_.rooms.end() || !room->second.enabled) {
        link.tell("ERROR", {{"errorType", "JOIN_ROOM"},
                            {"errorName", link.user.empty() ? "NOT_LOGGED_IN" : "NO_SUCH_ROOM"},
                            {"errorMessage", ""},
                            {"errorCode", link.user.empty() ? 401 : 404}});
        link.closing = true;
        return;
    }
    leave(link);
    auto& hall = halls_[roomId];
    if (!hall) hall = std::make_unique<Hall>(world_, room->second, opened_++);
    room->second.instances = 1;
    link.hall = hall.get();
    hall->join(world_.accounts.at(link.user),
               [&link](const char* message, const Json& data) { link.tell(message, data); });
}

void GameServer::leave(Link& link) {
    if (link.hall) std::exchange(link.hall, nullptr)->leave(link.user);
}

} // namespace practice
