/*
 * Builds one service for each entry that the files in services/ registered, and stands between
 * them and the game. The constructor starts them; equip() then offers them to a device, and from
 * there a call of the game runs through serve() to the service. Orders of scripts change this
 * path: a waiting fault is used up by the next call of its function. Because equip() alone reads
 * isAbsent_ and without_, those two orders must come before it.
 */
#include "practice/phone/Phone.h"

#include "practice/BackEnds.h"
#include "practice/phone/Service.h"

#include <algorithm>
#include <stdexcept>

namespace practice::phone {

Phone::Phone(platform::Stage& stage, platform::Observable<bool>& isGameActive, BackEnds& servers,
             std::string folder)
    : screen(stage), isGameActive(isGameActive), servers(servers), folder(std::move(folder)) {
    for (const Installed& installed : Installed::all()) {
        Service& service = *(services_[installed.name] = installed.make());
        service.phone_ = this;
        service.name_ = installed.name;
        // The parameter of this name has been moved from, so only this->folder is usable. What was
        // kept must be there before start(), which may read it.
        service.kept = Json::parse(this->folder.read(installed.name + ".json").value_or("{}"));
        service.start();
    }
}

void Phone::equip(platform::Device& device) {
    if (isAbsent_) return;
    device_ = device.weak_from_this();
    device.manufacturer = "Android Practice";
    device.model = "Practice phone";
    for (const Installed& installed : Installed::all()) {
        if (without_.contains(installed.name)) continue;
        // The device holds the service weakly, so a call that comes after the phone is gone gets a
        // missing value. Each call also renews caller_, to which notify() speaks.
        device.provide(installed.id, [held = std::weak_ptr(services_.at(installed.name))](
                                         platform::DeviceService& caller, const std::string& function,
                                         const Json::List& arguments) {
            const auto service = held.lock();
            if (!service) return Json();
            service->caller_ = caller.weak_from_this();
            return service->phone().serve(service, function, arguments);
        });
    }
}

bool Phone::openPage(const std::string& id) const {
    const auto device = std::static_pointer_cast<platform::Device>(device_.lock());
    return device && device->openLink(servers.url + "/pages/" + id);
}

Json Phone::serve(const std::shared_ptr<Service>& service, const std::string& function,
                  const Json::List& arguments) {
    const auto next = std::ranges::find(faults_, function, [](const Json& f) { return f["call"].text(); });
    if (next == faults_.end()) return service->call(function, arguments);
    const Json fault = *next;
    // Used up before it takes effect, so even a fault that throws counts as one of its "times".
    faults_.erase(next);
    if (fault["throws"].flag()) throw std::runtime_error("The phone refuses " + function);
    // Copies all it needs, since with a delay it runs after serve() has returned and its
    // references have ended.
    const auto go = [=] {
        const bool isSpoiled = fault["silent"].flag() || fault["notice"].exists();
        service->isMuted_ = isSpoiled;
        const Json result = !isSpoiled || fault["done"].flag() ? service->call(function, arguments) : Json();
        // Unmuted before the next line, or the fault's own notice would be swallowed too.
        service->isMuted_ = false;
        if (fault["notice"].exists()) service->notify(fault["notice"].text(), fault["text"].text());
        return result;
    };
    if (!fault["delay"].exists()) return go();
    // The game's call has already returned a missing value by then, so the late result is dropped
    // and only notices reach the game.
    after(fault["delay"].number(), [go] { go(); });
    return {};
}

void Phone::order(const std::string& orders) {
    const Json all = Json::parse(orders);
    if (!all.isObject()) throw std::runtime_error("The phone can't read the orders");
    for (const auto& [name, order] : all.members())
        if (name == "fault")
            faults_.insert(faults_.end(), std::max(order["times"].integer(), 1), order);
        else if (name == "mended")
            faults_.clear();
        else if (name == "absent")
            isAbsent_ = order.flag();
        else if (name == "without")
            for (const Json& service : order.items()) without_.insert(service.text());
        else if (services_.contains(name))
            services_[name]->order(order);
        else
            throw std::runtime_error("The phone has no " + name);
}

} // namespace practice::phone
