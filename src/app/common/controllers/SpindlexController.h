#pragma once

#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Builds the prize wheel and clears it when navigation asks.
class SpindlexController final : public BaseController {
public:
    void postConstruct() override;

private:
    void init();
    void fail();
    void dropModule();

    /// The answer about maintenance counts only while it lasts.
    std::shared_ptr<Owner> entry_;
    std::shared_ptr<Bean> module_;
};

} // namespace bingo
