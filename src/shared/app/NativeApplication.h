#pragma once

#include "platform/core/Bean.h"
#include "platform/core/Observable.h"
#include "platform/display/Stage.h"

namespace bingo {

/// The running program as the game's parts see it.
class NativeApplication final : public platform::Bean {
public:
    NativeApplication(platform::Stage& stage, platform::Observable<bool>& active, double dpi = 160)
        : stage(stage), active(active), dpi(dpi) {}

    platform::Stage& stage;
    /// False in the background.
    platform::Observable<bool>& active;
    /// The screen's density.
    const double dpi;

    /// The player has opened an app link. It waits until somebody listens.
    void invoke(std::string link) {
        waiting_.push_back(std::move(link));
        tellWaiting();
    }
    /// Hears app links for as long as the listener lasts; those that have waited come at the next turn.
    void onInvoke(Owner& listener, std::function<void(const std::string& link)> handler) {
        listener.on(notices_, INVOKE, [handler](const Invocation& notice) { handler(notice.data); });
        after(0, &NativeApplication::tellWaiting);
    }

private:
    using Invocation = platform::DataEvent<std::string>;
    static constexpr platform::EventType<Invocation> INVOKE{"invoke"};

    void tellWaiting() {
        while (!waiting_.empty() && notices_.hasListener(INVOKE)) {
            const Invocation notice(INVOKE, waiting_.front());
            waiting_.erase(waiting_.begin());
            notices_.dispatch(notice);
        }
    }

    platform::Dispatcher notices_;
    std::vector<std::string> waiting_;
};

} // namespace bingo
