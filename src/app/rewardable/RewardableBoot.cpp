#include "src/app/rewardable/RewardableBoot.h"

#include "platform/core/Beans.h"
#include "src/app/rewardable/RewardableEvent.h"
#include "src/app/rewardable/RewardableMediator.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

void RewardableBoot::postConstruct() {
    on(RewardableEvent::PROCESS_REWARDABLE, &RewardableBoot::processRewardable);
    on(RewardableEvent::VALIDATE_REWARDABLE, &RewardableBoot::validateRewardableLink);
    const auto mediator = make<RewardableMediator>();
    on(StartupEvent::COMPLETE, [this, mediator] { beans().add(mediator); });
    on(RestartApplicationEvent::TYPE, [this, mediator] { beans().remove(*mediator); });
}

void RewardableBoot::processRewardable(const DataEvent<std::string>& link) {
    if (pendingId_)
        return logger().debug("RewardableBoot.processRewardable : a second reward with id {0} has been "
                              "received while a first one with id {1} is already being processed.",
                              link.data, *pendingId_);
    logger().debug("RewardableBoot.processRewardable() : start processing rewardable link");
    pendingId_ = link.data;
    dispatch(RewardableEvent::VALIDATE_REWARDABLE, link.data);
}

void RewardableBoot::validateRewardableLink(const DataEvent<std::string>& link) {
    const auto validated = [this, id = link.data] {
        logger().debug("Rewardable link with id {0} validated!", id);
        pendingId_.reset();
        dispatch(MessageEvent::GET);
    };
    const auto refused = [this, id = link.data] {
        logger().warn("Rewardable link with id {0} not validated!", id);
        pendingId_.reset();
    };
    links->post({{"userId", mainUser->userID()}, {"linkId", link.data}})->then(this, validated, refused);
}

} // namespace bingo
