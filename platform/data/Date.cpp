/*
 * Reads a date in a fixed layout from front to back. Reader cuts what it has read off the text,
 * and its flag, once false, stays false, so parseDate() can wait until the end to check for
 * failure.
 */
#include "platform/data/Date.h"

#include <algorithm>

namespace platform {

namespace {
struct Reader {
    std::string_view rest;
    bool good = true;

    bool next(char letter) {
        if (!rest.starts_with(letter)) return false;
        rest.remove_prefix(1);
        return true;
    }
    int number(std::size_t digits, int most, char before = 0) {
        if (before) good &= next(before);
        int number = 0;
        for (std::size_t i = 0; i < digits; ++i) {
            good &= i < rest.size() && rest[i] >= '0' && rest[i] <= '9';
            if (good) number = number * 10 + rest[i] - '0';
        }
        good &= number <= most;
        if (good) rest.remove_prefix(digits);
        return number;
    }
};
} // namespace

std::optional<Date> parseDate(std::string_view text) {
    using namespace std::chrono;
    Reader read{text};
    const int years = read.number(4, 9999), months = read.number(2, 12, '-'), days = read.number(2, 31, '-');
    const hours hour(read.number(2, 23, 'T'));
    const minutes minute(read.number(2, 59, ':'));
    const seconds second(read.number(2, 59, ':'));
    milliseconds fraction{0};
    if (read.next('.')) {
        const auto digits = std::min(read.rest.find_first_not_of("0123456789"), read.rest.size());
        // The first digit is worth 100 ms, the third 1, later ones nothing: ".5" is 500 ms,
        // ".1239" is 123 ms.
        for (std::size_t i = 0, worth = 100; i < digits; ++i, worth /= 10)
            fraction += milliseconds((read.rest[i] - '0') * worth);
        read.good &= digits > 0;
        read.rest.remove_prefix(digits);
    }
    minutes zone{0};
    if (const bool east = read.next('+'); east || read.next('-')) {
        zone = hours(read.number(2, 23));
        zone += minutes(read.number(2, 59, ':'));
        if (!east) zone = -zone;
    } else {
        read.next('Z');
    }
    const auto day = year(years) / months / days;
    // "2014-02-30" passes the range checks of the single numbers; ok() refuses it.
    if (!read.good || !read.rest.empty() || !day.ok()) return std::nullopt;
    // Local time minus its offset is UTC: 07:08 at +02:00 becomes 05:08, and at -02:00 it becomes
    // 09:08.
    return sys_days(day) + hour + minute + second + fraction - zone;
}

} // namespace platform
