#pragma once

#include "platform/core/Bean.h"
#include "src/shared/framework/Enum.h"

#include <memory>
#include <string>
#include <vector>

namespace bingo {

/// Where an in-house ad is shown: a popup or a button of the lobby, or after a round.
enum class AdPositionEnum {
    EL_AD,
    EL_AD_NEW_ROOM,
    EL_FEATURED_ROOM,
    EL_SALE,
    EL_STORE,
    EL_FAN_PAGE,
    EL_TAPJOY,
    EL_SESSION_M,
    BL_LOBBY_OFFER,
    BL_SALE,
    BL_STORE,
    BL_FEATURED_ROOM,
    BL_TAPJOY,
    POPUP,
    OFFER,
    END_OF_ROUND,
    TIMED_END_OF_ROUND
};
constexpr std::array<std::string_view, 17> enumIds(AdPositionEnum) {
    return {"Popup_EnterLobby_Ad",
            "Popup_EnterLobby_Ad_NewRoom",
            "Popup_EnterLobby_FeaturedRoom",
            "Popup_EnterLobby_Sale",
            "Popup_EnterLobby_Store",
            "Popup_EnterLobby_FanPage",
            "Popup_EnterLobby_TapJoy",
            "Popup_EnterLobby_SessionM",
            "Button_Lobby_Offer",
            "Button_Lobby_Sale",
            "Button_Lobby_Store",
            "Button_Lobby_FeaturedRoom",
            "Button_Lobby_TapJoy",
            "Popup",
            "Offer",
            "end_of_round",
            "timed_end_of_round"};
}

/// A picture with something to do when it is tapped.
class AdVO {
public:
    AdVO(std::string id, std::string name, std::optional<AdPositionEnum> position, std::string_view action,
         std::string mediaUrl);

    const std::string id, name;
    const std::optional<AdPositionEnum> position;
    const std::string action;  // in small letters
    const std::string address; // the action as it was written, for those that lead to a page
    const std::string mediaUrl;
    const std::string hash; // the file's name in its address
};
using AdPtr = std::shared_ptr<const AdVO>;

class AdsModel : public platform::Bean {
public:
    virtual void addAd(AdPtr ad) { ads_.push_back(std::move(ad)); }
    AdPtr getAdById(std::string_view id) const;
    std::vector<AdPtr> getAdByPosition(AdPositionEnum position) const;
    std::vector<AdPtr> getAdByAction(std::string_view action) const;

private:
    std::vector<AdPtr> ads_;
};

} // namespace bingo
