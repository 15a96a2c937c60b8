#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/util/Patience.h"

#include <list>

namespace bingo {

struct RestServiceErrorEvent;

/// Finds out what the game doesn't know because an answer got lost: each route says what that is. It asks
/// wherever the player is, with pauses that grow, until the answer is there or the player has left.
class DoubtCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    /// It is asked once, however many requests have left it open.
    struct OpenQuestion final : Owner {
        explicit OpenQuestion(const OutputRestEvent& request) : request(request) {}
        const OutputRestEvent request;
        GrowingPause pause;
        std::shared_ptr<platform::Timer> next;
    };

    void onNoAnswer(const RestServiceErrorEvent& error);
    OpenQuestion& open(const OutputRestEvent& request);

    Inject<MainUserModel> mainUser{this};
    std::list<std::shared_ptr<OpenQuestion>> questions_;
};

} // namespace bingo
