#pragma once

#include "src/app/common/models/ScreenModel.h"
#include "src/shared/app/Ads.h"
#include "src/shared/util/TextUtils.h"

namespace bingo {

/// Keeps the ads whose name says that they are made for this screen. Those of the featured room fit any.
class MobileAdsModel final : public AdsModel {
public:
    void addAd(AdPtr ad) override {
        const bool isFeatured = ad->position == AdPositionEnum::BL_FEATURED_ROOM
                                || ad->position == AdPositionEnum::EL_FEATURED_ROOM;
        const std::string resolution = TextUtils::small(screenModel->screenResolutionType);
        if (isFeatured || TextUtils::small(ad->name).find(resolution) != std::string::npos)
            AdsModel::addAd(std::move(ad));
    }

private:
    platform::Inject<ScreenModel> screenModel{this};
};

} // namespace bingo
