#pragma once

#include "platform/core/Handlers.h"
#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// Asks whether the servers are under maintenance, before something opens that needs them. If they aren't, or
/// if the answer is slow, the first handler is called. Otherwise, also if nobody can tell, the player is told
/// why, and the second is called. Both are the asker's, and end with it, and with the scene.
///
///     dispatch(CheckMaintenanceEvent(this, &Store::open, &Store::stayClosed));
class CheckMaintenanceEvent final : public Event {
public:
    static constexpr EventType<CheckMaintenanceEvent> TYPE{"CheckMaintenanceEvent.TYPE"};

    struct Answer final : platform::Tie {
        std::function<void()> maintenanceOff, otherwise;
        /// Calls the function for this answer. Only the first answer counts.
        void give(bool isOff) {
            const auto call = isOff ? maintenanceOff : otherwise;
            end();
            if (call) call();
        }
        void end() override { maintenanceOff = otherwise = nullptr; }
        bool ended() const override { return !maintenanceOff && !otherwise; }
    };

    /// Only tells the player.
    CheckMaintenanceEvent() : Event(TYPE) {}
    template <class O, class F> CheckMaintenanceEvent(O* asker, F maintenanceOff) : Event(TYPE) {
        answer->maintenanceOff = of(asker, maintenanceOff);
        asker->keep(answer);
    }
    template <class O, class F, class G> CheckMaintenanceEvent(O* asker, F maintenanceOff, G otherwise)
        : CheckMaintenanceEvent(asker, maintenanceOff) {
        answer->otherwise = of(asker, otherwise);
    }

    const std::shared_ptr<Answer> answer = std::make_shared<Answer>();

private:
    template <class O, class F> static auto of(O* asker, F handler) {
        if constexpr (std::is_member_function_pointer_v<F>)
            return platform::bound(asker, handler);
        else
            return handler;
    }
};

} // namespace bingo
