/*
 * Keeps the registry of services and gives each one its way to the game and to the disk.
 */
#include "practice/phone/Service.h"

#include <stdexcept>

namespace practice::phone {

std::vector<Installed>& Installed::all() {
    // Made at its first use, so constants of other files can register in whatever order they are
    // initialized.
    static std::vector<Installed> installed;
    return installed;
}

void Service::order(const Json&) { throw std::runtime_error("The phone's " + name_ + " takes no orders"); }

bool Service::notify(const std::string& code, const Json& text) {
    const auto caller = caller_.lock();
    if (caller && !isMuted_) caller->notify(code, text.isText() ? text.text() : text.print());
    // True even when muted: it tells only whether there is a caller, so a service can't notice a
    // fault.
    return caller != nullptr;
}

const platform::Logger& Service::logger() const {
    static const platform::Logger logger("practice::Phone");
    return logger;
}

bool Service::save() const { return phone().folder.write(name_ + ".json", kept.print()); }

Json Service::call(const std::string& function, const Arguments& given) {
    // Logged before the search, so an unanswered call leaves its line too.
    logger().debug("{0}: {1}", name_, function);
    const auto found = functions_.find(function);
    return found == functions_.end() ? Json() : found->second(given);
}

} // namespace practice::phone
