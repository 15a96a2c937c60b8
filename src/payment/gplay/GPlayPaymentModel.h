#pragma once

#include "platform/core/Bean.h"
#include "platform/core/Log.h"

#include <algorithm>
#include <deque>

namespace bingo::tolvane_internal {

/// The products whose prices are still to be asked, in groups that Google Play takes at once.
class GPlayPaymentModel final : public platform::Bean {
public:
    using Group = std::vector<std::string>;
    static constexpr std::size_t MAX_ITEM_ALLOWED = 20;

    void prepareProductGroups(const Group& labels, std::size_t size = MAX_ITEM_ALLOWED) {
        groups_.clear();
        for (const std::string& label : labels) {
            if (groups_.empty() || groups_.back().size() >= std::min(size, MAX_ITEM_ALLOWED))
                groups_.emplace_back();
            groups_.back().push_back(label);
        }
        logger_.debug("[TOLVANE] Requesting products to Gplay with {0} groups", numProductGroups());
    }
    /// Empty when none is left.
    Group shiftNextGroup() {
        if (groups_.empty()) return {};
        const Group next = groups_.front();
        groups_.pop_front();
        return next;
    }
    bool hasNextGroup() const {
        logger_.debug("[TOLVANE] Product group remaining: {0}", numProductGroups());
        return !groups_.empty();
    }
    std::size_t numProductGroups() const { return groups_.size(); }

private:
    const platform::Logger logger_{"varno.payment.gplay.GPlayPaymentModel"};
    std::deque<Group> groups_;
};

} // namespace bingo::tolvane_internal
