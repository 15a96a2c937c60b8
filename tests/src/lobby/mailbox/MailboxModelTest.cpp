#include "src/lobby/mailbox/MailboxModel.h"
#include "src/shared/app/Messages.h"

#include <gtest/gtest.h>

using namespace bingo;

TEST(MailboxModel, CountsWhatItsListsHold) {
    PostalMessageModel gifts;
    platform::ObservableList<std::shared_ptr<BingoMessageVO>> mails;
    MailboxModel mailbox;
    mails.add(nullptr);
    for (int twice = 0; twice < 2; ++twice) mailbox.registerItemList(mails);
    mailbox.registerItemList(gifts.messageList);
    EXPECT_EQ(mailbox.numMailboxItems, 1);
    EXPECT_FALSE(mailbox.hasFriendMessages());

    gifts.addMessage(std::make_shared<PostalMessageItemVO>());
    EXPECT_EQ(mailbox.numMailboxItems, 2);
    EXPECT_TRUE(mailbox.hasFriendMessages());
    mailbox.sortingFunction = [](const auto& a, const auto& b) { return a.index() < b.index(); };
    EXPECT_EQ(mailbox.mailboxItems().front(), MailboxModel::Item(gifts.messageList[0]));

    mailbox.unregisterItemList(mails);
    mails.add(nullptr);
    EXPECT_EQ(mailbox.numMailboxItems, 1);
    mailbox.unregisterAllList();
    EXPECT_EQ(mailbox.numMailboxItems, 0);
}
