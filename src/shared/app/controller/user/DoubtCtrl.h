#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/framework/BaseController.h"

#include <list>

namespace bingo {

struct RestServiceErrorEvent;

/// Finds out what the player has when an answer got lost. A request that failed may have been carried out all
/// the same, so all that it may have changed is asked for anew, wherever the player is, and again until the
/// answers are there.
class DoubtCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void onNoAnswer(const RestServiceErrorEvent& error);
    void askSoon(const OutputRestEvent& question, double seconds);

    Inject<MainUserModel> mainUser{this};

    /// Each is asked once, however many requests have left it open.
    std::list<OutputRestEvent> questions_;
};

} // namespace bingo
