#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

struct MailboxPluginEvent {
    static constexpr EventType<Event> INIT_MAILBOX{"MailboxPluginEvent.INIT_MAILBOX"},
        MAILBOX_INITIALIZED{"MailboxPluginEvent.MAILBOX_INITIALIZED"},
        CLEAR_MAILBOX{"MailboxPluginEvent.CLEAR_MAILBOX"},
        MAILBOX_CLEARED{"MailboxPluginEvent.MAILBOX_CLEARED"};
};

/// A request to show the mailbox refreshes it first, then opens it.
struct MailboxEvent {
    static constexpr EventType<Event> REQUEST_SHOW_MAILBOX{"MailboxEvent.REQUEST_SHOW_MAILBOX"},
        UPDATE_MAILBOX{"MailboxEvent.UPDATE_MAILBOX"}, MAILBOX_UPDATED{"MailboxEvent.MAILBOX_UPDATED"},
        OPEN{"MailboxEvent.OPEN"};
};

} // namespace bingo
