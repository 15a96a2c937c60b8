/*
 * Plays with random touches: it finds what on the stage listens for them, picks something that can
 * really be hit and sends the finger's events there. Targets are listed afresh for each choice,
 * because a touch may change the stage, and reach() lets the stage's own hit test confirm a point.
 * choose() spreads the touches over kinds of targets, with touched_ remembering between calls how
 * often each was picked, while tapFirst() and reaches() go by given names.
 */
#include "tests/desktop/monkey/Hand.h"

#include "platform/text/Keyboard.h"
#include "tests/desktop/monkey/Diary.h"

namespace monkey {

using namespace platform;

namespace {
// Two different numbers, so that the thumb can stay down while the finger taps.
constexpr std::int64_t finger = -4, thumb = -5;

// Input that is awkward to handle: a blank, format marks and markup, other scripts with an emoji,
// bytes that are no valid UTF-8, and a very long word.
const std::string TEXTS[] = {"good luck",    " ",        "{0} %s %n \\ \" <b>&amp;",
                             "Grüße 你好 🎉", "\xff\xc3", std::string(300, 'W')};
// Enter stands here three times, so it comes up in three of ten draws.
constexpr Key KEYS[] = {Key::Enter, Key::Enter, Key::Enter, Key::Backspace, Key::Delete,
                        Key::Left,  Key::Right, Key::Home,  Key::End,       Key::SelectAll};

bool listens(DisplayObject& object) {
    const Dispatcher& events = object.events();
    return events.hasListener(Tap::TYPE) || events.hasListener(Touch::TYPE) || events.hasListener(Swipe::ANY)
           || events.hasListener(Swipe::HORIZONTAL) || events.hasListener(Swipe::VERTICAL);
}

void gather(DisplayObject& object, std::vector<DisplayObject*>& listening) {
    // A hidden or untouchable object rules out everything inside it as well.
    if (!object.visible() || !object.touchable()) return;
    if (listens(object)) listening.push_back(&object);
    if (const auto* container = dynamic_cast<Container*>(&object))
        for (const auto& child : container->children()) gather(*child, listening);
}

/// Its own name, or else the first in it.
std::string nameOf(const DisplayObject& object) {
    if (const auto* container = dynamic_cast<const Container*>(&object); container && object.name().empty())
        for (const auto& child : container->children())
            if (std::string name = nameOf(*child); !name.empty()) return name;
    return std::string(object.name());
}

// The slash ties the name to the start of a part: "slot_right" fits a path that ends in
// /KeyBar/slot_right, but "right" doesn't.
bool answers(const std::string& path, const std::string& name) { return path.ends_with('/' + name); }

/// The cells of all cards are one thing to a player, and so are the rows of a list, or the header's bars.
std::string kindOf(std::string path) {
    if (path.find("Bar/slot_") != path.npos) return "bars";
    // Without digits, /card1/cell12 and /card2/cell7 are both /card/cell. Paths with an alert in
    // them keep theirs.
    if (path.find("/alert/") == path.npos) std::erase_if(path, [](char c) { return c >= '0' && c <= '9'; });
    return path;
}
} // namespace

std::vector<Hand::Target> Hand::targets() const {
    std::vector<DisplayObject*> listening;
    for (const auto& child : application_.stage().children()) gather(*child, listening);
    gather(application_.stage().overlay(), listening);
    std::vector<Target> all;
    for (DisplayObject* object : listening) {
        // Containers without a name are skipped, so the path shows the nearest ancestor that has
        // one.
        const DisplayObject* above = object->parent();
        while (above && above->name().empty()) above = above->parent();
        all.push_back({'/' + std::string(above ? above->name() : "") + '/' + nameOf(*object), object});
    }
    return all;
}

// Tries the middle of the part that lies on the stage, then two random points, as something else
// may cover the middle. A hit on anything inside the target counts. Nothing comes back if it is
// off the stage or all three tries miss.
std::optional<Point> Hand::reach(const Target& target) {
    Stage& stage = application_.stage();
    const Rect place = target.object->bounds().common({0, 0, stage.width(), stage.height()});
    for (int tries = 0; tries < 3 && !place.empty(); ++tries) {
        const Point point = tries == 0 ? place.center()
                                       : Point{place.x + dice_.between(0, place.width),
                                               place.y + dice_.between(0, place.height)};
        if (const DisplayObject* hit = stage.hit(point); hit && hit->isIn(*target.object)) return point;
    }
    return std::nullopt;
}

// The order of the names decides, not that on the stage; a name that is out of reach gives way to
// the next.
bool Hand::tapFirst(std::span<const std::string> names) {
    const auto all = targets();
    for (const std::string& name : names)
        for (const Target& target : all)
            if (const auto place = answers(target.path, name) ? reach(target) : std::nullopt) {
                note("taps", target.path);
                return press(*place), true;
            }
    return false;
}

bool Hand::reaches(const std::string& name) {
    return std::ranges::any_of(targets(), [&](const Target& t) { return answers(t.path, name) && reach(t); });
}

std::string Hand::inReach() {
    std::set<std::string> paths;
    for (const Target& target : targets())
        if (reach(target)) paths.insert(target.path);
    std::string text;
    for (const std::string& path : paths) text += ' ' + path;
    return text;
}

Point Hand::choose(std::span<const std::string> spared) {
    std::map<std::string, std::vector<Target>> kinds;
    for (Target& target : targets())
        if (std::ranges::none_of(spared, std::bind_front(answers, target.path)))
            kinds[kindOf(target.path)].push_back(std::move(target));
    std::multimap<double, std::string> byTurn;
    // The lowest draw goes first. A kind never touched draws between 0 and 1, one touched nine
    // times between 0 and 10, so new things are favoured but old ones still get their turn.
    for (const auto& [kind, members] : kinds)
        byTurn.emplace(dice_.between(0, 1) * (1 + touched_[kind]), kind);
    for (const auto& [turn, kind] : byTurn) {
        std::vector<Target>& members = kinds[kind];
        dice_.shuffle(members);
        // At most four of a kind are tried, so a long list that is covered doesn't hold up the
        // search.
        for (const Target& target : std::span(members).first(std::min<std::size_t>(members.size(), 4)))
            if (const auto place = reach(target)) {
                ++touched_[kind];
                note("goes for", target.path);
                return *place;
            }
    }
    return anywhere();
}

Point Hand::anywhere() {
    return {dice_.between(0, application_.stage().width()), dice_.between(0, application_.stage().height())};
}

void Hand::tapAny(std::span<const std::string> spared) { press(choose(spared)); }

void Hand::misbehave(std::span<const std::string> spared) {
    if (Keyboard::get().open && dice_.whole(0, 3) > 0) return type();
    // Of twenty, 1 to 4 tap repeatedly, 5 and 6 add a second finger, 7 to 9 swipe, 10 holds for up
    // to three seconds and the rest tap once, 20 at any point of the stage.
    const int gesture = dice_.whole(1, 20);
    const Point place = gesture == 20 ? anywhere() : choose(spared);
    if (gesture <= 4) {
        note("several times");
        for (int taps = dice_.whole(2, 3); taps > 0; --taps) press(place), wait_(dice_.between(-0.1, 0.2));
    } else if (gesture <= 6) {
        note("with a second finger");
        application_.touches().down(thumb, place);
        // The second target is chosen with the thumb already down, so it reflects what that touch
        // changed.
        press(choose(spared));
        wait_(dice_.between(-0.3, 0.5));
        application_.touches().up(thumb, place);
    } else if (gesture <= 9) {
        note("swiping");
        swipe(place, anywhere());
    } else {
        press(place, gesture == 10 ? dice_.between(0, 3) : 0);
    }
}

void Hand::press(Point place, double seconds) {
    application_.touches().down(finger, place);
    wait_(seconds);
    application_.touches().up(finger, place);
}

void Hand::swipe(Point from, Point to) {
    application_.touches().down(finger, from);
    // Three moves 0.05 seconds apart, the last at the goal itself, so the finger lifts where it
    // has already arrived.
    for (const double part : {0.3, 0.7, 1.0}) {
        wait_(0.05);
        application_.touches().move(finger, {std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part)});
    }
    application_.touches().up(finger, to);
}

void Hand::type() {
    note("types");
    Loop::guarded([this] {
        Keyboard::get().type(TEXTS[dice_.whole(0, std::ssize(TEXTS) - 1)]);
        Keyboard::get().press(KEYS[dice_.whole(0, std::ssize(KEYS) - 1)]);
    });
}

} // namespace monkey
