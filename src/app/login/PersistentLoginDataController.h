#pragma once

#include "src/app/login/SavedDataEnum.h"
#include "src/app/login/UserLoginModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/StartupModel.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Keeps the player's session from run to run. A guest's account lives nowhere but in its record: before
/// another account takes the record's place, it is backed up.
class PersistentLoginDataController final : public BaseController {
public:
    void postConstruct() override;

private:
    Json read(std::string_view key);
    bool write(const Json& record, std::string_view key = SavedDataEnum::USER_DATA);
    bool makeWayFor(const std::string& userId);

    void replace(const DataEvent<Json>& account);
    void updateToken(const DataEvent<LoginSession>& session);
    void reset();
    void tellBornUser();
    void onWelcomed();
    void promptClearData();
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);

    Inject<platform::Store> store{this, "dataStore"};
    Inject<StartupModel> startup{this};
    Inject<MainUserModel> mainUser{this};
};

} // namespace bingo
