#pragma once

#include "platform/text/TextField.h"

namespace bingo {

/// A text with a shadow, black unless setShadow() says otherwise:
/// `add<ShadowTextField>(193, 33, name, TextStyle{.font = "gotham-black", .size = 29, .color = 0xFFFFFF})`.
class ShadowTextField final : public platform::TextField {
public:
    ShadowTextField(double width, double height, std::string text, platform::TextStyle style)
        : TextField(width, height, std::move(text), std::move(style)) {
        setShadow({2, 2});
    }
};

} // namespace bingo
