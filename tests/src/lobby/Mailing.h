#pragma once

#include "gallery/Mail.h"
#include "tests/src/app/Shopping.h"

namespace bingo {

/// The lobby of a guest who has played before, with its post office.
struct Mailing : Shopping {
    void SetUp() override {
        mail = &gallery::Mail::on(open(PHONE));
        game = &mail->game;
    }
    /// Then all that it causes has time to come.
    template <class... Args> void say(const Args&... event) {
        game->say(event...);
        rest();
    }
    static void rest() {
        for (const double seconds : {0.2, 0.8}) {
            platform::Loop::current().settle();
            wait(seconds);
        }
    }

    gallery::Mail* mail = nullptr;
};

} // namespace bingo
