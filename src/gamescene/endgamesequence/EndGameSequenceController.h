#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Leads the player from the end of a round back to buying cards, also when the round's result can't be had.
/// The screens that show the result will come in between.
class EndGameSequenceController final : public BaseController {
public:
    void postConstruct() override;

private:
    void onRoundOver();
    void onResult();
    void onNoResult(const RestServiceErrorEvent& error);
    void restartIn(double seconds);
    void restart();

    Inject<IMainUserModel> user{this};
    std::shared_ptr<platform::Timer> restart_;
};

} // namespace bingo
