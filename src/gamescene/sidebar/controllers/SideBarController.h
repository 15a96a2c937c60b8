#pragma once

#include "src/app/common/models/NavigationModel.h"
#include "src/app/common/models/ScreenModel.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// The rules between the side panels: on a tablet one tab is open at a time, and on a phone the header gives
/// way to the chat.
class SideBarController final : public BaseController {
public:
    void postConstruct() override;

private:
    void onOpenLeaderboard();
    void onOpenDrawboard();
    void onOpenChat();
    void onCloseChat();

    Inject<ScreenModel> screen{this};
    Inject<NavigationModel> navigation{this};
};

} // namespace bingo
