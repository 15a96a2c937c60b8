#pragma once

#include "src/app/common/modulekit/BaseController.h"
#include "src/shared/app/Patterns.h"
#include "src/shared/event/rest/InputEvents.h"

namespace bingo {

/// Loads the patterns that win, once, and leaves when the start-up is through.
class BingoPatternsCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void onGet();
    void onPatterns(const PatternsResponseEvent& answer);
    void onStartupComplete();

    Inject<IBingoPatternModel> model{this};
};

} // namespace bingo
