/*
 * Works out maker, model and system of the device once at the start, then joins them with facts of
 * player and screen whenever device information is announced. The result goes into the shared
 * super-properties, and the user agent and the remote log's parameters are read back from there,
 * so that all three agree. MixpanelCtrl copies the super-properties and the disabled events when
 * it connects, so both have to be in place by then.
 */
#include "src/app/common/controllers/MobileMixpanelCtrl.h"

#include "src/boilerplate/ExtensionProxy.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/util/TextUtils.h"

#include <fstream>
#include <iterator>
#include <set>

namespace bingo {

namespace {

/// The values of all lines that hold a key, in order and with slashes between them.
std::string valuesOf(std::string_view key, const std::vector<std::string>& lines) {
    // Sorts the values and keeps duplicates, so the result doesn't depend on the order of the
    // lines: values B, A and B give "A/B/B".
    std::multiset<std::string> values;
    // The key may stand anywhere in the line, even in its value. The value ends at a second equals
    // sign, if there is one: "a=b=c" gives "b".
    for (const std::string& line : lines)
        if (const auto sign = line.find('='); sign != line.npos && line.find(key) != line.npos)
            values.insert(line.substr(sign + 1, line.find('=', sign + 1) - sign - 1));
    std::string joined;
    for (const std::string& value : values) joined += "/" + value;
    // Takes off the leading slash; with no values the text is empty and stays so.
    return joined.erase(0, 1);
}

DeviceProfile androidProfile(const std::string& properties) {
    std::ifstream file(properties);
    if (!file)
        return {"unknown android manufacturer", "unknown android device", "android",
                "unknown android version"};
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) {
        // Lines may end in a carriage return, which would otherwise become part of the value.
        if (line.ends_with('\r')) line.pop_back();
        // A hash sign anywhere drops the whole line, not just what follows it.
        if (line.find('#') == line.npos) lines.push_back(line);
    }
    return {valuesOf("ro.product.manufacturer", lines), valuesOf("ro.product.model", lines), "android",
            "android " + valuesOf("ro.build.version.release", lines)};
}

/// Its system's text goes like "iPhone OS 8.1 iPad4,1".
DeviceProfile iosProfile(const std::string& system) {
    std::istringstream text(system);
    std::vector<std::string> words(std::istream_iterator<std::string>(text), {});
    // Missing words become empty texts, so the two indexes below exist even for a shorter system
    // text. For the example above, words[2] is "8.1" and words[3] is "iPad4,1".
    words.resize(4);
    return {"apple", words[3], "ios", "ios " + words[2]};
}

/// The remote log's parameters, and the super-properties that they are taken from.
constexpr std::pair<const char*, const char*> LOG_PARAMETERS[] = {
    {"login_method", "Login method"},
    {"manufacturer", "Manufacturer"},
    {"device_model", "Device Model"},
    {"os_version", "OS Version"},
    {"ui", "UI"},
    {"platform", "Platform"},
    {"asset_resolution", "Asset Resolution"},
    {"screen_dpi", "Screen DPI"},
    {"screen_height", "Screen Height"},
    {"screen_width", "Screen Width"},
};

} // namespace

DeviceProfile DeviceProfile::of(const platform::Device& device, const std::string& properties) {
    if (ExtensionProxy::isAndroid(device)) return androidProfile(properties);
    if (ExtensionProxy::isIOS(device)) return iosProfile(device.system);
    const char* const all = Build::KIND == "debug" ? "simulator" : "unknown";
    return {all, all, all, all};
}

void MobileMixpanelCtrl::postConstruct() {
    profile_ = DeviceProfile::of(*device);
    on(DeviceInfoEvent::TYPE, &MobileMixpanelCtrl::setUp);
    on(SettingResponseEvent::TYPE, [this](const SettingResponseEvent& answer) { onSetting(answer.data); });
}

void MobileMixpanelCtrl::setUp() {
    const auto small = TextUtils::small;
    // Replaces the whole map in the model, so nothing remains of an earlier player; the reference
    // lets the code below read what was just stored.
    Json::Object& all = mixpanel->superProperties = {
        {"Platform", config->storeId},
        {"Login method", mainUser->isGuestAccount ? "guest" : "facebook mobile"},
        {"Client Version", config->appVersion},
        {"UI", idOf(screen->currentLayout())},
        {"Device Model", small(profile_.model)},
        {"Manufacturer", small(profile_.manufacturer)},
        {"Operating System", small(profile_.system)},
        {"OS Version", small(profile_.version)},
        {"Asset Resolution", small(screen->screenResolutionType)},
        {"Screen DPI", static_cast<int>(screen->screenDPI)},
        {"Screen Height", static_cast<int>(screen->screenHeight)},
        {"Screen Width", static_cast<int>(screen->screenWidth)},
    };

    // The order here gives the numbers in the pattern below: {0} is the client version, {5} the
    // platform, {6} the login method, {7} the UI, and the two build values become {8} and {9}. A
    // new key in the middle would shift all that follow.
    std::vector<std::string> values;
    for (const char* key : {"Client Version", "Manufacturer", "Device Model", "Operating System",
                            "OS Version", "Platform", "Login method", "UI"})
        values.push_back(all[key].text());
    values.emplace_back(Build::RUNTIME);
    values.emplace_back(Build::RUNTIME_VERSION);
    http->userAgent = mixpanel->userAgent = platform::withArguments(
        "VazuzOvovar/{0} ({1};{2};{3};{4};{5};{6};en-CA) {8}/{9} ({7}) Tracking/1 ({5};{6})", values);

    // Each key of LOG_PARAMETERS has to be one of the super-properties set above.
    for (const auto& [name, key] : LOG_PARAMETERS)
        remoteLog->loggingParams().addParameter(name, all[key].text());
}

void MobileMixpanelCtrl::onSetting(const SettingSD& setting) {
    if (setting.id != idOf(SettingEnum::DISABLED_MIXPANEL_EVENTS)) return;
    // A text that is no JSON changes nothing. Only in a list can it be told from null.
    const Json read = Json::parse("[" + setting.value + "]");
    // A value such as "1,2" would make two items and is ignored as well.
    if (read.items().size() != 1) return;
    // Anything but a list, null included, leaves no list, and MixpanelCtrl then sends nothing. An
    // empty list is kept as such and disables nothing.
    mixpanel->disabledEvents.reset();
    if (read[0].isList()) platform::readJson(read[0], mixpanel->disabledEvents.emplace());
}

} // namespace bingo
