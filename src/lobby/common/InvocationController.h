#pragma once

#include "src/shared/app/NativeApplication.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Finds reward links among the app links that the player opens. It listens while the lobby is up.
class InvocationController final : public BaseController {
public:
    void postConstruct() override;

private:
    void process(std::string link);

    Inject<NativeApplication> nativeApplication{this};
};

} // namespace bingo
