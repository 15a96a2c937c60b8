/*
 * Connects the chat panel with the rest of the room. Clicks in the skin become side bar, sound and
 * chat events, and the side bar events come back to open or close the panel. A line from the
 * server shows at once if its sender has a name. Otherwise it waits in chatMessageWaiting_ while
 * the name is looked up, and either the answer or a timer releases it through showWaiting().
 */
#include "platform/text/Utf8.h"
#include "src/app/common/events/SideBarEvent.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/gamescene/sidebar/chat/ChatSkin.h"
#include "src/gamescene/sidebar/chat/ChatViewEvent.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/util/Patience.h"

namespace bingo {

namespace {

class ChatMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        skin->setChatAccessible(!mainUser->isGuestAccount);
        skin->addSystemMessage("Welcome to the " + roomInfo->roomVO->name + " Room!");

        on(*skin, ChatViewEvent::CLICK_SEND_MESSAGE, &ChatMediator::onSend);
        on(*skin, ChatViewEvent::CLICK_HIDE_CHAT, [this] { dispatch(SideBarEvent::CLOSE_CHAT); });
        on(*skin, ChatViewEvent::CLICK_SHOW_CHAT, [this] {
            dispatch(SoundEvent::BUTTON_CLICK_SOUND);
            dispatch(SideBarEvent::OPEN_CHAT);
        });

        on(GameSceneEvent::SHOW_CHAT, [this] {
            skin->show();
            // On a phone the chat is only made available here and opens by its own event;
            // elsewhere it opens straight away.
            if (!screenModel->isPhone()) dispatch(SideBarEvent::OPEN_CHAT);
        });
        on(GameSceneEvent::HIDE_CHAT, [this] {
            skin->hide();
            dispatch(SideBarEvent::CLOSE_CHAT);
        });
        on(SideBarEvent::OPEN_CHAT, [this] {
            if (screenModel->isPhone()) dispatch(SoundEvent::BUTTON_CLICK_SOUND);
            skin->open();
        });
        on(SideBarEvent::CLOSE_CHAT, [this] { skin->close(); });

        on(ChatReceiveEvent::TYPE, &ChatMediator::onReceive);
        on(FBUserInfoResponseEvent::TYPE, &ChatMediator::onName);
        on(WarningChatEvent::TYPE, [this](const WarningChatEvent& warning) {
            logger().debug("Received chat warning : {0}", warning.data ? idOf(*warning.data) : "null");
        });
    }

private:
    /// The player's own line shows when the game server relays it, like any other.
    void onSend(const DataEvent<std::string>& typed) {
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        // A guest can't chat: the typed text is dropped and the Facebook offer opens instead.
        if (mainUser->isGuestAccount) return dispatch(AppEvent::OPEN_FACEBOOK_REWARD);
        dispatch(ChatEvent(typed.data));
        dispatch(SessionMEvent::LOG_ACTION, SessionMActions::CHAT);
    }

    void onReceive(const ChatReceiveEvent& line) {
        const std::string id = line->fromUserId.value_or("");
        const std::string message = platform::oneLine(line->message.value_or(""));
        UserPtr sender = id == mainUser->userID() ? mainUser->userVO : users->getUserById(id);
        // A sender who isn't among the known users still gets a record, so that the line can be
        // shown.
        if (!sender) sender = UserVO::createStranger(id, {});
        const bool isNameless = sender->firstname.get() == UserVO::HUMAN_FIRSTNAME;
        // Waiting makes sense only if the name is still the placeholder, there is a Facebook id to
        // ask for, and the player is no guest. In other cases the line shows at once, with
        // whatever name there is.
        if (isNameless && sender->facebookId && !mainUser->isGuestAccount) {
            // The line is stored before the request goes out, so that an answer finds it however
            // soon it comes. Several lines from one record gather under one key in the order they
            // arrived.
            chatMessageWaiting_[sender].push_back(message);
            dispatch(FbGetEvent::USER_INFOS, sender);
            // The lambda holds its own copy of the sender's pointer, so the record lives until the
            // timer fires. If no name has come by then, the lines show with the placeholder.
            after(OPTIONAL_ANSWER_SECONDS, [=, this] { showWaiting(sender); });
        } else {
            skin->addUserMessage(message, *sender);
        }
        logger().debug("Received chat message by {0} (id={1}) : {2}", sender->firstname.get(), id, message);
    }

    /// The sender's record has got the name just before.
    void onName(const FBUserInfoResponseEvent& answer) {
        const AbsentText facebookId = answer.data["id"].text();
        showWaiting(mainUser->userVO->facebookId == facebookId ? mainUser->userVO
                                                               : users->getUserByFacebookId(*facebookId));
    }

    void showWaiting(const UserPtr& sender) {
        // extract() takes the lines out of the map as it finds them, so whichever comes second,
        // the answer or a timer, finds nothing and no line shows twice.
        const auto held = chatMessageWaiting_.extract(sender);
        if (!held) return;
        for (const std::string& message : held.mapped()) {
            skin->addUserMessage(message, *sender);
            logger().debug("Received a chat user firstname = {0} with 'message' = {1}",
                           sender->firstname.get(), message);
        }
    }

    Inject<ChatSkin> skin{this};
    Inject<UserModel> users{this};
    Inject<MainUserModel> mainUser{this};
    Inject<RoomInfoModel> roomInfo{this};

    /// Lines whose sender's name is still being looked up.
    std::map<UserPtr, std::vector<std::string>> chatMessageWaiting_;
};

} // namespace

PanelBeans chatBeans() { return {make<ChatSkin>(), make<ChatMediator>()}; }

} // namespace bingo
