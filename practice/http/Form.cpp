/*
 * Turns URL-encoded text into names with values and back. readForm cuts at the separators first
 * and decodes each part afterwards, so an escaped & or = stays inside its name or value.
 */
#include "practice/http/Form.h"

#include <algorithm>
#include <charconv>

namespace practice {

std::string Fields::operator[](std::string_view name) const {
    const auto found = std::ranges::find(*this, name, &value_type::first);
    return found == end() ? "" : found->second;
}

Fields& Fields::operator+=(const Fields& more) {
    insert(end(), more.begin(), more.end());
    return *this;
}

std::string decode(std::string_view text, bool plusIsBlank) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned char byte;
        const char* digits = text.data() + i + 1;
        // Both digits must be there and be hex, otherwise the percent sign stays as it is: %41
        // becomes A, while %4 at the end or %4G comes through unchanged.
        if (text[i] == '%' && i + 2 < text.size()
            && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2)
            plain += char(byte), i += 2;
        else
            plain += plusIsBlank && text[i] == '+' ? ' ' : text[i];
    }
    return plain;
}

std::string encode(std::string_view text) {
    constexpr std::string_view kept = "-_.!~*'()", digits = "0123456789ABCDEF";
    std::string encoded;
    // Unsigned, so that bytes from 128 up give valid indices into digits: 0xE9 becomes %E9.
    for (const unsigned char c : text)
        if ((c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z')
            || kept.find(c) != kept.npos)
            encoded += c;
        else
            encoded += {'%', digits[c / 16], digits[c % 16]};
    return encoded;
}

Fields readForm(std::string_view text) {
    Fields fields;
    while (!text.empty()) {
        const std::string_view pair = text.substr(0, text.find('&'));
        text.remove_prefix(std::min(text.size(), pair.size() + 1));
        // Without a = the whole pair is the name and its value is empty; the bounds keep substr
        // from throwing.
        const auto sign = std::min(pair.size(), pair.find('='));
        if (!pair.empty())
            fields.emplace_back(decode(pair.substr(0, sign)),
                                decode(pair.substr(std::min(pair.size(), sign + 1))));
    }
    return fields;
}

} // namespace practice
