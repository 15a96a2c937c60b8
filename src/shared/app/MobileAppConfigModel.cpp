/*
 * Takes a bare host out of gameServer, without scheme, port or path, unless a host has been
 * stored.
 */
#include "src/shared/app/MobileAppConfigModel.h"

namespace bingo {

std::string MobileAppConfigModel::serverURL() const {
    if (!serverURL_.empty()) return serverURL_;
    const auto scheme = gameServer.find("://");
    const std::string host = gameServer.substr(scheme == std::string::npos ? 0 : scheme + 3);
    return host.substr(0, host.find_first_of(":/"));
}

} // namespace bingo
