/*
 * Lets the player leaf through a ring of rooms on a fixed row of tiles, with the selected room in
 * the centre. A move slides the tiles one slot along; then moveComplete puts them back in their
 * slots and fills them anew around the next room, so the row has no end. Signs, badge and band
 * belong to the centre: beforeMove hides them, and presentCentre shows those that suit the room
 * and dispatches SELECT_ROOM. While isMoving_ is set, moves, taps and lock updates are refused.
 * Rooms and user level must be set before the first setSelectedRoomIndex.
 */
#include "src/lobby/common/carousel/CarouselSkin.h"

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/lobby/common/carousel/CarouselRoomItem.h"
#include "src/lobby/common/carousel/CarouselViewEvent.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

using namespace platform;

namespace {

// Where the tiles' centres lie. The outer two wait out of sight: at a scale of 0.8 a tile is about
// 1165 wide, so the first ends near x -1112 and slides in only with a move.
constexpr double SLOT_X[] = {-1694, -338, 1016, 2380, 3738}, MIDDLE = SLOT_X[2], SIDE_SCALE = 0.8;
constexpr double BADGE_WIDTH = 398, NUDGE = 48;

/// Writes a pop-in: from one size into sight at the next, and on through the others.
void bounce(Timeline& motion, DisplayObject& object, Aims from, Aims first,
            std::initializer_list<Aims> then) {
    motion.kill().fromTo(object, 0.2, {.size = from, .alpha = 0}, {.size = first, .alpha = 1});
    for (const Aims& size : then) motion.then().to(object, 0.1, {.size = size});
}

} // namespace

void CarouselSkin::PopIn::play() {
    motion.play();
    // A motion may start late, as the unlock sign's does at 0.2 s. Until then the object is
    // already visible, so it has to be transparent or it would flash.
    object->setAlpha(0);
    object->setVisible(true);
}

void CarouselSkin::PopIn::reset() {
    motion.pause();
    object->setVisible(false);
}

void CarouselSkin::initialize() {
    view->setName("carousel");
    isMoving_ = false;
    const Rect screen = wholeScreen();
    // A transparent surface that catches swipes beginning between the tiles. Its height leaves out
    // the strip at the bottom.
    const auto surface = view->add<Quad>(screen.width, design().y - StripSkin::HEIGHT, 0);
    surface->setX(screen.x);
    surface->setAlpha(0);
    on(view->events(), Swipe::HORIZONTAL,
       [this](const Swipe& swipe) { move(swipe.way.x > 0 ? PREVIOUS : NEXT); });

    for (auto& tile : tiles_) tile = view->add<CarouselRoomItem>(textureAtlas, *assetManager);
    addArrows();
    band = view->add<RoomInfoBar>(textureAtlas);
    band->setPlace({MIDDLE - 548, yAlign() + 340, 1096, 206});
    addSigns();
    addBadge();
    for (PopIn* each : {&play_, &lock_, &unlock_, &comingSoon_, &badge_}) {
        // The signs lie over the centre tile, whose taps start the game, so they must let touches
        // through.
        each->object->setTouchable(false);
        each->reset();
    }
    buildMove(PREVIOUS);
    buildMove(NEXT);
}

void CarouselSkin::addArrows() {
    nudge_.kill();
    for (const Way way : {PREVIOUS, NEXT}) {
        // The side serves as a sign: it puts the arrow 880 left or right of the middle, mirrors it
        // through a negative width and points the nudge outward.
        const double side = way == NEXT ? 1 : -1, x = CANVAS_WIDTH / 2 + side * 880;
        arrows_[way] = add({"arrow_nav", {x, yAlign() - 130, side * 168, 208}, Pivot::CENTRE});
        arrows_[way]->setName(way == NEXT ? "next_room" : "previous_room");
        // Three nudges, each 0.3 s out and 0.3 s back. Fixed start times keep both arrows in step
        // on the one timeline.
        for (const double start : {0.0, 0.6, 1.2})
            nudge_.at(start)
                .to(arrows_[way], 0.3, {.x = x + side * NUDGE})
                .at(start + 0.3)
                .to(arrows_[way], 0.3, {.x = x});
    }
    nudge_.repeat(0, 3);
}

void CarouselSkin::addBadge() {
    const auto badge = view->add<Container>();
    badge->setName("players");
    badge->setPosition(MIDDLE - BADGE_WIDTH / 2, yAlign() - 260);
    add(*badge, {"closeBackground", {0, 80, BADGE_WIDTH, -80}});
    add(*badge, {"players_label", {0, 14, 164, 46}});
    players_ = badge->add<DigitsDisplay>(digits(textureAtlas, "nbr_"), 4);
    players_->setLetterSpacing(-4);
    players_->place(0, 12, 46);
    badge_.object = badge;
    badge_.motion.kill().fromTo(badge, 0.2, {.alpha = 0}, {.alpha = 1});
}

void CarouselSkin::addSigns() {
    const double y = yAlign();
    play_.object = add({"play_label", {MIDDLE, y + 205, 600, 312}, Pivot::CENTRE});
    bounce(play_.motion, *play_.object, {1200, 624}, {588, 306}, {{630, 328}, {588, 306}, {600, 312}});
    // A delayed start for the play sign, used by show; hideSigns pauses it to call the sign off.
    latePlay_.kill().at(1.6).call([this] { play_.play(); });

    comingSoon_.object = add({"coming_soon", {MIDDLE, y + 30, 524, 340}, Pivot::CENTRE});
    bounce(comingSoon_.motion, *comingSoon_.object, 0, {540, 440}, {{514, 334}, {524, 340}});

    const auto unlock = view->add<Container>();
    unlock->setX(MIDDLE - 370);
    add(*unlock, {"label_unlock_at", {0, 24, 740, 128}});
    unlockLevel_ = unlock->add<DigitsDisplay>(digits(textureAtlas, "nbr_"), 2, HAlign::Center);
    unlockLevel_->setLetterSpacing(-6);
    unlockLevel_->place(654, 52, 70);
    unlock_.object = unlock;
    // Begins at 0.2 s, when the lock that is played along with it has finished its first step.
    unlock_.motion.kill().at(0.2).fromTo(unlock, 0.2, {.y = y + 98, .alpha = 0}, {.y = y + 145, .alpha = 1});

    lock_.object = add({"lock", {MIDDLE, y, 332, 380}, Pivot::CENTRE});
    bounce(lock_.motion, *lock_.object, 0, {342, 392}, {{326, 372}, {332, 380}});
}

Look CarouselSkin::slot(int index) const {
    return {.x = SLOT_X[index], .y = yAlign(), .scale = index == CENTRE ? 1 : SIDE_SCALE};
}

void CarouselSkin::buildMove(Way way) {
    Timeline& motion = moves_[way].kill();
    // NEXT sends each tile one slot to the left, PREVIOUS one to the right; the tile that would
    // leave the row stays put. Start and end are both given, so the same timeline can be played
    // for every move.
    for (int from = 0; from < SLOTS; ++from)
        if (const int to = way == NEXT ? from - 1 : from + 1; to >= 0 && to < SLOTS)
            motion.fromTo(tiles_[from], 0.4, slot(from), slot(to));
    // The tiles arrive at 0.4 s. At 0.5 s moveComplete refills them, and only then does the title
    // rise, because the centre tile by now carries the new room's name.
    motion.at(0.5)
        .call(&CarouselSkin::moveComplete, way)
        .fromTo(tiles_[CENTRE]->title, 0.2, {.y = CarouselRoomItem::TITLE_MIDDLE},
                {.y = CarouselRoomItem::TITLE_TOP});
}

void CarouselSkin::show() {
    if (rooms.empty()) return;
    // setSelectedRoomIndex has already played the sign for an open room; here it is taken back and
    // pops in 1.6 s after the lobby appears.
    if (stateOf(roomAt(centre_)) == RoomState::OPEN) {
        play_.reset();
        latePlay_.play();
    }
    nudge_.play();
}

void CarouselSkin::activeLobbyButtons() {
    for (const Way way : {PREVIOUS, NEXT})
        on(arrows_[way]->events(), Tap::TYPE, [this, way] {
            // Checked here as well as in move, so that a tap during a move doesn't report a click
            // that has no effect.
            if (isMoving_) return;
            view->dispatch(Event(CarouselViewEvent::ARROW_CLICKED));
            move(way);
        });
    on(tiles_[CENTRE]->events(), Tap::TYPE, &CarouselSkin::onCentreTapped);
}

const RoomVO& CarouselSkin::roomAt(int index) const {
    // Wraps an index from either side: with 4 rooms, -1 becomes (-1 + 4) % 4 = 3. If there are
    // fewer rooms than tiles, a room appears on several. The list must not be empty.
    const int count = static_cast<int>(rooms.size());
    return *rooms[static_cast<std::size_t>((index % count + count) % count)];
}

CarouselSkin::RoomState CarouselSkin::stateOf(const RoomVO& room) const {
    if (!room.enabled()) return RoomState::COMING_SOON;
    // A featured room is open at any level, but one that isn't enabled stays closed even when
    // featured. The comparison goes by value, whether or not both numbers are signed.
    return room.featured || std::cmp_less_equal(room.unlockLevel, userLevel) ? RoomState::OPEN
                                                                             : RoomState::LOCKED;
}

void CarouselSkin::setSelectedRoomIndex(int index) {
    const int count = static_cast<int>(rooms.size());
    centre_ = (index % count + count) % count;
    for (int at = 0; at < SLOTS; ++at) {
        // With 6 rooms and room 0 in the centre, the tiles from the left get rooms 4, 5, 0, 1 and
        // 2.
        const RoomVO& room = roomAt(centre_ - CENTRE + at);
        CarouselRoomItem& tile = *tiles_[at];
        tile.setRoomVO(room);
        tile.overlay->setVisible(stateOf(room) != RoomState::OPEN);
        tile.setPosition(SLOT_X[at], yAlign());
        tile.setScale(at == CENTRE ? 1 : SIDE_SCALE);
    }
    // After a move the timeline lifts the title itself; without one it is set in place here. The
    // flag falls before presentCentre, so whoever hears SELECT_ROOM finds the carousel at rest.
    if (!std::exchange(isMoving_, false)) tiles_[CENTRE]->title->setY(CarouselRoomItem::TITLE_TOP);
    presentCentre();
}

void CarouselSkin::presentCentre() {
    const RoomVO& room = roomAt(centre_);
    const RoomState state = stateOf(room);
    (state == RoomState::COMING_SOON ? comingSoon_ : badge_).play();
    if (state == RoomState::OPEN) play_.play();
    // A locked room shows the player badge as well as the lock and the level needed; one that is
    // coming soon shows neither badge nor lock.
    if (state == RoomState::LOCKED) {
        unlockLevel_->setValue(room.unlockLevel);
        lock_.play();
        unlock_.play();
    }
    tiles_[CENTRE]->startBlinking();
    band->setRoomData(room);
    updateRoomStats();
    // Dispatched last, because the listener writes the room's progress into the band, which has to
    // hold the new room by then.
    view->dispatch(Event(CarouselViewEvent::SELECT_ROOM));
}

void CarouselSkin::updateRoomStats() {
    DisplayObject& label = part("players_label");
    players_->setValue(roomAt(centre_).nbPlayers);
    // Centres number and label as a pair, so the number must be set first to have its width. With
    // 100 for the number and 164 for the label, it starts at (398 - 100 - 10 - 164) / 2 = 62 and
    // the label at 172.
    players_->setX(std::floor((BADGE_WIDTH - players_->width() - 10 - label.width()) / 2));
    label.setX(players_->x() + players_->width() + 10);
}

void CarouselSkin::updateLocks() {
    if (isMoving_ || rooms.empty()) return; // the tiles are filled anew when it stops
    const bool wasClosed = tiles_[CENTRE]->overlay->visible();
    for (int at = 0; at < SLOTS; ++at) {
        const RoomVO& room = roomAt(centre_ - CENTRE + at);
        tiles_[at]->setFeatured(room.featured);
        tiles_[at]->overlay->setVisible(stateOf(room) != RoomState::OPEN);
    }
    if (tiles_[CENTRE]->overlay->visible() == wasClosed) return; // and may be tapped just now
    // presentCentre only adds signs, so those of the former state have to go first, such as the
    // lock of a room that has just opened.
    hideSigns();
    presentCentre();
}

void CarouselSkin::move(Way way) {
    if (isMoving_ || rooms.empty()) return;
    beforeMove();
    // Both timelines drive the same tiles, so the other one must not run on.
    moves_[way == NEXT ? PREVIOUS : NEXT].pause();
    moves_[way].play();
}

void CarouselSkin::beforeMove() {
    isMoving_ = true;
    tiles_[CENTRE]->stopBlinking();
    tiles_[CENTRE]->title->setY(CarouselRoomItem::TITLE_MIDDLE);
    hideSigns();
    nudge_.stop(0);
    band->setVisible(false);
}

void CarouselSkin::hideSigns() {
    for (PopIn* each : {&play_, &lock_, &unlock_, &comingSoon_, &badge_}) each->reset();
    // Otherwise the play sign that show has put off could still pop up during a move or over a
    // locked room.
    latePlay_.pause();
}

void CarouselSkin::moveComplete(Way way) {
    // The band is filled for the new room while still hidden, then shown.
    setSelectedRoomIndex(centre_ + (way == NEXT ? 1 : -1));
    nudge_.play();
    band->setVisible(true);
}

void CarouselSkin::onCentreTapped() {
    if (isMoving_ || rooms.empty() || stateOf(roomAt(centre_)) != RoomState::OPEN) return;
    // The flag falls at 0.5 s but the title rises for another 0.2 s, so a timeline may still be
    // running when an open room is tapped.
    for (Timeline& motion : moves_) motion.pause();
    view->dispatch(Event(CarouselViewEvent::CLICK_PLAY));
}

} // namespace bingo
