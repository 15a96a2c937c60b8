#pragma once

#include "platform/device/Device.h"
#include "platform/files/Folders.h"
#include "practice/phone/Screen.h"

#include <deque>
#include <set>

namespace practice {
class BackEnds;
}

namespace practice::phone {

using platform::Json;
class Service;

/// What the local servers are for the back ends, this is for the device: a phone that says it is Android, and
/// plays the other side of the game's extensions. Each file in services/ adds one.
class Phone final : public platform::Owner {
public:
    /// What it keeps over a restart lies in the folder.
    Phone(platform::Stage& stage, platform::Observable<bool>& isGameActive, BackEnds& servers,
          std::string folder);

    /// Makes the game's device this phone.
    void equip(platform::Device& device);
    /// Shows one of the local servers' pages in the browser.
    bool openPage(const std::string& id) const;

    /// What tests and scripts order, as JSON. Throws std::runtime_error for what it doesn't know.
    ///   "fault": {"call": "requestPurchase", "times": 2, …}; the next calls of that function, with
    ///       "delay": 5 are served late, with "throws": true fail at once, with "silent": true get no answer,
    ///       and with "notice": "CODE", "text": "…" get that one; with "done": true they are served all the
    ///       same
    ///   "mended": true; the faults that still wait are forgotten
    ///   "billing": {…}; a service's own orders, under its name
    /// and before the game starts:
    ///   "without": ["billing"]; it lacks those services
    ///   "absent": true; there is no phone, only the desktop
    void order(const std::string& orders);

    Screen screen;
    platform::Observable<bool>& isGameActive;
    BackEnds& servers;
    const platform::WritableFolder folder;

private:
    Json serve(const std::shared_ptr<Service>& service, const std::string& function,
               const Json::List& arguments);

    std::weak_ptr<platform::Owner> device_;
    std::map<std::string, std::shared_ptr<Service>> services_;
    std::deque<Json> faults_;
    std::set<std::string> without_;
    bool isAbsent_ = false;
};

} // namespace practice::phone
