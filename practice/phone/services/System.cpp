/*
 * Stands in for three small services of a phone. The first two keep their state in kept and save
 * after each write, so an answer can be read back later; the third only opens a page. Rating also
 * tells the game of the player's choice by a notice, since the choice comes after the request has
 * been taken.
 */
#include "practice/phone/Service.h"

#include <stdexcept>

namespace practice::phone {

namespace {

/// Keeps what the game tells it. Nobody sends it messages.
class Push final : public Service {
    void start() override {
        for (const std::string name : {"PushEnabled", "Alias", "Tags"}) {
            // Each pass makes a pair of messages, such as setAlias and getAlias. The name is
            // captured by value because the loop variable is gone when a message arrives.
            answer("set" + name, [this, name](const Arguments& given) {
                kept.member(name) = given[0];
                save();
            });
            answer("get" + name, [this, name](const Arguments&) { return kept[name]; });
        }
    }
};

class Rating final : public Service {
    void start() override {
        answer("version", [](const Arguments&) { return "1"; });
        answer("create", [this](const Arguments&) {
            // The exchange marks it as created and tests the old value in one step, so the first
            // call passes and a second one throws.
            if (std::exchange(isCreated_, true)) throw std::runtime_error("it exists already");
        });
        answer("didRateCurrentVersion", [this](const Arguments&) { return kept["rated"].flag(); });
        answer("showPrompt", &Rating::ask);
    }

    void ask(const Arguments& given) {
        Sheet sheet{.sender = "Practice store",
                    .title = given[0].text(),
                    .text = given[1].text(),
                    .note = "This is a practice phone. No rating is sent.",
                    .buttons = {{"rate_later", given[3].text()}, {"rate_now", given[2].text()}}};
        // The arguments are title, text, and the labels for now, later and never. Without the last
        // there are two buttons; with it, never comes first.
        if (given[4].flag()) sheet.buttons.insert(sheet.buttons.begin(), {"rate_never", given[4].text()});
        phone().screen.show(sheet, [this](const std::string& button) {
            // A later choice overwrites an earlier one, so choosing to rate later sets this back
            // to false.
            kept.member("rated") = button == "rate_now";
            save();
            notify(button == "rate_now"     ? "RATE_SELECTED"
                   : button == "rate_never" ? "NEVER_SELECTED"
                                            : "LATER_SELECTED");
        });
    }

    bool isCreated_ = false;
};

class Utilities final : public Service {
    void start() override {
        answer("openFBpage", [this](const Arguments&) { return phone().openPage("kuvo_fanpage_mobile"); });
    }
};

const Installed push = install<Push>("push", "com.varno.client.ship"),
                rating = install<Rating>("rating", "rating.prompt"),
                utilities = install<Utilities>("utilities", "varno.mobile.utils.MobileUtils");

} // namespace

} // namespace practice::phone
