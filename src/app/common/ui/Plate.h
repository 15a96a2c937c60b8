#pragma once

#include "platform/display/Patterns.h"

namespace bingo {

/// A plain rounded plate that needs no art: `row->add(plate({0, 0, 880, 116}, 0x2A1052, 28))`.
std::shared_ptr<platform::NineSlice> plate(const platform::Rect& place, std::uint32_t rgb, double radius);

} // namespace bingo
