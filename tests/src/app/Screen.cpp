/*
 * Opens a stage without a window, finds objects on it by name, and sends touches to them. Most
 * lookups take a new survey of the stage, so they see its present state. Time passes just where a
 * method runs the loop, as after a tap or during a drag.
 */
#include "tests/src/app/Screen.h"

#include "platform/app/Survey.h"
#include "platform/text/TextField.h"

namespace bingo {

using namespace platform;

Stage& Screen::open(Device device) {
    // The old application must be gone before the new one is built; the assignment alone would
    // have both alive for a while.
    application_.reset();
    application_ = std::make_unique<Application>(
        device == PHONE ? Options{.width = 1280, .height = 720, .dpi = 320, .offscreen = true}
                        : Options{.offscreen = true});
    return application_->stage();
}

bool Screen::sees(std::string_view name) const {
    return std::ranges::any_of(named(survey(application_->stage()), name), &Found::seen);
}

std::string Screen::marks(std::string_view name) const {
    std::string all;
    // With true the survey also lists objects that aren't seen, which get the dots.
    for (const Found& found : named(survey(application_->stage(), true), name)) all += found.seen ? 'x' : '.';
    return all;
}

bool Screen::soonSees(std::string_view name) const {
    Loop::current().run(0.5);
    return sees(name);
}

DisplayObject& Screen::object(std::string_view name) const {
    const auto found = named(survey(application_->stage(), true), name);
    if (found.empty()) throw std::runtime_error("there is no " + std::string(name));
    return *found.front().object;
}

std::vector<std::string> Screen::texts(std::string_view name) const {
    const DisplayObject& around = object(name);
    std::vector<std::string> all;
    // Walks the whole stage and keeps the fields inside the object, unseen ones included.
    for (const Found& found : survey(application_->stage(), true))
        if (const auto* field = dynamic_cast<TextField*>(found.object); field && field->isIn(around))
            all.push_back(field->text());
    return all;
}

void Screen::tap(std::string_view name, int times) {
    std::optional<Point> place;
    // Several objects may bear the name; the first one that a finger can reach is taken, and
    // covered ones are passed over.
    for (const Found& found : named(survey(application_->stage()), name))
        if (!place) place = reach(application_->stage(), found);
    if (!place) throw std::runtime_error("no finger reaches " + std::string(name));
    for (int i = 0; i < times; ++i) {
        application_->touches().down(1, *place);
        application_->touches().up(1, *place);
    }
    Loop::current().settle();
    Loop::current().run(0.5);
}

bool Screen::reaches(std::string_view name) const {
    const DisplayObject& wanted = object(name);
    // A hit on a child counts as well, but something that lies over the middle makes this false.
    const DisplayObject* touched = wanted.stage()->hit(wanted.bounds().center());
    return touched && touched->isIn(wanted);
}

void Screen::drag(Point from, Point way) {
    Touches& touches = application_->touches();
    touches.down(1, from);
    // Ten moves, a tenth of a second apart: a way of 200 goes in steps of 20. Nothing runs after
    // the finger is lifted, so the caller must wait for the effects.
    for (int step = 1; step <= 10; ++step) {
        Loop::current().run(0.1);
        touches.move(1, {from.x + way.x * step / 10, from.y + way.y * step / 10});
    }
    touches.up(1, {from.x + way.x, from.y + way.y});
}

} // namespace bingo
