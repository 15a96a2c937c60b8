#pragma once

#include "platform/controls/Button.h"
#include "platform/display/Patterns.h"

namespace bingo {

/// A rounded plate that needs no art, for what may have to be shown before any is loaded.
std::shared_ptr<platform::NineSlice> plate(const platform::Rect& place, std::uint32_t rgb,
                                           double radius = 16);

/// A button that is as large as its label needs, and needs no art either:
/// `on(box->add<TextButton>("OK")->events(), Button::TRIGGERED, &Alert::close)`.
class TextButton final : public platform::Button {
public:
    explicit TextButton(std::string label, double fontSize = 32);
};

} // namespace bingo
