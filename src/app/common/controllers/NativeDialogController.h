#pragma once

#include "platform/device/Device.h"
#include "platform/files/Folders.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/framework/BaseController.h"

#include <deque>

namespace bingo {

/// Shows alerts one at a time, in the order in which they were asked for: the device's own where it has such,
/// or else drawn ones. The next one comes when everybody has heard the answer to the last.
class NativeDialogController final : public BaseController {
public:
    void postConstruct() override;
    /// Whether the player has still something to answer.
    bool isOpen() const { return !queue_.empty(); }

private:
    void queueAlert(const DataEvent<Alert>& request);
    void displayAlert();
    void processDialogResponse(int button);

    Inject<NativeApplication> application{this};
    Inject<platform::Folders> folders{this};
    Inject<platform::Device> device{this};

    std::deque<Alert> queue_;
    bool isShown_ = false;
    std::shared_ptr<platform::DeviceService> native_;
    std::shared_ptr<platform::DisplayObject> drawn_;
};

} // namespace bingo
