#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/service/rest/RestService.h"
#include "src/shared/util/Patience.h"

namespace bingo {

/// Finds out what the game doesn't know because an answer got lost: each route says what that is. It asks
/// wherever the player is, with pauses that grow, until the answer is there or the player has left.
///
/// While nobody knows what came of a purchase, nothing more is sold. The next one first needs the balances,
/// and isn't sent if they have changed: then the one before was paid.
class DoubtCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    /// It is asked once, however many requests have left it open.
    struct OpenQuestion final : Owner {
        explicit OpenQuestion(const OutputRestEvent& request) : request(request) {}
        const OutputRestEvent request;
        double since = 0; // what was asked earlier doesn't answer it
        /// If a purchase raised it: the balances that the player saw then, and when it begins to bar the
        /// next.
        std::optional<InventoryVO> shown;
        double barsFrom = 0;
        bool isInDoubt = false; // that purchase had no answer
        GrowingPause pause;
        std::shared_ptr<platform::Timer> next;
    };
    using Questions = std::list<std::shared_ptr<OpenQuestion>>;

    void onAnswered(const RestAnsweredEvent& answered);
    void onNoAnswer(const RestServiceErrorEvent& error);
    OpenQuestion& questionOf(const OutputRestEvent& request);
    void ask(OpenQuestion& question, double delay);

    bool holdBack(const OutputRestEvent& sale);
    Questions whatBars(const OutputRestEvent& sale) const;
    void refuse(const OutputRestEvent& sale);

    Inject<MainUserModel> mainUser{this};
    Inject<RestService> service{this};
    Questions questions_;
};

} // namespace bingo
