/*
 * Plays the game by itself through script commands. One command enters a room, one chooses the
 * tasks and one answers the social network's log-in. The tasks are flags that a repeating timer
 * reads: at each beat move looks for one thing to do, and it ends as a touch down and up on the
 * stage, the way a person's tap would arrive.
 */
#include "gallery/Player.h"

#include "platform/app/Survey.h"
#include "platform/device/Device.h"
#include "platform/net/Http.h"
#include "src/gamescene/rooms/common/card/BaseCardContainerSkin.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/app/NavigationEvents.h"

#include <sstream>

namespace gallery {

using namespace bingo;
using namespace platform;

namespace {
constexpr double betweenMoves = 0.4; // longer than a daub and a page take, and no double tap
// Down and up must carry the same id to make one tap.
constexpr std::int64_t finger = -3;
} // namespace

Player::Player(Application& application, Beans& beans) : application_(application), beans_(beans) {
    // The commands hold this, so the player has to live as long as they can be called.
    application.commands["room"] = [this](const std::string& id) { enter(id); };
    application.commands["autoplay"] = [this](const std::string& tasks) { takeOn(tasks); };
    application.commands["person"] = [this](const std::string& id) { logInAs(id); };
}

void Player::logInAs(const std::string& person) {
    beans_.find<Device>()->openLink = [this, person](const std::string& url) {
        // Other links still go to the application; only the log-in page is answered here.
        if (url.find("/dialog/oauth") == url.npos) return application_.openLink(url);
        Http& http = *beans_.find<Http>();
        // The person is appended with "&", so the address must already have a query. The answer's
        // redirect is then fetched to finish the log-in, and its header is looked for in both
        // spellings.
        keep(http.send({.url = url + "&person=" + person}, [this, &http](const HttpAnswer& page) {
            for (const auto& [name, back] : page.headers)
                if (name == "location" || name == "Location") keep(http.send({.url = back}, [](auto&) {}));
        }));
        // Said at once, before either request has been answered.
        return true;
    };
}

void Player::enter(const std::string& id) {
    auto& rooms = *beans_.find<RoomModel>();
    // Only the room's existence is checked, so a locked one can be entered too.
    if (!rooms.getRoomById(id)) throw std::runtime_error("the servers know no such room");
    rooms.lastRoomPlayed = id;
    beans_.events().dispatch(DataEvent<std::string>(AppEvent::ROOM_SELECTED, id));
}

void Player::takeOn(const std::string& tasks) {
    // Each command starts from nothing: "bingos" after "daubs" leaves only the bingos on.
    daubs_ = bingos_ = powerups_ = false;
    std::istringstream words(tasks);
    for (std::string task; words >> task;) {
        if (task != "daubs" && task != "bingos" && task != "powerups" && task != "off")
            throw std::runtime_error("the tasks are daubs, bingos, powerups, or off");
        daubs_ |= task == "daubs", bingos_ |= task == "bingos", powerups_ |= task == "powerups";
    }
    // The timer is made once and goes on after "off"; move then returns at once.
    if (!pace_) pace_ = every(betweenMoves, &Player::move);
}

void Player::move() {
    if (!daubs_ && !bingos_ && !powerups_) return;
    const auto* board = beans_.find<BaseCardContainerSkin>();
    // Without a board, or with another state than play on top, there is nothing to tap.
    if (!board || beans_.find<AppEventDispatcher>()->getCurrentStateTags().back() != idOf(PLAY_TAG)) return;
    for (const auto& card : board->cards())
        if (card->enabled() && ((bingos_ && call(*card)) || (daubs_ && daub(*card)))) return;
    if (powerups_) usePowerup();
}

bool Player::daub(const BaseCard& card) {
    const auto& balls = beans_.find<CircleModel>()->circles;
    return std::ranges::any_of(card.cells(), [&](const auto& cell) {
        const auto number = static_cast<unsigned>(cell->cellData().number);
        // The tap comes last, as it is the one condition that acts. If it fails, the search goes
        // on with the next cell.
        return !cell->isDaubed() && std::ranges::count(balls, number, &CircleVO::number) && tapOnCard(*cell);
    });
}

bool Player::call(const BaseCard& card) {
    DisplayObject* button = card.find("bingoBtn_on");
    const RegularAutoBingoValidator rule(beans_.find<RoomInfoModel>()->patterns);
    // The button being there isn't enough: the card must also match one of the room's patterns.
    return button && rule.hasBingoPattern(card.cardVO()) && tapOnCard(*button);
}

bool Player::usePowerup() {
    // If the stage has no such object, tap gets null and reports that no move was made.
    return beans_.find<GamePowerupModel>()->powerupAvailable && tap(application_.stage().find("power"));
}

bool Player::tapOnCard(DisplayObject& object) {
    const Container& board = *beans_.find<BaseCardContainerSkin>()->view;
    // The centre decides, measured in the board's own coordinates: with a clip from 0 to 800, a
    // cell centred at 900 is out of sight. Then the scroll button is tapped instead. That counts
    // as the move, so the cell itself has to wait for a later beat.
    const bool isInSight = !board.clip() || board.clip()->contains(object.bounds(&board).center());
    return tap(isInSight ? &object : board.find("scroll_button"));
}

bool Player::tap(DisplayObject* object) {
    const auto place =
        object ? reach(application_.stage(), {object, 0, object->bounds(), true}) : std::nullopt;
    // No object, or none of it within reach, means that no touch is sent and the caller may try
    // something else.
    if (!place) return false;
    application_.touches().down(finger, *place);
    application_.touches().up(finger, *place);
    return true;
}

} // namespace gallery
