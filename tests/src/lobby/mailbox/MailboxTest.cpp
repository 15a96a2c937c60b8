#include "platform/controls/ScrollContainer.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/lobby/mailbox/MailboxModel.h"
#include "src/shared/app/Messages.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "tests/src/lobby/Mailing.h"

using namespace bingo;

namespace {

struct Mailbox : Mailing {
    /// The names of the rows, after the mailbox was asked for.
    std::vector<std::string> openedRows() {
        say(MailboxEvent::REQUEST_SHOW_MAILBOX);
        return rows();
    }
    std::vector<std::string> rows() {
        std::vector<std::string> names;
        for (const auto& row : the<platform::ScrollContainer>("mails").items().children())
            names.emplace_back(row->name());
        EXPECT_EQ(model<MailboxModel>().numMailboxItems.get(), static_cast<int>(names.size()));
        return names;
    }
};

TEST_F(Mailbox, TheGamesOwnMailsFollowFriendsAndGifts) {
    mail->enter();
    hear(AppEvent::LOG_OUT_FB, FBFriendInviteEvent::TYPE, FbGetEvent::FRIENDS_INFOS);
    EXPECT_THAT(openedRows(), ElementsAre("fbmail"));
    tap("mail_btn");
    mail->addFriends(1);
    EXPECT_THAT(openedRows(), ElementsAre("vinsamail"));
    tap("mail_btn");
    mail->user.setFbPermissions({});
    EXPECT_THAT(openedRows(), ElementsAre("vinsamail", "fbmail"));
    tap("fbmail/mail_btn");
    EXPECT_THAT(since(), ElementsAre(AppEvent::LOG_OUT_FB.text(), FBFriendInviteEvent::TYPE.text(),
                                     FbGetEvent::FRIENDS_INFOS.text()));

    tap("closeBtn");
    mail->addFriends(1);
    mail->addGift("Ada");
    say(FbGetEvent::FRIENDS_INFOS_COMPLETE);
    EXPECT_THAT(rows(), ElementsAre("gift"));
    tap("closeBtn");
    say(FbGetEvent::FRIENDS_INFOS_COMPLETE);
    EXPECT_FALSE(sees("mails")) << "nobody asked this time";
    say(FbGetEvent::FRIENDS_INFOS);
    wait(5);
    say(FbGetEvent::FRIENDS_INFOS_COMPLETE);
    EXPECT_FALSE(sees("mails")) << "the player does something else by now";
}

TEST_F(Mailbox, AGiftIsClaimedOnceShownAndDeleted) {
    mail->addFriends(1);
    mail->addGift("Ada", false);
    mail->addGift("Ada", false);
    mail->addGift("Leo");
    mail->enter();
    hear(UserGetOutgoingMessagesForFriendEvent::TYPE);
    EXPECT_EQ(openedRows().size(), 3u);
    EXPECT_EQ(since().size(), 3u);

    hear(MessageEvent::CLAIM, MessageEvent::GIVE_BACK, MessageEvent::DELETE);
    mail->isDown = true;
    tap("mail_btn#1");
    mail->isDown = false;
    tap("mail_btn#1", 2);
    wait(1.4);
    EXPECT_TRUE(sees("gift/150"));
    EXPECT_THAT(since(), ElementsAre("message/claim", "message/claim"));
    wait(0.6);
    EXPECT_EQ(rows().size(), 2u);
    tap("mail_btn#2");
    EXPECT_THAT(since(), ElementsAre("message/delete", "mailbox/gift/giveBack"));

    tap("mail_btn#1");
    tap("closeBtn");
    EXPECT_EQ(model<MailboxModel>().numMailboxItems.get(), 1) << "also if its reveal was cut";
    mail->leave();
    mail->addGift("Ada");
    say(MessageEvent::GET);
    say(MessageEvent::CLAIM, mail->inbox.back().id);
    mail->enter();
    EXPECT_EQ(model<MailboxModel>().numMailboxItems.get(), 1) << "also if there was no lobby";
}

TEST_F(Mailbox, AGiftCanBeReturnedWhenADayHasPassed) {
    mail->addFriends(1);
    mail->addGift("Ada", false);
    mail->enter();
    EXPECT_THAT(openedRows(), ElementsAre("gift"));
    hear(MessageEvent::GIVE_BACK);
    model<UserModel>().getUserById("Ada")->gifting.canBeGifted = true;
    tap("mail_btn");
    EXPECT_THAT(since(), ElementsAre("mailbox/gift/giveBack"));
}

TEST_F(Mailbox, OpensWithWhatItHasIfTheServerFails) {
    mail->enter();
    mail->isDown = true;
    EXPECT_THAT(openedRows(), ElementsAre("fbmail"));
    EXPECT_TRUE(reaches("mail_btn"));
}

} // namespace
