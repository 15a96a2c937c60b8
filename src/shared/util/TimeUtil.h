#pragma once

#include "platform/core/Bean.h"
#include "platform/data/Date.h"

namespace bingo {

/// One clock for all that counts seconds. It stands still while nobody listens.
///
///     clock->addClockListener(this, &Header::showTimeLeft);
class TimeUtil final : public platform::Bean {
public:
    /// Milliseconds since the program began.
    std::int64_t getRunTimer() const {
        return static_cast<std::int64_t>(platform::Loop::current().now() * 1000);
    }

    /// Called once a second, with the milliseconds since the last call if the method wants them. It ends with
    /// its object.
    template <class O, class C, class F> void addClockListener(O* listener, F C::*method) {
        const bool isFirst = ticked_.empty();
        listener->keep(ticked_.add([call = platform::bound<C>(listener, method)](
                                       int elapsed) mutable { platform::callFitting(call, elapsed); },
                                   0, platform::handlerId<C>(listener, method)));
        if (isFirst) start();
    }
    template <class O, class C, class F> void removeClockListener(O* listener, F C::*method) {
        ticked_.remove(platform::handlerId<C>(listener, method));
    }

private:
    void start();
    void tick();

    platform::Handlers<int> ticked_;
    std::shared_ptr<platform::Timer> heartbeat_;
    std::int64_t last_ = 0;
};

} // namespace bingo
