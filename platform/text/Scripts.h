#pragma once

#include "platform/text/TextLayout.h"

#include <span>

namespace platform {

/// A piece for a text, such as somebody's message, that keeps its direction whatever stands beside it.
std::string isolated(std::string_view piece);

/// Whether a text has letters that followScripts() treats. Latin ones aren't among them.
bool hasOtherScripts(std::u32string_view text);

/// Makes a text's letters, which need no fonts yet, what their script wants: Arabic ones take the shape that
/// joins their neighbours, each learns its direction, and a line may end after words that have no blanks, as
/// in Chinese and Thai.
void followScripts(std::span<TextLayout::Letter> text);

/// Moves the letters from `begin` to `end`, which is one line, to where they stand if some run from right to
/// left. The next letter's pen stands behind them.
void reorder(std::span<TextLayout::Letter> letters, std::size_t begin, std::size_t end);

} // namespace platform
