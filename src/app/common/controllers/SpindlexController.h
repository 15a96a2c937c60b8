#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Builds the prize wheel and clears it when navigation asks. The wheel never shows without its values, so
/// the servers are asked for those before anything is loaded.
class SpindlexController final : public BaseController {
public:
    void postConstruct() override;

private:
    void init();
    void spin();
    void fail();
    void dropModule();

    Inject<IRoomModel> rooms{this};
    Inject<IMainUserModel> mainUser{this};
    /// What is asked and waited for on the way in ends with it.
    std::shared_ptr<Owner> entry_;
    std::shared_ptr<Bean> module_;
};

} // namespace bingo
