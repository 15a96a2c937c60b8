#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace practice {

// Named values of a query or a form, in the order in which they came. A name may come more than once.
class Fields : public std::vector<std::pair<std::string, std::string>> {
public:
    using vector::vector;
    std::string operator[](std::string_view name) const; // the first of that name, or nothing
    Fields& operator+=(const Fields& more);
};

Fields readForm(std::string_view text);
std::string decode(std::string_view text, bool plusIsBlank = true);

// Leaves letters, digits and - _ . ! ~ * ' ( ) as they are.
std::string encode(std::string_view text);

} // namespace practice
