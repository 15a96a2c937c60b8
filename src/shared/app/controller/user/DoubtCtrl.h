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
/// and isn't sent if they tell that the player has paid already.
class DoubtCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    /// It is asked once, however many requests have left it open.
    struct OpenQuestion final : Owner {
        explicit OpenQuestion(const OutputRestEvent& request) : request(request) {}
        const OutputRestEvent request;
        double since = platform::Loop::current().now(); // what was asked earlier doesn't answer it
        /// What the player had when it began to bar sales; nothing if it doesn't.
        std::optional<InventoryVO> before;
        GrowingPause pause;
        std::shared_ptr<platform::Timer> next;
    };
    using Questions = std::list<std::shared_ptr<OpenQuestion>>;

    void onNoAnswer(const RestServiceErrorEvent& error);
    void ask(OpenQuestion& question, double delay);

    bool holdBack(const OutputRestEvent& sale);
    Questions openBefore(const OutputRestEvent& sale) const;
    void refuse(const OutputRestEvent& sale);

    Inject<MainUserModel> mainUser{this};
    Inject<RestService> service{this};
    Questions questions_;
};

} // namespace bingo
