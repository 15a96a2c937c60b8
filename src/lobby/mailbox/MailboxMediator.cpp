/*
 * Connects the mailbox's popup with the rest of the game. Taps on the rows come in as events of
 * the skin and go out as requests; the answers change the models, and showList() draws the list
 * from them again. A claimed gift takes a longer way: its id is noted, the request is sent, the
 * answer makes its row show the reward, and the row then asks for the deletion.
 */
#include "src/lobby/mailbox/MailboxMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/lobby/mailbox/MailboxSkin.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

#include <set>

namespace bingo {

namespace {

class MailboxMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        using Gift = DataEvent<GiftPtr>;
        skin->rewardTextureAtlas = getTextureAtlas(AssetEnum::REWARDS_ATLAS);
        present(*skin, AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS);

        on(*skin, GiftItemEvent::CLOSE, &MailboxMediator::clickAndClose);
        on(*skin, GiftItemEvent::CLAIM_GIFT, [this](const Gift& gift) { claim(MessageEvent::CLAIM, gift); });
        on(*skin, GiftItemEvent::GIVE_GIFT_BACK,
           [this](const Gift& gift) { claim(MessageEvent::GIVE_BACK, gift); });
        // Comes from the row when its reveal is over. The deletion is sent first, so that the list
        // is read after it.
        on(*skin, GiftItemEvent::DELETE_MESSAGE, [this](const Gift& gift) {
            dispatch(MessageEvent::DELETE, gift.data->id);
            showList();
        });
        on(*skin, ChartBoostItemEvent::CLICKED, [this](const DataEvent<ChartBoostPtr>& ad) {
            dispatch(ChartBoostEvent::OPEN_AD, ad.data);
            showList();
        });
        on(*skin, MailBoxViewEvent::ASK_PERMISSIONS, [this] {
            // A guest is sent to the log-out event, since there are no friends to ask for. For
            // others, MailboxController hears FRIENDS_INFOS and requests the mailbox again when
            // the friends have come.
            dispatch(mainUser->userVO->isGuest ? AppEvent::LOG_OUT_FB : FbGetEvent::FRIENDS_INFOS);
        });
        on(*skin, MailBoxViewEvent::INVITE_MORE_FRIENDS, [this] {
            dispatch(
                FBFriendInviteEvent(FBInviteVO{.title = FBInviteStaticInfos::TITLE,
                                               .message = FBInviteStaticInfos::MULTI_INVITE_MESSAGE,
                                               .filters = {std::string(FBInviteVO::APP_NON_USER_FILTER)}}));
        });

        on(MailboxEvent::MAILBOX_UPDATED, &MailboxMediator::showList);
        on(UserIncomingMessagesResponseEvent::TYPE, &MailboxMediator::showList,
           Hears::LATE); // when the model has them
        on(MailboxEvent::OPEN, [this] {
            // The rows are filled in before the popup opens, so it doesn't appear with an old
            // list.
            showList();
            open();
        });
        on(UserIncomingMessageClaimsResponseEvent::TYPE,
           [this](const UserIncomingMessageClaimsResponseEvent& claim) {
               // The gift is looked up because the answer carries only its id. One that is no
               // longer in the model is passed over.
               if (const GiftPtr gift = gifts->getMessageById(claim->id)) skin->showReward(gift);
           });
        on(RestServiceErrorEvent::NO_ANSWER, [this](const RestServiceErrorEvent& error) {
            // Rebuilds the request for each noted id and compares it with the one that failed.
            // Only matching ids are forgotten, so those gifts can be tapped again while other
            // claims stay barred.
            std::erase_if(claiming_, [&](const std::string& id) {
                return RestErrorFor(UserIncomingMessageClaimsEvent(mainUser->userID(), id))(error);
            });
        });
    }

private:
    void showList() { skin->setMessageList(mailbox->mailboxItems()); }
    void claim(const DataType<std::string>& request, const DataEvent<GiftPtr>& gift) {
        // Claiming and giving back share one set, so whichever is tapped first bars the other. A
        // repeated tap makes no click and sends nothing. After a success the id stays, which
        // covers taps during the reveal.
        if (!claiming_.insert(gift.data->id).second) return;
        click();
        dispatch(request, gift.data->id);
    }
    void onClosed() override { dispatch(LobbyNavigationEvent::CLOSE_MAILBOX); }

    Inject<MailboxSkin> skin{this};
    Inject<MailboxModel> mailbox{this};
    Inject<PostalMessageModel> gifts{this};
    Inject<MainUserModel> mainUser{this};

    /// A gift is asked for once, unless that fails.
    std::set<std::string> claiming_;
};

} // namespace

// MailboxController sends the init event and waits for the ready one before it opens the mailbox.
// It also hears the cleared event, upon which it deletes claimed gifts itself.
const Plugin mailboxPlugin = {.init = MailboxPluginEvent::INIT_MAILBOX,
                              .ready = MailboxPluginEvent::MAILBOX_INITIALIZED,
                              .clear = MailboxPluginEvent::CLEAR_MAILBOX,
                              .cleared = MailboxPluginEvent::MAILBOX_CLEARED,
                              .assets = {AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS,
                                         AssetEnum::REWARDS_ATLAS, AssetEnum::FONT_GOTHAM},
                              .beans = beansOf<MailboxSkin, MailboxMediator>,
                              .isFresh = true};

} // namespace bingo
