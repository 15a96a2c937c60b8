#pragma once

#include "platform/device/Device.h"
#include "src/net/API.h"

namespace bingo::tolvane_internal {

/// The way to the social network's scripts on the web page around a canvas. What the page answers later ends
/// a call: an answer with an "error_code" fails it, with that code as its status.
class FacebookJSBridge final : public platform::Bean {
public:
    /// The page's functions: "passOnErrors", "evaluate", "elementId", "addCallback", and "call" with a
    /// script's function and its arguments. A callback comes as a notice, with its name as the code.
    static constexpr const char* PAGE = "page";

    explicit FacebookJSBridge(std::shared_ptr<platform::DeviceService> page);

    /// These two throw what the page throws.
    void init();
    std::shared_ptr<Call> api(std::string path, const std::vector<std::string>& fields = {});
    std::shared_ptr<Call> openPaymentUI(const std::string& productURL);

private:
    std::shared_ptr<Call> ask(const std::string& function, const platform::Json& what, std::string callback);
    void onCallback(const platform::DeviceNotice& notice);

    const std::shared_ptr<platform::DeviceService> page_;
    std::map<std::string, std::shared_ptr<Call>> waiting_;
};

} // namespace bingo::tolvane_internal
