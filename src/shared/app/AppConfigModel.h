#pragma once

#include "platform/core/Bean.h"

namespace bingo {

/// Where the game's servers are.
class AppConfigModel final : public platform::Bean {
public:
    std::string baseURL = "/"; // of the pictures that players without one get
    std::string serverURL;     // of the game server
    int serverPort = 9339;
};
using IAppConfigModel = AppConfigModel;

} // namespace bingo
