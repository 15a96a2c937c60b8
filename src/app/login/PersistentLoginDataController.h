#pragma once

#include "src/app/login/SavedDataEnum.h"
#include "src/app/login/UserLoginModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/StartupModel.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Keeps the player's session from run to run. A guest's account lives nowhere but in its record: that is
/// backed up before it leaves its place, and deleted only for a guest who wants to begin anew.
class PersistentLoginDataController final : public BaseController {
public:
    void postConstruct() override;

private:
    Json read(std::string_view key);
    bool write(const Json& record, std::string_view key);
    void save(const Json& record);
    void removeSaved();
    bool makeWayFor(const std::string& userId);

    void replace(const DataEvent<Json>& account);
    void updateToken(const DataEvent<LoginSession>& session);
    void reset();
    void forgetGuest();
    void tellBornUser();
    void onWelcomed();
    void promptClearData();
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);

    Inject<platform::Store> store{this, "dataStore"};
    Inject<StartupModel> startup{this};
    Inject<MainUserModel> mainUser{this};

    /// The session's record while the disk refuses it. It counts as saved, and is written again each minute.
    Json unsaved_;
};

} // namespace bingo
