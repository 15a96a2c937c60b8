/*
 * Takes the links that the app is opened with and finds the reward in them. Listening starts once
 * the lobby is initialized. A reward link sends its id on as PROCESS_REWARDABLE, a wrapped link is
 * unpacked and tested again, and anything else is only logged.
 */
#include "src/lobby/common/InvocationController.h"

#include "platform/net/Http.h"
#include "src/app/rewardable/RewardableEvent.h"
#include "src/shared/event/app/AppEvents.h"

#include <algorithm>

namespace bingo {

namespace {

// Both patterns are matched by hand: std::regex can run out of stack on a long link.

bool isDigit(char letter) { return letter >= '0' && letter <= '9'; }
bool isWord(char letter) {
    // Setting bit 0x20 turns capitals into small letters, so one range covers both: 'A' (0x41)
    // becomes 'a' (0x61).
    return isDigit(letter) || letter == '_' || ((letter | 0x20) >= 'a' && (letter | 0x20) <= 'z');
}
bool isPath(char letter) { return isWord(letter) || letter == '.' || letter == '/'; }

std::string_view leading(std::string_view text, bool (*fits)(char)) {
    return {text.begin(), std::ranges::find_if_not(text, fits)};
}

/// The id in a reward link, which goes like \w+://[\.\w/]*/rewardable_links/(/?\w*)/?
std::optional<std::string> rewardLinkId(std::string_view link) {
    constexpr std::string_view marker = "/rewardable_links/";
    // The search starts at 1 because a word character must stand before "://", which also keeps
    // link[at - 1] in range.
    for (auto at = link.find("://", 1); at != link.npos; at = link.find("://", at + 1)) {
        const std::string_view path = leading(link.substr(at + 3), isPath);
        const auto found = path.rfind(marker);
        if (!isWord(link[at - 1]) || found == path.npos) continue;
        const std::string_view rest = path.substr(found + marker.size());
        const std::size_t slash = rest.starts_with('/');
        return std::string(rest.substr(0, slash + leading(rest.substr(slash), isWord).size()));
    }
    return {};
}

/// The link that the social network has wrapped in the fragment of another one: fb\d+://authorize/#(.+)
std::optional<std::string> wrappedLink(std::string_view link) {
    constexpr std::string_view marker = "://authorize/#";
    for (auto at = link.find("fb"); at != link.npos; at = link.find("fb", at + 1)) {
        const std::size_t digits = leading(link.substr(at + 2), isDigit).size();
        const std::string_view rest = link.substr(at + 2 + digits);
        if (digits == 0 || !rest.starts_with(marker)) continue;
        for (const auto& [name, value] : platform::formDecoded(rest.substr(marker.size())))
            if (name == "target_url") return value;
        break;
    }
    return {};
}

} // namespace

void InvocationController::postConstruct() {
    const auto listen = [this] {
        nativeApplication->onInvoke(*this, [this](const std::string& link) { process(link); });
    };
    flow().waitFor(AppEvent::LOBBY_INITIALIZED).call(listen).start();
}

void InvocationController::process(std::string link) {
    // This ends because an unwrapped link is always shorter than the one that held it: the wrapper
    // is gone, and decoding adds no characters.
    for (;;) {
        const std::string told = link.substr(0, link.find('#')); // a fragment may hold an access token
        logger().debug("[InvocationController] Args: {0}", told);
        if (const auto id = rewardLinkId(link)) return dispatch(RewardableEvent::PROCESS_REWARDABLE, *id);
        const auto wrapped = wrappedLink(link);
        if (!wrapped) return logger().debug("Unhandled invocation args: {0}", told);
        link = *wrapped;
    }
}

} // namespace bingo
