#pragma once

#include "art/Table.h"

namespace art {

// Makes the sound of a row, and writes it.
void writeSound(const Sheet& sheet, const std::filesystem::path& folder);

} // namespace art
