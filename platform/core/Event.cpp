#include "platform/core/Event.h"

#include <deque>
#include <string>
#include <unordered_map>

namespace platform {

namespace {
struct Texts {
    std::deque<std::string> byId;
    std::unordered_map<std::string_view, std::uint32_t> ids;
};
Texts& texts() {
    static Texts all;
    return all;
}
} // namespace

std::uint32_t EventKind::idOf(std::string_view text) {
    auto& [byId, ids] = texts();
    if (const auto known = ids.find(text); known != ids.end()) return known->second;
    const auto id = static_cast<std::uint32_t>(byId.size());
    ids.emplace(byId.emplace_back(text), id);
    return id;
}

std::string_view EventKind::text() const { return texts().byId[id_]; }

} // namespace platform
