#pragma once

#include "art/Easel.h"

namespace art {

// Writes the prize wheel on its stage below the folder. The sheet's rows are the pictures that it wears.
void writeWheel(const Sheet& sheet, Easel& easel, const std::filesystem::path& folder);

} // namespace art
