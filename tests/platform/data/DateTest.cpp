/*
 * Reads date texts into milliseconds since 1970 and checks which forms are refused.
 */
#include "platform/data/Date.h"

#include <gtest/gtest.h>

using platform::parseDate;

TEST(Dates, AreReadWithTheirZone) {
    // Without a zone the text counts as UTC. An offset is taken off: +02:00 lowers the result by
    // 7200000. Digits after the third decimal are cut.
    const struct {
        const char* text;
        std::int64_t milliseconds;
    } rows[] = {
        {"2014-05-06T07:08:09Z", 1399360089000},
        {"2014-05-06T07:08:09", 1399360089000},
        {"2014-05-06T07:08:09.123", 1399360089123},
        {"2014-05-06T07:08:09.5Z", 1399360089500},
        {"2014-05-06T07:08:09.123456+02:00", 1399352889123},
        {"2014-05-06T07:08:09-05:30", 1399379889000},
        {"1969-12-31T23:59:59.999Z", -1},
    };
    for (const auto& row : rows) {
        ASSERT_TRUE(parseDate(row.text)) << row.text;
        EXPECT_EQ(parseDate(row.text)->time_since_epoch().count(), row.milliseconds) << row.text;
    }
    // Refused are impossible days and hours, a point without digits, an offset without its colon
    // and anything left over at the end.
    for (const char* bad :
         {"", "soon", "2014-05-06", "2014-02-30T07:08:09Z", "2014-05-06T24:08:09Z", "2014-05-06T07:08:09.Z",
          "2014-05-06T07:08:09+0200", "2014-05-06T07:08:09Zx", "2014-05-06 07:08:09Z", "2014-05-06T07:08"})
        EXPECT_FALSE(parseDate(bad)) << bad;
}
