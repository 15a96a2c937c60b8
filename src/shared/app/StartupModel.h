#pragma once

#include "platform/core/Bean.h"
#include "platform/data/Json.h"

namespace bingo {

/// What the log-in finds on the device.
class StartupModel final : public platform::Bean {
public:
    /// The saved session, and the guest's that had to make way for another.
    platform::Json userPersistentData, backupGuestData;
    /// The player asked to forget all; the social network's session goes too.
    bool clearDatas = false;
};

} // namespace bingo
