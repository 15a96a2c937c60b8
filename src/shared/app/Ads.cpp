#include "src/shared/app/Ads.h"

#include "src/shared/util/Find.h"
#include "src/shared/util/TextUtils.h"

namespace bingo {

AdVO::AdVO(std::string id, std::string name, std::optional<AdPositionEnum> position, std::string_view action,
           std::string url)
    : id(std::move(id)),
      name(std::move(name)),
      position(position),
      action(TextUtils::small(action)),
      address(action),
      mediaUrl(std::move(url)),
      hash(mediaUrl.substr(mediaUrl.rfind('/') + 1)) {}

AdPtr AdsModel::getAdById(std::string_view id) const { return findBy(ads_, &AdVO::id, id); }

std::vector<AdPtr> AdsModel::getAdByPosition(AdPositionEnum position) const {
    std::vector<AdPtr> fitting;
    std::copy_if(ads_.begin(), ads_.end(), std::back_inserter(fitting),
                 [&](const AdPtr& ad) { return ad->position == position; });
    return fitting;
}

std::vector<AdPtr> AdsModel::getAdByAction(std::string_view action) const {
    std::vector<AdPtr> fitting;
    std::copy_if(ads_.begin(), ads_.end(), std::back_inserter(fitting),
                 [&](const AdPtr& ad) { return !ad->action.empty() && ad->action == action; });
    return fitting;
}

} // namespace bingo
