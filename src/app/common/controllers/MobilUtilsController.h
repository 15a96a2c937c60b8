#pragma once

#include "src/boilerplate/ExtensionProxy.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// The game's own extension for small things that only the device can do.
class MobileUtils {
public:
    static constexpr const char* ID = "varno.mobile.utils.MobileUtils";
    static bool isSupported(const platform::Device& device);

    /// Throws std::runtime_error if the device hasn't got it.
    explicit MobileUtils(const platform::Device& device) : proxy_(make<ExtensionProxy>(device, ID)) {}
    bool openFBpage(const std::string& pageId) const;

private:
    std::shared_ptr<ExtensionProxy> proxy_;
};

/// Has an Android device bring up the game's fan page.
class MobilUtilsController final : public BaseController {
public:
    void postConstruct() override;

private:
    void openFanPage();

    Inject<platform::Device> device{this};
    Inject<MobileAppConfigModel> config{this};
    std::optional<MobileUtils> utils_;
};

} // namespace bingo
