/*
 * Checks one decoding function against a table of inputs and expected texts: tags vanish, entities
 * are replaced in a single pass, and incomplete ones stay as written.
 */
#include "src/shared/util/TextUtils.h"

#include <gtest/gtest.h>

using bingo::TextUtils;

TEST(TextUtils, DecodesHtml) {
    const std::pair<std::string_view, std::string_view> rows[] = {
        {"", ""},
        {"Play <b>Words &amp; More</b> now", "Play Words & More now"},
        {"&lt;3 &#233;&#xE9; &quot;&apos;", "<3 éé \"'"},
        {"&amp;lt;", "&lt;"},
        {"1 < 2 & 3; &more; &#; &#x; &", "1 < 2 & 3; &more; &#; &#x; &"},
    };
    for (const auto& [html, text] : rows) EXPECT_EQ(TextUtils::decode(html), text);
}
