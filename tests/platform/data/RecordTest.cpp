/*
 * Checks how JSON values turn into plain types and how records are read and written through their
 * tables of fields. Bundle has a member for each sort of field the tests need, with Kind and
 * Amount as its parts. The tests go from single values to whole records, then to records with
 * gaps, and at last to thousands of damaged texts. What is read is also written and parsed again,
 * so both directions must agree.
 */
#include "platform/data/Record.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

using namespace platform;

namespace game {

struct Kind {
    std::string id;
    // Returns a pointer into a static array, so one id gives the same address each time and kinds
    // can be compared by pointer; an unknown id gives null.
    static const Kind* find(std::string_view id) {
        static const Kind all[] = {{"daub"}, {"bonus"}};
        for (const Kind& kind : all)
            if (kind.id == id) return &kind;
        return nullptr;
    }
};
// Reading succeeds even for an unknown id, which leaves the kind null. Both functions stand in
// Kind's namespace, where argument-dependent lookup finds them.
bool readJson(const Json& json, const Kind*& kind) { return kind = Kind::find(json.text()), true; }
void writeJson(Json& json, const Kind* const& kind) { json = kind ? Json(kind->id) : Json(nullptr); }

struct Amount {
    int amount = 0;
    static constexpr auto table = fields(field("amount", &Amount::amount));
};

struct Bundle {
    int id = 0;
    double spent = 0;
    bool enabled = false;
    std::string name;
    std::optional<std::string> reward;
    const Kind* kind = nullptr;
    std::string medium;
    Amount payload;
    std::optional<Amount> coins;
    std::vector<Amount> parts;
    std::map<std::string, int> items;
    std::vector<Json> bingos;
    int powerups = 0;

    // Dots in a name lead into nested objects. The last field is read from payload.random.amount
    // but written as "powerups", so its text differs after a round trip.
    static constexpr auto table =
        fields(field("id", &Bundle::id), field("spent", &Bundle::spent), field("enabled", &Bundle::enabled),
               field("name", &Bundle::name), field("reward", &Bundle::reward), field("kind", &Bundle::kind),
               required("medium.content", &Bundle::medium), field("payload", &Bundle::payload),
               field("coins", &Bundle::coins), field("parts", &Bundle::parts), field("items", &Bundle::items),
               field("bingos", &Bundle::bingos),
               field("payload.random.amount", &Bundle::powerups).writtenAs("powerups"));
};

} // namespace game

namespace {

TEST(Json, GivesEveryValueAsEveryType) {
    // Integers are cut toward zero and wrapped to 32 bits: 4294967298 is 2^32 + 2 and gives 2. A
    // string that is no number gives NaN and 0 yet counts as true, so "false" in quotes is true.
    // Null gives the number 0, while a text that is no JSON gives NaN.
    const struct {
        const char* json;
        std::string text;
        int integer;
        double number;
        bool flag;
    } rows[] = {
        {"7.9", "7.9", 7, 7.9, true},
        {"-7.9", "-7.9", -7, -7.9, true},
        {"5.0", "5", 5, 5, true},
        {"100000.0", "100000", 100000, 100000, true},
        {"4294967298", "4294967298", 2, 4294967298, true},
        {"1e300", "1e+300", 0, 1e300, true},
        {"18446744073709551615", "1.8446744073709552e+19", 0, 18446744073709551615.0, true},
        {"0", "0", 0, 0, false},
        {"\"4000\"", "4000", 4000, 4000, true},
        {"\"-2.5\"", "-2.5", -2, -2.5, true},
        {"\"12px\"", "12px", 0, NAN, true},
        {"\"inf\"", "inf", 0, NAN, true},
        {"\"\"", "", 0, 0, false},
        {"\"false\"", "false", 0, NAN, true},
        {"true", "true", 1, 1, true},
        {"false", "false", 0, 0, false},
        {"null", "", 0, 0, false},
        {"{}", "", 0, NAN, true},
        {"[1]", "", 0, NAN, true},
        {"no json", "", 0, NAN, false},
    };
    for (const auto& row : rows) {
        const Json json = Json::parse(row.json);
        EXPECT_EQ(json.text(), row.text) << row.json;
        EXPECT_EQ(json.integer(), row.integer) << row.json;
        EXPECT_EQ(json.flag(), row.flag) << row.json;
        // NaN is unequal to itself, so it needs its own check.
        if (std::isnan(row.number))
            EXPECT_TRUE(std::isnan(json.number())) << row.json;
        else
            EXPECT_EQ(json.number(), row.number) << row.json;
    }
}

TEST(Records, TakeWhatTheirMembersMean) {
    // The values mostly have the wrong type on purpose: "7" becomes 7, null becomes 0, and the
    // plain numbers in "coins" and "parts" become an Amount with its default of 0.
    const auto bundle = deserialize<game::Bundle>(Json::parse(R"({
        "id": "7", "spent": null, "enabled": "false", "name": 5, "reward": "", "kind": "bonus",
        "medium": {"content": "a/b.png"}, "payload": {"random": {"amount": "3"}}, "coins": 7,
        "parts": [{"amount": 1}, 5], "items": {"x": 2, "y": "4"}, "bingos": [{}, 1]})"));
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->id, 7);
    EXPECT_EQ(bundle->spent, 0);
    EXPECT_TRUE(bundle->enabled);
    EXPECT_EQ(bundle->name, "5");
    EXPECT_EQ(bundle->reward, "");
    EXPECT_EQ(bundle->kind, game::Kind::find("bonus"));
    EXPECT_EQ(bundle->medium, "a/b.png");
    // The payload has no "amount" of its own, only one further down, which goes to powerups.
    EXPECT_EQ(bundle->payload.amount, 0);
    EXPECT_EQ(bundle->coins->amount, 0);
    EXPECT_EQ(bundle->parts.size(), 2u);
    // The extra parentheses keep the macro from splitting its arguments at the commas.
    EXPECT_EQ(bundle->items, (std::map<std::string, int>{{"x", 2}, {"y", 4}}));
    EXPECT_EQ(bundle->bingos.size(), 2u);
    EXPECT_EQ(bundle->powerups, 3);

    const Json written = serialize(*bundle);
    EXPECT_EQ(written["medium"]["content"].text(), "a/b.png");
    EXPECT_EQ(written["kind"].text(), "bonus");
    EXPECT_EQ(written["powerups"].integer(), 3);
    EXPECT_EQ(Json::parse(written.print()), written);
}

TEST(Records, FailOnlyForWhatTheyNeed) {
    const std::string needed = R"("medium": {"content": ""}, "payload": {})";
    const auto least = deserialize<game::Bundle>(Json::parse("{" + needed + "}"));
    ASSERT_TRUE(least);
    // An absent number gives NaN, unlike a null, which gives 0 in the test above.
    EXPECT_TRUE(std::isnan(least->spent));
    EXPECT_EQ(least->reward, std::nullopt);
    EXPECT_FALSE(least->coins || least->kind);
    // An empty optional is written as an explicit null and not left out.
    EXPECT_TRUE(serialize(*least).members().at("reward") == Json(nullptr));

    // The payload is a record and not optional, so it must be there and not null; an empty
    // "medium" lacks the required content.
    for (const std::string bad : {"", "null", "{}", R"({"payload": {}})", R"({"medium": {}, "payload": {}})",
                                  R"({"medium": {"content": "x"}, "payload": null})"})
        EXPECT_FALSE(deserialize<game::Bundle>(Json::parse(bad))) << bad;
    // A null element is no Amount, though a plain number is taken for one, and an object is no
    // list.
    for (const std::string bad : {R"("parts": [null])", R"("bingos": {})"})
        EXPECT_FALSE(deserialize<game::Bundle>(Json::parse("{" + needed + "," + bad + "}"))) << bad;
}

// Damaged texts, cut short, changed and put together anew, always end in a record or in none.
TEST(Records, OutliveHostileTexts) {
    // Deep nesting is refused rather than followed, which could use up the stack. The next line
    // shows that 101 levels are too many even when each bracket is closed.
    EXPECT_FALSE(Json::parse(std::string(1'000'000, '[')).exists());
    EXPECT_FALSE(Json::parse(std::string(101, '[') + std::string(101, ']')).exists());
    // The byte FF cannot occur in UTF-8 and is printed as the replacement character U+FFFD, whose
    // bytes are EF BF BD.
    EXPECT_EQ(Json("\xff\"\n").print(), "\"\xEF\xBF\xBD\\\"\\n\"");

    const std::string seed =
        R"({"id": 1e308, "spent": -1e-5, "enabled": true, "name": "\u00e9\ud83d\ude00", )"
        R"("medium": {"content": "x"}, "payload": {"random": {"amount": 99999999999999999999}}, )"
        R"("coins": {"amount": -0.0}, "parts": [{"amount": null}], "items": {"": []}})";
    const std::string pieces[] = {"null", "{", "}", "[", "]", "\"", "-", "1e999", "\\u", ":", ",", "{}", "0"};
    // A fixed seed repeats the same changes in each run, so a failure can be found again.
    std::mt19937 random(7);
    int read = 0;
    for (int run = 0; run < 4'000; ++run) {
        std::string text = seed;
        // One to three changes: a byte overwritten, up to eight bytes replaced by a piece of JSON,
        // or up to nineteen erased.
        for (auto changes = 1 + random() % 3; changes > 0; --changes) {
            const auto at = random() % text.size();
            switch (random() % 3) {
            case 0:
                text[at] = static_cast<char>(random());
                break;
            case 1:
                text.replace(at, random() % 9, pieces[random() % std::size(pieces)]);
                break;
            default:
                text.erase(at, random() % 20);
            }
            // The next change takes a remainder by the size, which must not be zero.
            if (text.empty()) text = seed;
        }
        const Json json = Json::parse(text);
        // Whatever was understood must print to a text that parses and prints the same again.
        EXPECT_EQ(Json::parse(json.print()).print(), json.print()) << text;
        if (const auto bundle = deserialize<game::Bundle>(json)) {
            ++read;
            serialize(*bundle).print();
        }
    }
    // Makes sure that enough damaged texts still give a record; otherwise reading and writing
    // records would hardly be tried.
    EXPECT_GT(read, 100);
}

} // namespace
