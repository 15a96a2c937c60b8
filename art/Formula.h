#pragma once

#include <map>
#include <string>
#include <vector>

namespace art {

using Values = std::map<std::string, std::string>;

// Works out what stands in braces: "{title}", "{100 + n * 20}", "{sin(t * 360)}", "{dark(main, 0.3)}". A name
// means one of the values, or one of the colours. What can't be worked out throws std::runtime_error.
std::string filled(const std::string& text, const Values& values, const Values& colours);

// "{0..9}" counts and keeps leading zeros, "{red,blue}" lists; both come without their braces.
std::vector<std::string> listed(const std::string& list);

// Where the item of that index lies among so many, from 0 to 1.
std::string shareOf(size_t index, size_t count);

// Every range in a text, "-8..8" or there and back "0..40..0", becomes the number at that share of its way.
std::string along(const std::string& text, double share);

} // namespace art
