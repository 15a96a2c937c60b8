#pragma once

#include "src/shared/framework/StateEvent.h"

#include <string>
#include <vector>

namespace bingo {

/// Asks for some assets together, under an id that the answers carry too. The asker listens first: what is in
/// memory answers at once.
class FileBundleToLoadEvent final : public Event {
public:
    using Type = EventType<FileBundleToLoadEvent>;
    static constexpr Type LOAD{"File2LoadEvent/LOAD"}, PROGRESS{"File2LoadEvent/PROGRESS"},
        COMPLETE{"File2LoadEvent/COMPLETE"};
    /// Has them fetched onto the device ahead of their use. Nobody is answered.
    static constexpr Type FETCH{"File2LoadEvent/FETCH"};
    /// Who asked for the bundle goes on without it, and is answered FAILED. What is on its way still comes
    /// onto the device, and nobody is told if it doesn't.
    static constexpr Type FORGO{"File2LoadEvent/FORGO"};
    /// The bundle won't come. The player has been told before, unless only an optional file is missing.
    static constexpr Type FAILED{"File2LoadEvent/FAILED"};

    FileBundleToLoadEvent(const Type& type, std::string id, std::vector<std::string> fileIdList = {},
                          double progressPercent = 0)
        : Event(type),
          id(std::move(id)),
          fileIdList(std::move(fileIdList)),
          progressPercent(progressPercent) {}

    const std::string id;
    const std::vector<std::string> fileIdList;
    const double progressPercent; // from 0 to 1
};

} // namespace bingo
