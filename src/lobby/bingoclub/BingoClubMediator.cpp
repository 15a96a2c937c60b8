/*
 * Links the friend bar to the rest of the lobby: taps become requests, and answers become calls on
 * the skin. A gift takes two separate steps, since the tap only sends it and the tile shows the
 * prize once the response names the friend. The skin gets its data in updateSkin, which also
 * builds it, and the same path runs again when the network's friends arrive.
 */
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/lobby/bingoclub/BingoClubSkin.h"
#include "src/lobby/bingoclub/BingoClubViewEvent.h"
#include "src/lobby/bingoclub/FriendBarEvent.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/shared/app/Messages.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"

namespace bingo {

namespace {

// Used both to send a gift and to recognise its answer in onGiftSent, so the two can't drift
// apart.
constexpr MessageTypeEnum GIFT = MessageTypeEnum::FRIEND_BAR_GIFT;

/// Drives the friend bar and its daily gifts. The gift controller has heard each answer before, and has
/// written it into the friend's record.
class BingoClubMediator final : public LobbyMediator {
public:
    void postConstruct() override {
        using Self = BingoClubMediator;
        on(UserSendOutgoingMessageResponseEvent::TYPE, &Self::onGiftSent);
        on(UserGetOutgoingMessagesForFriendResponseEvent::TYPE,
           [this](const UserGetOutgoingMessagesForFriendResponseEvent& answer) {
               // Only the tile of this friend is refreshed; an id without a tile is passed over.
               skin->updateCurrentPageGiftingState(answer->to_user_id);
           });
        restOnRoomChoice(*skin);
        on(FriendBarEvent::SHOW, [this] {
            dispatch(CheckMaintenanceEvent());
            skin->show();
        });
        on(FriendBarEvent::HIDE, [this] { skin->hide(); });
        on(FbGetEvent::FRIENDS_INFOS_COMPLETE, &Self::rebuild);

        on(*skin, BingoClubViewEvent::CLICK_CLOSE, [this] {
            click();
            // Closing goes through the shared event, not straight to the skin, so that other
            // listeners can hear of it too. The HIDE handler above then slides the bar away.
            dispatch(FriendBarEvent::HIDE);
        });
        on(*skin, BingoClubViewEvent::CLICK_ADD_FRIEND, &Self::invite);
        on(*skin, BingoClubViewEvent::CHECK_IF_GIFTING_AVAILABLE, [this](const DataEvent<UserPtr>& user) {
            dispatch(UserGetOutgoingMessagesForFriendEvent(mainUser->userID(), user.data->id));
        });
        on(*skin, BingoClubViewEvent::COLLECT_GIFT, &Self::sendGift);
        on(*skin, BingoClubViewEvent::INCLUDE_FRIENDS_SELECTED,
           [this] { dispatch(FbGetEvent::FRIENDS_INFOS); });
        // This comes last because the skin asks for unknown gift states while it builds its row,
        // and the handlers above must be there to pass them on.
        updateSkin();
    }

private:
    // The fields must be filled before build, since the skin lays itself out from them.
    // canGetFbFriends decides between the list and the connect button.
    void updateSkin() {
        skin->rewardTextureAtlas = textureManager->getTextureAtlas(AssetEnum::REWARDS_ATLAS);
        skin->canGetFbFriends = mainUser->canGetFbFriends();
        skin->playerData = mainUser->userVO;
        skin->friends = friendModel->friendList();
        build(*skin, AssetEnum::LOBBY_ATLAS, skin->strip());
    }

    // A newly built bar starts out hidden, so one that was open has to be shown again. The
    // touchable state is noted before the build and put back after it, so a bar that was resting
    // goes on resting.
    void rebuild() {
        const bool wasTouchable = skin->view->touchable();
        updateSkin();
        skin->view->setTouchable(wasTouchable);
        if (skin->isOpen()) skin->show();
    }

    // Sends the gift either as a request through the network, with the message type as its data,
    // or directly as a message to the server. The box is not opened here: that waits for
    // onGiftSent.
    void sendGift(const DataEvent<UserPtr>& tapped) {
        const UserVO& user = *tapped.data;
        click();
        if (user.gifting.canBeGifted) // the gift controller posts it when the network's window has closed
            dispatch(FBFriendInviteEvent(FBInviteVO{.title = FBInviteStaticInfos::TITLE,
                                                    .message = FBInviteStaticInfos::SINGLE_INVITE_MESSAGE,
                                                    .to = user.facebookId.value_or(""),
                                                    .data = std::string(idOf(GIFT))}));
        else
            dispatch(
                UserSendOutgoingMessageEvent(mainUser->userID(), user.id, GIFT, MessageStatus::NOT_SHOWN));
    }

    void onGiftSent(const UserSendOutgoingMessageResponseEvent& answer) {
        // Messages of other types are answered by the same event and must not open a gift box.
        if (answer->type != idOf(GIFT)) return;
        skin->collectGift(answer->to_user_id);
        dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
        dispatch(UserGetDataEvent::POWERUPS, mainUser->userVO);
    }

    // Unlike sendGift, this names no receiver but passes a filter, and it sets no data, so no gift
    // type goes along.
    void invite() {
        click();
        dispatch(FBFriendInviteEvent(FBInviteVO{.title = FBInviteStaticInfos::TITLE,
                                                .message = FBInviteStaticInfos::MULTI_INVITE_MESSAGE,
                                                .filters = {std::string(FBInviteVO::APP_NON_USER_FILTER)}}));
    }

    Inject<BingoClubSkin> skin{this};
    Inject<FriendModel> friendModel{this};
    Inject<MainUserModel> mainUser{this};
};

} // namespace

BeanList bingoClubBeans(const platform::Beans& beans) {
    return beansOf<BingoClubSkin, BingoClubMediator>(beans);
}

} // namespace bingo
