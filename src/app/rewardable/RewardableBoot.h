#pragma once

#include "src/net/API.h"
#include "src/shared/app/Players.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Has the server validate reward links, one at a time. What comes of one is a message. The mediator that
/// this boot adds at each log-in shows it.
class RewardableBoot final : public BaseController {
public:
    void postConstruct() override;

private:
    void processRewardable(const DataEvent<std::string>& link);
    void validateRewardableLink(const DataEvent<std::string>& link);

    Inject<MainUserModel> mainUser{this};
    Inject<Resource> links{this, "rewardableLinkResource"};

    std::optional<std::string> pendingId_;
};

} // namespace bingo
