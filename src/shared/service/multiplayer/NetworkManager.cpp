/*
 * Joins the game's events to the connection with the game server. Events bound for the server
 * reach sendEvent, which works the connection and sends what outputActions has a row for. Incoming
 * bytes pass the filter and then onReceiveData, which raises the events that inputActions gives
 * for them. There is no client until init has run.
 */
#include "src/shared/service/multiplayer/NetworkManager.h"

#include "src/kessit/network/ClientNetworkFactory.h"
#include "src/shared/service/multiplayer/Messages.h"

namespace bingo {

namespace {
const platform::Logger filterLogger("com.varno.bingo.shared.service.multiplayer::ObserverHandler");
}

std::string CustomJsonOnlyFilter::serialize(std::string_view id, const Json& payload) {
    return Json(Json::Object{{"id", id}, {"data", payload}, {"roomId", roomId_}}).print();
}

Json CustomJsonOnlyFilter::deserialize(std::string_view bytes) {
    Json message = Json::parse(bytes);
    if (!message.exists()) return message;
    filterLogger.debug("[ RECEIVE: {0} ]", bytes);
    const Json& room = message["roomId"];
    // Only a number above -1 changes the room. After a message from room 42, one with -1 or
    // without a roomId leaves 42 in use.
    if (room.isNumber() && room.number() > GLOBAL_SERVER_MSG_ID) roomId_ = room.integer();
    return message;
}

void NetworkManager::postConstruct() {
    dispatcher->sendTo<OutputNetworkEvent>([this](const OutputNetworkEvent& event) { sendEvent(event); });
}

void NetworkManager::preDestroy() {
    if (!client_) return;
    // It stops observing before it closes, so that closing raises no event while the manager is
    // being taken down.
    client_->removeObserver(*this);
    client_->close();
}

void NetworkManager::init(const std::string& host, int port) {
    // The client goes first because it was made with a reference to the old filter. The new filter
    // starts without a room.
    client_.reset();
    filter_ = std::make_unique<CustomJsonOnlyFilter>();
    client_ = ClientNetworkFactory::create(*filter_, {.ip = host, .port = port});
    client_->addObserver(*this);
}

void NetworkManager::sendEvent(const OutputNetworkEvent& event) {
    if (!client_) {
        // With no client there is nothing to disconnect, so this isn't an error.
        if (event.is(DisconnectEvent::TYPE)) return;
        logger().error("The game server's address is unknown: {0} is not sent", event);
        return raise(IoErrorEvent(make_error_code(std::errc::not_connected)));
    }
    if (event.is(ConnectionEvent::TYPE)) {
        // A new stay begins, and its loss must not pass for the leaving of the last one.
        isLeaving_ = false;
        client_->connect();
    }
    // Set before the message goes out, so that it already holds when the link ends in response.
    if (event.is(BackToLobbyEvent::TYPE)) isLeaving_ = true;
    if (event.is(DisconnectEvent::TYPE)) client_->close();
    for (const OutputAction& action : outputActions)
        if (event.is(action.event)) client_->sendMsg(action.id, action.data(event));
}

void NetworkManager::setServerInactivityTimeOut(int milliseconds) {
    if (client_) client_->setServerInactivityTimeOut(milliseconds);
}

void NetworkManager::setClientInactivityTimeOut(int milliseconds) {
    if (client_) client_->setClientInactivityTimeOut(milliseconds);
}

void NetworkManager::onConnection() { raise(ConnectionConfirmEvent()); }
void NetworkManager::onDisconnection(std::string_view reason) {
    if (isLeaving_) reason = ClientObserverDisconnectionReason::BY_DEMAND;
    raise(DisconnectionEvent(std::string(reason)));
}
void NetworkManager::onIOError(std::error_code error) { raise(IoErrorEvent(error)); }
void NetworkManager::onSecurityError(std::error_code error) { raise(IoSecurityErrorEvent(error)); }

void NetworkManager::onReceiveData(const Json& message) {
    const std::string id = message["id"].text();
    const auto action = std::find_if(inputActions.begin(), inputActions.end(),
                                     [&](const InputAction& known) { return known.id == id; });
    if (action == inputActions.end()) return logger().warn("unknown_packet_id:{0}", id);
    const auto events = createEvents(*action, message["data"]);
    // A known id can still give nothing, when its data doesn't fit.
    if (events.empty()) logger().warn("no event found with packet_id:{0}", id);
    for (const auto& event : events) raise(*event);
}

void NetworkManager::raise(const StateEvent& event) {
    logger().debug("Game server event :{0}", event);
    dispatch(event);
}

} // namespace bingo
