#pragma once

#include "platform/files/Folders.h"
#include "src/net/API.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Reads config.json, points the servers' APIs at it, and lets the application enter its first state. What it
/// is given holds instead of what the file says.
class MobileAppLauncher final : public BaseController {
public:
    /// All parts of the game are there.
    static constexpr EventType<Event> INIT{"init"};

    explicit MobileAppLauncher(std::map<std::string, std::string> given = {}) : given_(std::move(given)) {}
    void postConstruct() override;

private:
    void run();
    void configure();

    const std::map<std::string, std::string> given_;
    Inject<OAuth> signer{this};
    Inject<platform::Folders> folders{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<API> bingoApi{this, "bingoApi"}, qentApi{this, "qentApi"}, multiPlayerApi{this, "multiPlayerApi"};
};

} // namespace bingo
