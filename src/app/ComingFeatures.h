#pragma once

#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Answers at once for features that aren't there yet, so that nothing waits for them. Who builds a feature
/// deletes its rows.
class ComingFeatures final : public BaseController {
public:
    void postConstruct() override;
};

} // namespace bingo
