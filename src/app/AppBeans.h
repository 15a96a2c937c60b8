#pragma once

#include "platform/app/Application.h"
#include "platform/core/Beans.h"
#include "platform/files/Folders.h"

namespace platform {
class Device;
}

namespace bingo {

/// Where the game keeps its files, and the hosts that are to be found elsewhere, as Http takes them.
struct Surroundings {
    platform::Folders::Places places = platform::Folders::Places::standard("zentaro-bingo");
    std::vector<std::string> elsewhere = {};
    /// What holds instead of what config.json says, by its keys.
    std::map<std::string, std::string> config = {};
    /// The app link by which it was started, if any.
    std::string link = {};
    /// Gives the device what a desktop lacks.
    std::function<void(platform::Device&)> equip = {};
};

/// The picture, its art and the sound: what every screen stands on.
std::vector<platform::BeanEntry> mediaBeans(const platform::Folder& application);

/// The parts of the game that live for the whole run, in the order in which they are added. Who builds a
/// feature adds its rows. What keeps a player's data comes with the log-in: see LoginBeans.cpp.
std::vector<platform::BeanEntry> appBeans(platform::Application& application,
                                          const Surroundings& surroundings);

} // namespace bingo
