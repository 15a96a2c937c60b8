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
    void preDestroy() override;

private:
    void refresh();
    void onGifts();
    void requestOpen();
    void open();
    void deleteClaimed();

    Inject<MainUserModel> mainUser{this};
    Inject<SettingsModel> settings{this};
    Inject<MailboxModel> mailbox{this};
    Inject<PostalMessageModel> gifts{this};
    Inject<ChartBoostModel> crossPromotion{this};
    Inject<BingoMessageModel> mails{this};

    /// A gift's row deletes it when it has shown what it held. Without that row, it is done here.
    std::vector<std::string> claimed_;
    bool isOpen_ = false;
};

} // namespace bingo
