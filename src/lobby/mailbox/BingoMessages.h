#pragma once

#include "src/lobby/mailbox/MailboxModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// A mail that the game writes itself. Its id tells which.
struct BingoMessageVO {
    /// The first asks to connect with the social network, the second to invite more friends.
    static constexpr std::string_view FB_MAIL = "fbmail", VINSA_MAIL = "vinsamail";
    std::string_view id;
};

struct BingoMessageEvent {
    static constexpr EventType<Event> UPDATE_MESSAGES{"BingoMessageEvent.GET_MESSAGE"},
        MESSAGES_UPDATED{"BingoMessageEvent.MESSAGES_UPDATED"};
};

/// The game's own mails, each at most once, in the order in which they came.
class BingoMessageModel final : public Bean {
public:
    void addMessage(std::string_view id);
    void removeMessage(std::string_view id);

    platform::ObservableList<std::shared_ptr<BingoMessageVO>> messageList;
};

/// Decides at each refresh which of them the player gets.
class BingoMessageController final : public BaseController {
public:
    void postConstruct() override;

private:
    void update();

    Inject<MainUserModel> mainUser{this};
    Inject<BingoMessageModel> mails{this};
    Inject<MailboxModel> mailbox{this};

    /// Whose mails they are. Each log-in makes a new record.
    UserPtr reader_;
};

} // namespace bingo
