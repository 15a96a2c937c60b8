#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"

// How the wheel puts pictures together, for its screens and for the textures of its model.
namespace bingo {

/// Makes an object as large as fits a box, in its proportions, and puts it in the middle.
void fitInto(platform::DisplayObject& object, const platform::Rect& box);
std::shared_ptr<platform::Image> addFitted(platform::Container& to, const platform::Texture& picture,
                                           const platform::Rect& box);

/// Pictures side by side at one height; a gap below 0 makes them overlap.
std::shared_ptr<platform::Container> rowOf(const std::vector<platform::Texture>& pictures, double height,
                                           double gap);

/// A texture of what a container shows now.
platform::Texture drawSheet(const platform::Container& content, int side);

} // namespace bingo
