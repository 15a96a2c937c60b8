/*
 * Plays written steps against the loop's clock. fromTo() turns looks into rows, one for each
 * object and property, and calls and nested timelines are rows too; Body holds them with their
 * playhead. The Ticker ticks what runs: tick() works out the playhead's time and goes there with
 * forward() or backward(), which begin or undo rows in order, and show() writes what is moving.
 * The map of holders, shared by all timelines, says which one drives a property. Calls may play,
 * stop or kill a timeline, so a step under way compares `changes` and gives way.
 */
#include "platform/motion/Timeline.h"

#include "platform/display/FrameClip.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace platform {

namespace {

constexpr double STAGE_FRAMES = 30;
constexpr double ENDLESS = std::numeric_limits<double>::infinity();
constexpr double SILENT = -1;
constexpr std::size_t NOBODY = std::numeric_limits<std::size_t>::max();

/// Sums of decimal times meet labels exactly.
double tidy(double seconds) { return std::round(seconds * 1e6) / 1e6; }

// How a property is read, written and blended. An entry of the table below is known by its
// address, which tracks and holders use as its identity.
struct Property {
    enum Kind { Number, Angle, Colour, Switch } kind = Number;
    double (*get)(const DisplayObject&) = nullptr;
    void (*set)(DisplayObject&, double) = nullptr;

    // An angle is brought to within half a turn of rest: 270 reads as -90, so its way to 0 is a
    // quarter turn. remainder() can give -180 or 180 for a half turn; this settles on 180.
    double read(const DisplayObject& object) const {
        const double value = get(object);
        if (kind != Angle) return value;
        const double angle = std::remainder(value, 360);
        return angle == -180 ? 180 : angle;
    }
    // A switch keeps its old value until write() sets the goal at the end. Colours blend channel
    // by channel: halfway from 0xFF0000 to 0x0000FF lies 0x800080. The clamp is for eases that
    // leave 0 to 1, which would otherwise spill into other channels.
    double between(double from, double to, double share) const {
        if (kind == Switch) return from;
        if (kind != Colour) return from + (to - from) * share;
        const auto channel = [&](int shift) {
            const int low = static_cast<int>(from) >> shift & 255, high = static_cast<int>(to) >> shift & 255;
            return std::clamp(static_cast<int>(std::lround(low + (high - low) * share)), 0, 255) << shift;
        };
        return channel(16) | channel(8) | channel(0);
    }
};

template <auto get, auto set> constexpr Property property(Property::Kind kind = Property::Number) {
    return {kind, [](const DisplayObject& object) { return static_cast<double>(std::invoke(get, object)); },
            [](DisplayObject& object, double value) { std::invoke(set, object, value); }};
}

using Object = DisplayObject;
// Carries the sign of the scale, so that a mirrored object 50 wide reads as -50 and its way starts
// there.
constexpr auto signedWidth = [](const Object& object) {
    return std::copysign(object.width(), object.scaleX());
};
constexpr auto signedHeight = [](const Object& object) {
    return std::copysign(object.height(), object.scaleY());
};
// The cast holds because fromTo() refuses frames for anything but a FrameClip.
constexpr auto frameOf = [](const Object& clip) { return static_cast<const FrameClip&>(clip).frame(); };
constexpr auto setFrame = [](Object& clip, double frame) { static_cast<FrameClip&>(clip).setFrame(frame); };

constexpr struct {
    Aim Look::*aim;
    Property property;
} properties[] = {
    {&Look::x, property<&Object::x, &Object::setX>()},
    {&Look::y, property<&Object::y, &Object::setY>()},
    {&Look::width, property<signedWidth, &Object::setWidth>()},
    {&Look::height, property<signedHeight, &Object::setHeight>()},
    {&Look::scaleX, property<&Object::scaleX, &Object::setScaleX>()},
    {&Look::scaleY, property<&Object::scaleY, &Object::setScaleY>()},
    {&Look::rotation, property<&Object::rotation, &Object::setRotation>(Property::Angle)},
    {&Look::skewX, property<&Object::skewX, &Object::setSkewX>()},
    {&Look::skewY, property<&Object::skewY, &Object::setSkewY>()},
    {&Look::alpha, property<&Object::alpha, &Object::setAlpha>()},
    {&Look::tint, property<&Object::tint, &Object::setTint>(Property::Colour)},
    {&Look::visible, property<&Object::visible, &Object::setVisible>(Property::Switch)},
    {&Look::frame, property<frameOf, setFrame>()},
};
constexpr Property plainNumber;

/// The same look without the fields that stand for several.
Look spread(Look look) {
    // A field for several wins over the single ones: {.size = {120, 80}, .width = 50} goes to a
    // width of 120. The place comes first, as it fills the size.
    if (look.place) {
        look.x = look.place->x, look.y = look.place->y;
        look.size = {look.place->width, look.place->height};
    }
    if (look.size.x.kind) look.width = look.size.x;
    if (look.size.y.kind) look.height = look.size.y;
    if (look.scale.x.kind) look.scaleX = look.scale.x;
    if (look.scale.y.kind) look.scaleY = look.scale.y;
    return look;
}

} // namespace

// The steps and the playhead behind a Timeline. Rows before `next` have begun, the others have
// not. A begun row must keep its index, since `moving`, `driver` and `replaced` refer to it by
// that.
struct Timeline::Body : std::enable_shared_from_this<Timeline::Body> {
    /// Changes a property, plays a part, or calls.
    struct Row {
        double start = 0, end = 0;
        std::size_t track = NOBODY;
        Aim from = {}, to = {};
        Ease ease = {};
        std::function<void()> call = {};
        std::shared_ptr<Body> part = {};

        /// What the property was before the first run, the way of this run, and the row whose place it took.
        bool known = false;
        double before = 0, begin = 0, goal = 0;
        std::size_t replaced = NOBODY;

        // Tells what takes time from calls and immediate changes; a part counts as lasting even at
        // no length.
        bool lasts() const { return part || end > start; }
    };

    /// One property of one object, or a number on its way to a function, and the row that moves it.
    struct Track {
        DisplayObject* object = nullptr;
        const Property* property = &plainNumber;
        std::shared_ptr<const std::function<void(double)>> setter = {};
        std::weak_ptr<Owner> life = {};
        // Set if a shared pointer owned the object when the track was made. Without one nothing
        // tells of the object's end, so it must outlive its use here.
        bool watched = false;
        std::size_t driver = NOBODY;

        bool gone() const { return watched && life.expired(); }
        // The setter is called through a pointer of its own, as it may kill the timeline and so
        // clear the tracks while it runs.
        void write(double value) const {
            if (object)
                property->set(*object, value);
            else
                (*std::shared_ptr(setter))(value);
        }
    };

    // What the owner holds. It refers weakly to the body, so it can halt a timeline without
    // keeping it alive. Once ended it isn't used again: start() makes another.
    struct Bond final : Tie {
        explicit Bond(std::weak_ptr<Body> body) : body(std::move(body)) {}
        void end() override {
            over = true;
            if (const auto held = body.lock()) held->halt();
        }
        bool ended() const override { return over || body.expired(); }
        std::weak_ptr<Body> body;
        bool over = false;
    };

    /// Moves all that run, in the order of their starts. It lives as long as the loop.
    struct Ticker {
        // Holding the bodies here keeps a running timeline alive even when nobody kept the
        // Timeline.
        std::vector<std::shared_ptr<Body>> running;
        /// While a row calls, the time at which it stands.
        double moment = SILENT;

        static std::shared_ptr<Ticker> current() {
            static std::weak_ptr<Ticker> known;
            auto ticker = known.lock();
            if (!ticker) {
                known = ticker = std::make_shared<Ticker>();
                Loop::current().onFrame([ticker](double) { ticker->tick(); }, 10);
            }
            return ticker;
        }
        void tick() {
            const double now = Loop::current().now();
            // By index and with a pointer of its own, as a body may start others while it ticks;
            // these are appended and get their first tick in the same frame.
            for (std::size_t i = 0; i < running.size(); ++i) {
                const auto body = running[i];
                Loop::guarded([&] { body->tick(now); });
            }
            // Bodies at rest leave the list here. `listed` stays true until then, so one that is
            // halted and played again within a frame isn't entered twice.
            std::erase_if(running, [](const auto& body) { return !(body->listed = body->speed != 0); });
        }
    };

    /// Who moves a property, over all timelines.
    struct Holder {
        Body* body = nullptr;
        std::size_t track = 0;
    };
    static inline std::map<std::pair<const void*, const void*>, Holder> holders;

    Owner* owner = nullptr;
    std::vector<Row> rows;
    std::vector<Track> tracks;
    std::vector<std::pair<std::string, double>> labels;
    double cursor = 0, length = 0;
    bool sorted = true;

    /// The playhead: its time, how many rows have begun, and which of them go on. Whoever changes its course
    /// from outside counts one up, so that a step under way gives way.
    double time = 0;
    std::size_t next = 0;
    std::vector<std::size_t> moving;
    unsigned changes = 0;
    /// The frame in which it last ran.
    std::uint64_t moved = 0;

    /// As a part.
    int times = 1, run = 0;
    double rest = 0;
    bool alternate = false;

    /// As one that runs by itself.
    double speed = 0, paused = 0, origin = 0, until = ENDLESS;
    bool listed = false;
    std::shared_ptr<Bond> bond;

    explicit Body(Owner* owner = nullptr) : owner(owner) {}
    Body(const Body&) = delete;
    ~Body() { forget(); }

    // Writing

    void add(Row row, double seconds) {
        // Adding does not move the cursor, so steps written one after another start together until
        // at() or then() moves it.
        row.start = cursor;
        row.end = tidy(cursor + seconds);
        length = std::max(length, row.end);
        rows.push_back(std::move(row));
        sorted = false;
    }

    std::size_t trackOf(DisplayObject& object, const Property& property) {
        for (std::size_t i = tracks.size(); i-- > 0;)
            if (tracks[i].object == &object && tracks[i].property == &property) return i;
        const auto life = object.weak_from_this();
        tracks.push_back(
            {.object = &object, .property = &property, .life = life, .watched = !life.expired()});
        return tracks.size() - 1;
    }

    // Gives up the properties that this body still holds; an entry that another timeline has since
    // taken stays. It must run before the body or its tracks go, as holders point to them without
    // owning.
    void letGo() {
        for (const auto& track : tracks)
            if (const auto found = holders.find({track.object, track.property});
                found != holders.end() && found->second.body == this)
                holders.erase(found);
        tracks.clear();
    }

    void forget() {
        letGo();
        rows.clear();
        labels.clear();
        moving.clear();
        next = 0;
        time = cursor = length = 0;
    }

    /// What starts together: calls and switches first, then what lasts.
    void sort() {
        if (std::exchange(sorted, true)) return;
        // Only rows that haven't begun may move, for the indices of the others are in use. A
        // stable sort keeps the written order among equals.
        std::stable_sort(rows.begin() + static_cast<std::ptrdiff_t>(next), rows.end(),
                         [](const Row& a, const Row& b) {
                             return std::pair(a.start, a.lasts()) < std::pair(b.start, b.lasts());
                         });
    }

    std::optional<double> find(const Mark& mark) const {
        if (mark.label.empty()) return tidy(mark.seconds);
        for (const auto& [label, at] : labels)
            if (label == mark.label) return at;
        return std::nullopt;
    }

    // The playhead

    /// Whether another timeline is moving a property right now.
    bool contested(const Track& track) const {
        const auto found = holders.find({track.object, track.property});
        if (found == holders.end() || found->second.body == this) return false;
        const Body& other = *found->second.body;
        const Track& held = other.tracks[found->second.track];
        // A holder that finished, lost its object or hasn't run since the last frame doesn't
        // count. The last frame is allowed for because the other's turn in this frame may still
        // come.
        return held.driver != NOBODY && other.rows[held.driver].end > other.time && !held.gone()
               && other.moved + 1 >= Loop::current().frame();
    }

    /// From now on this timeline moves the property, and no other.
    void seize(std::size_t track) {
        const Holder mine{this, track};
        const Holder last = std::exchange(holders[{tracks[track].object, tracks[track].property}], mine);
        // The former driver is cut off: its write() turns false and the row drops out of `moving`.
        if (last.body && last.body != this) last.body->tracks[last.track].driver = NOBODY;
    }

    // Fixes the way of a row as it starts. The first run reads where the property stands and keeps
    // that as `before`; later runs start from `before` again, so each takes the same way. If
    // another timeline was moving the property, the present value is read instead, and `known`
    // isn't set by it, so that a passing value is never restored.
    void begin(std::size_t at) {
        moving.push_back(at);
        Row& row = rows[at];
        if (row.part) {
            row.part->rewind();
            row.part->run = 0;
            return;
        }
        Track& track = tracks[row.track];
        if (track.gone()) return;
        const bool taken = track.object && contested(track);
        if (track.object) seize(row.track);
        if (taken || !row.known) {
            // What moves the same object is brought up to this moment, so that the row reads where it stands.
            for (const auto other : moving)
                if (!rows[other].part && tracks[rows[other].track].object == track.object)
                    write(other, row.start);
            row.begin = track.property->read(*track.object);
            if (!row.known) row.before = row.begin;
            row.known = row.known || !taken;
        } else {
            row.begin = row.before;
        }
        const auto aimed = [&](const Aim& aim, double from) {
            return aim.kind == Aim::To ? aim.value : from + aim.value;
        };
        // Without `from` the row starts at the value found above; without `to` it ends at
        // `before`. A property at 100 with from = by(-30) runs from 70 to 100; from = 20 with to =
        // by(5) ends at 25.
        row.begin = aimed(row.from, row.begin);
        row.goal = row.to.kind ? aimed(row.to, row.begin) : row.before;
        row.replaced = std::exchange(track.driver, at);
    }

    // Must run in the reverse order of begin(), so that drivers pass back one by one and the
    // earliest `before` is written last. Nothing is restored while another timeline is moving the
    // property, and calls have nothing to undo.
    void undo(std::size_t at) {
        const Row& row = rows[at];
        if (row.part) row.part->rewind();
        if (row.track == NOBODY) return;
        Track& track = tracks[row.track];
        if (track.driver == at) track.driver = row.replaced;
        if (row.known && !track.gone() && !contested(track)) track.write(row.before);
    }

    /// Writes what a row makes of its property at a time. Tells whether the row goes on.
    bool write(std::size_t at, double when) const {
        const Row& row = rows[at];
        const Track& track = tracks[row.track];
        if (track.driver != at || track.gone()) return false;
        // At the end the goal is set outright, whatever the ease gives for 1. This also keeps a
        // row of no length from dividing by zero.
        const bool over = when >= row.end;
        const double share = over ? 1 : row.ease((when - row.start) / (row.end - row.start));
        track.write(over ? row.goal : track.property->between(row.begin, row.goal, share));
        return !over;
    }

    /// Brings all that moves to a time. False if somebody who was called changed the course.
    bool show(double when, double now) {
        const auto same = changes;
        if (now != SILENT) moved = Loop::current().frame();
        std::size_t kept = 0;
        for (std::size_t i = 0; i < moving.size(); ++i) {
            const auto at = moving[i];
            const auto part = rows[at].part;
            const bool goesOn = part ? part->follow(tidy(when - rows[at].start), now) : write(at, when);
            if (changes != same) return false;
            // Rows that go on move to the front in their order, and the rest is cut off below.
            if (goesOn) std::swap(moving[kept++], moving[i]);
        }
        moving.resize(kept);
        return true;
    }

    /// Runs on to a time, which the clock has reached at `now`; silently, no calls are made. What starts at a
    /// stop and lasts doesn't begin. False if the course was changed on the way.
    bool forward(double to, bool stopping, double now) {
        const auto same = changes;
        const auto first = next;
        // Sorts again on every round, as a call may have added rows.
        for (sort(); next < rows.size(); sort()) {
            const double start = rows[next].start;
            if (start > to || (start == to && stopping && rows[next].lasts())) break;
            const auto at = next++;
            if (rows[at].part || rows[at].track != NOBODY) {
                begin(at);
                continue;
            }
            if (now == SILENT) continue;
            time = start;
            // All that moves is brought to the call's own time first. On the way to 1.5 at clock
            // 10, a call at 1.2 finds things as they are at 1.2, and a timeline that it starts
            // counts from 9.7.
            if (!show(start, now - (to - start))) return false;
            // Copied, because the call may add rows or clear them while it runs.
            const auto call = rows[at].call;
            const auto ticker = Ticker::current();
            const double moment = std::exchange(ticker->moment, now - (to - start));
            Loop::guarded(call);
            ticker->moment = moment;
            if (changes != same) return false;
        }
        if (to == time && next == first) return true;
        time = to;
        return show(to, now);
    }

    /// Goes back to a time: what began later is as it was before, the last first.
    void backward(double to) {
        while (next > 0
               && (rows[next - 1].start > to || (rows[next - 1].start == to && rows[next - 1].lasts())))
            undo(--next);
        moving.clear();
        // Rows that had ended may be under way again at this time, so the list is built anew.
        // Calls end where they start and fail the first test, which keeps their NOBODY from
        // serving as an index.
        for (std::size_t i = 0; i < next; ++i)
            if (rows[i].end > to && (rows[i].part || tracks[rows[i].track].driver == i)) moving.push_back(i);
        time = to;
        show(to, SILENT);
    }

    // Goes there without making calls, not even one at the very place: played from a label, a
    // timeline skips the call at that label.
    void jump(double to) {
        ++changes;
        if (to < time)
            backward(to);
        else
            forward(to, to < length, SILENT);
    }

    // Unlike backward(0), this undoes what happens at 0 too, so that calls there are made on the
    // next run.
    void rewind() {
        ++changes;
        while (next > 0) undo(--next);
        moving.clear();
        time = 0;
    }

    /// As a part: goes to a time on the clock of all its runs, and tells whether it goes on.
    bool follow(double clock, double now) {
        // With length 1, rest 0.5 and 3 times, a round is 1.5 and the whole 4 long; clock 3.2 is
        // 0.2 into the third run. During the rest the part stays at its end.
        const double round = length + rest;
        const auto last = [&] { return round <= 0 || (times > 0 && run + 1 >= times); };
        const auto inRun = [&] { return run > 0 ? tidy(clock - run * round) : clock; };
        if (now == SILENT) {
            for (run = 0; !last() && clock >= (run + 1) * round;) ++run;
            const double here = std::min(inRun(), length);
            jump(alternate && run % 2 ? length - here : here);
        }
        // Goes through the runs one by one, so that calls of runs completed since the last frame
        // are still made. Odd runs of an alternating part go back and make none.
        while (now != SILENT) {
            const double here = inRun(), to = std::min(here, length);
            if (alternate && run % 2)
                backward(length - to);
            else if (!forward(to, false, now - (here - to)))
                break;
            if (here < round || last()) break;
            ++run;
            if (!alternate) rewind();
        }
        return clock < total();
    }

    // No rest follows the last run. With `times` at 0 or less there is no end, but a part whose
    // round has no length counts as 0 and doesn't repeat.
    double total() const {
        if (length + rest <= 0) return 0;
        return times > 0 ? tidy(times * (length + rest) - rest) : ENDLESS;
    }

    // Running by itself

    void start(double direction) {
        if (!owner) throw std::logic_error("a timeline without an owner is a part of another");
        if (!bond || bond->ended()) owner->keep(bond = std::make_shared<Bond>(weak_from_this()));
        const auto ticker = Ticker::current();
        // Within a call, time counts from when the call was due and not from the later frame.
        const double now = ticker->moment == SILENT ? Loop::current().now() : ticker->moment;
        ++changes;
        speed = direction;
        paused = 0;
        // The clock time at which the playhead is at 0. Reversed from 2 at clock 10, it is 12, so
        // at 10.5 tick() gets (10.5 - 12) * -1 = 1.5.
        origin = now - time * speed;
        if (!std::exchange(listed, true)) ticker->running.push_back(shared_from_this());
    }

    // Counting up makes a step under way give way before it goes on to further rows.
    void halt() {
        ++changes;
        speed = paused = 0;
    }

    void pause() {
        if (speed == 0) return;
        const double direction = speed;
        halt();
        paused = direction;
    }

    void tick(double now) {
        if (speed == 0) return;
        const double clock = tidy((now - origin) * speed);
        if (speed < 0) {
            if (clock > 0) return backward(clock);
            rewind();
            return halt();
        }
        // The clock is capped at `until` and the length, and the time beyond is taken off `now`,
        // so calls keep their due moment. If the course changed on the way there is no halt, for
        // it would stop the new course.
        const double end = std::min(until, length), to = std::min(clock, end);
        if (forward(to, until < length && to == until, now - (clock - to)) && clock >= end) halt();
    }
};

Timeline::Timeline(Owner* owner) : body_(std::make_shared<Body>(owner)) {}

Owner* Timeline::owner() const { return body_->owner; }
bool Timeline::running() const { return body_->speed != 0; }
double Timeline::length() const { return body_->length; }

Timeline& Timeline::at(double seconds) {
    body_->cursor = tidy(seconds);
    return *this;
}

Timeline& Timeline::then() {
    if (length() == ENDLESS) throw std::logic_error("nothing comes after what never ends");
    return at(length());
}

Timeline& Timeline::label(std::string name) {
    body_->labels.emplace_back(std::move(name), body_->cursor);
    return *this;
}

Timeline& Timeline::to(const Targets& what, double seconds, const Look& look, const Ease& ease) {
    return fromTo(what, seconds, {}, look, ease);
}

Timeline& Timeline::fromTo(const Targets& what, double seconds, const Look& from, const Look& to,
                           const Ease& ease) {
    const Look first = spread(from), last = spread(to);
    for (DisplayObject* object : what) {
        if (!object) throw std::logic_error("a timeline needs an object to move");
        for (const auto& [aim, property] : properties) {
            if (!(first.*aim).kind && !(last.*aim).kind) continue;
            if (aim == &Look::frame && !dynamic_cast<FrameClip*>(object))
                throw std::logic_error("only a clip has frames");
            body_->add({.track = body_->trackOf(*object, property),
                        .from = first.*aim,
                        .to = last.*aim,
                        .ease = ease},
                       seconds);
        }
    }
    return *this;
}

Timeline& Timeline::frames(const std::shared_ptr<FrameClip>& clip, const Ease& ease) {
    return fromTo(clip, secondsOf(*clip), {.frame = 0}, {.frame = static_cast<double>(clip->frames()) - 1},
                  ease);
}

Timeline& Timeline::addNumber(std::function<void(double)> setter, double seconds, double from, double to,
                              const Ease& ease) {
    // Takes a new track each time, as functions can't be compared. `known` is set at once, so
    // begin() starts from `from` and doesn't try to read a value that has no object.
    body_->tracks.push_back(
        {.setter = std::make_shared<const std::function<void(double)>>(std::move(setter))});
    body_->add({.track = body_->tracks.size() - 1,
                .from = from,
                .to = to,
                .ease = ease,
                .known = true,
                .before = from},
               seconds);
    return *this;
}

Timeline& Timeline::addCall(std::function<void()> call) {
    body_->add({.call = std::move(call)}, 0);
    return *this;
}

// The body is shared, not copied, and its length is taken now: steps written to the part later
// don't lengthen this timeline. It is halted because the outer playhead drives it from here on.
Timeline& Timeline::add(const Timeline& part) {
    part.body_->halt();
    body_->add({.part = part.body_}, part.body_->total());
    return *this;
}

// Moves the rows into a new part and leaves that as the single row here. Row indices stay valid
// because the tracks are copied whole before letGo() clears them. With length 2, start 1, 3 times
// and rest 0.5, the part lasts 3 * 2.5 - 0.5 = 7 and this timeline ends at 8. A label at 0.5 moves
// to 1.5, in the first run.
Timeline& Timeline::nest(double start, int times, double rest, bool alternate) {
    Body& outer = *body_;
    if (outer.next > 0) throw std::logic_error("a timeline is repeated or delayed before it plays");
    const auto part = std::make_shared<Body>(outer.owner);
    part->rows = std::exchange(outer.rows, {});
    part->tracks = outer.tracks;
    outer.letGo();
    part->sorted = false;
    part->length = std::exchange(outer.length, 0);
    part->times = times;
    part->rest = rest;
    part->alternate = alternate;
    for (auto& [name, at] : outer.labels) at = tidy(at + start);
    const double cursor = std::exchange(outer.cursor, tidy(start));
    outer.add({.part = part}, part->total());
    return at(cursor + start);
}

Timeline& Timeline::play() { return play(0); }
Timeline& Timeline::play(const Mark& from) { return play(from, ENDLESS); }
Timeline& Timeline::play(const Mark& from, const Mark& to) {
    // Both places are looked up before anything changes, so an unknown label leaves the timeline
    // as it was.
    const auto begin = body_->find(from), end = body_->find(to);
    if (!begin || !end) return *this;
    if (from.label.empty() && *begin == 0)
        body_->rewind();
    else
        body_->jump(*begin);
    body_->until = *end;
    body_->start(1);
    return *this;
}

void Timeline::forward() {
    body_->until = ENDLESS;
    body_->start(1);
}
void Timeline::reverse() { body_->start(-1); }
void Timeline::pause() { body_->pause(); }
void Timeline::resume() {
    if (body_->paused != 0) body_->start(body_->paused);
}
void Timeline::hold(const Mark& place) {
    if (const auto at = body_->find(place); at && !running()) body_->jump(*at);
}
void Timeline::stop(const Mark& place) {
    const auto at = body_->find(place);
    if (!at) return;
    body_->halt();
    body_->jump(*at);
}
void Timeline::rewind() {
    body_->halt();
    body_->rewind();
}
// Leaves the objects where they stand and the timeline empty, so that it can be written anew.
Timeline& Timeline::kill() {
    body_->halt();
    body_->forget();
    return *this;
}

// The result may be dropped: the ticker keeps the timeline while it runs.
Timeline tween(Owner* owner, const Targets& what, double seconds, const Look& look, const Ease& ease) {
    return Timeline(owner).to(what, seconds, look, ease).play();
}
Timeline tween(DisplayObject* what, double seconds, const Look& look, const Ease& ease) {
    return tween(what, what, seconds, look, ease);
}

double secondsOf(const FrameClip& clip) { return static_cast<double>(clip.frames()) / STAGE_FRAMES; }

} // namespace platform
