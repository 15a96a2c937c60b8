#pragma once

#include "src/app/chartboost/ChartBoostModel.h"
#include "src/lobby/mailbox/BingoMessages.h"
#include "src/shared/app/Messages.h"
#include "src/shared/app/Settings.h"

namespace bingo {

/// Gathers gifts, cross-promotion and the game's own mails, and opens the mailbox with them. What doesn't
/// answer is left as it was.
class MailboxController final : public BaseController {
public:
    void postConstruct() override;

private:
    void refresh();
    void onGifts();
    void requestOpen();
    void open();
    /// A gift's row deletes it when it has shown what it held. Without that row, it is done here.
    void deleteClaimed();

    Inject<MainUserModel> mainUser{this};
    Inject<SettingsModel> settings{this};
    Inject<MailboxModel> mailbox{this};
    Inject<PostalMessageModel> gifts{this};
    Inject<ChartBoostModel> crossPromotion{this};
    Inject<BingoMessageModel> mails{this};

    bool isOpen_ = false;
};

} // namespace bingo
