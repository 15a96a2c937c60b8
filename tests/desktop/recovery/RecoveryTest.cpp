// One failed request must leave nothing wrong for good. A short story is played once for each request that it
// sends, and that request fails. The player goes on as somebody does who reads the alerts. After some calm,
// the screens and the servers' accounts must be as they are without the fault. tools/recovery plays all of
// it.

#include "platform/app/Survey.h"
#include "platform/display/Texture.h"
#include "platform/text/TextField.h"
#include "practice/BackEnds.h"
#include "practice/Save.h"
#include "src/app/header/HeaderSkin.h"
#include "tests/src/app/Play.h"

#include <iostream>
#include <regex>

namespace bingo {
namespace {

using namespace platform;

/// Scripts in tests/scripts/recovery. The last one is the story; what goes before it doesn't fail.
const struct Story {
    std::vector<std::string> scripts;
    std::string logIn = "guest_btn";

    const std::string& name() const { return scripts.back(); }
} STORIES[] = {
    {{"guest"}},          {{"member"}, "btn_connect"},    {{"guest", "change"}, "btn_connect"},
    {{"guest", "visit"}}, {{"guest", "visit", "refill"}}, {{"guest", "buy"}},
};

const struct {
    std::string name, orders;
} FAILURES[] = {
    {"cut before its work", R"("cut": true, "status": 500)"},
    {"cut after its work", R"("cut": true)"},
    {"refused", R"("status": 403)"},
    {"three times 503", R"("status": 503, "times": 3)"},
    {"20 seconds late", R"("delay": 20)"},
    {"unreadable", R"("unreadable": true)"},
};

/// What moves by itself, and what only counts the tries.
const std::regex MOVING("/light_|(refillTimer|countDown)/[0-9]"),
    KEPT_FOR_THE_SERVERS(
        "/(token|guestToken|nonce|refillSince|last[A-Z].*|connections|(in|out)box/.*/(id|date)) ");

/// How often each line is there.
using Lines = std::map<std::string, int>;

/// An object's name, text and surroundings. Pictures from the cache are named by their files.
std::string lineOf(const DisplayObject& object) {
    std::string line(object.name().substr(object.name().rfind('/') + 1));
    if (const auto* text = dynamic_cast<const TextField*>(&object); text && !text->text().empty())
        line += '"' + text->text() + '"';
    const DisplayObject* above = object.parent();
    while (above && above->name().empty()) above = above->parent();
    return line.empty() ? line : (above ? std::string(above->name()) : "") + '/' + line;
}

Lines linesOf(Stage& stage) {
    Lines lines;
    for (const Found& found : survey(stage))
        if (found.seen) ++lines[lineOf(*found.object)];
    std::erase_if(lines, [](const auto& entry) {
        return entry.first.empty() || std::regex_search(entry.first, MOVING);
    });
    return lines;
}

Lines linesOf(const std::map<std::string, practice::Account>& accounts) {
    Lines lines;
    for (const auto& [id, account] : accounts) {
        const practice::Json book = practice::Json(account).flatten();
        for (const auto& [name, value] : book.items())
            if (!value.is_null() && value != 0 && value != "") ++lines[id + name + ' ' + value.dump()];
    }
    std::erase_if(lines,
                  [](const auto& entry) { return std::regex_search(entry.first, KEPT_FOR_THE_SERVERS); });
    return lines;
}

/// A story as it was played, and what was there in the end.
struct Played : Play {
    explicit Played(const Story& story, const std::vector<std::string>& faults = {}, int calm = 120) {
        log = std::getenv("RECOVERY_LOG");
        Picture::areBlank = true;
        practice::BackEnds* servers = nullptr;
        commands["begin"] = [&](Beans&, const std::string&) { before = servers->journal.size(); };
        commands["rest"] = [&](Beans& beans, const std::string& seconds) {
            requests = {servers->journal.begin(), servers->journal.end()};
            Loop::current().timer(std::stod(seconds), 1, [&] { beans.events().dispatch(Event(RESTED)); });
        };
        commands["look"] = [&](Beans& beans, const std::string& place) {
            sights.emplace_back(place, linesOf(*beans.find<HeaderSkin>()->view->stage()));
        };
        commands["books"] = [&](Beans&, const std::string& place) {
            sights.emplace_back(place, linesOf(servers->world.accounts));
        };
        std::vector<std::string> script;
        for (const std::string& name : story.scripts)
            script.insert(script.end(), {"begin " + name, "play tests/scripts/recovery/" + name + ".txt"});
        script.insert(script.end(), {"rest " + std::to_string(calm),
                                     "until rested 130 by alert/0 collect_btn closeBtn " + story.logIn,
                                     "play tests/scripts/recovery/look.txt", "books accounts"});
        play(script, [&](practice::BackEnds& backEnds) {
            servers = &backEnds;
            for (const std::string& fault : faults) servers->order(fault);
        });
        Picture::areBlank = false;
    }
    void TestBody() override {}

    static constexpr EventType<Event> RESTED{"rested"};
    std::vector<std::string> requests;
    std::size_t before = 0; // how many of the requests came before the story
    std::vector<std::pair<std::string, Lines>> sights;
};

struct Request {
    std::string name, route;
};

/// Requests that differ only in their ids count as one. The same request counts once more when it is
/// repeated, since the game may ask for another reason then.
std::vector<Request> requestsOf(const Played& played) {
    static const std::regex id("/[0-9]+(?=/|$)"), stranger("(outgoing_messages)/.+");
    std::vector<Request> requests;
    std::map<std::string, int> times;
    std::set<std::string> known;
    for (std::size_t i = 0; i < played.requests.size(); ++i) {
        const std::string entry = played.requests[i], route = entry.substr(0, entry.rfind(' '));
        const int earlier = times[route]++;
        std::string name = std::regex_replace(std::regex_replace(route, id, "/*"), stranger, "$1/*");
        if (earlier) name += " #" + std::to_string(earlier + 1);
        if (i < played.before || name.find("/analytics/") != name.npos || !known.insert(name).second)
            continue;
        requests.push_back({name, R"("route": ")" + route + R"( ", "after": )" + std::to_string(earlier)});
    }
    return requests;
}

/// Each difference is told once, where it shows first.
std::string differences(const Played& expected, const Played& played) {
    constexpr int enough = 9;
    std::string text;
    std::set<std::pair<std::string, int>> told;
    for (std::size_t i = 0; i < expected.sights.size(); ++i) {
        const auto& [place, lines] = expected.sights[i];
        if (i >= played.sights.size()) return text + "  " + place + " isn't reached\n";
        Lines missing = lines;
        for (const auto& [line, count] : played.sights[i].second) missing[line] -= count;
        std::erase_if(missing,
                      [&](const auto& entry) { return !entry.second || !told.insert(entry).second; });
        int count = 0;
        for (const auto& [line, times] : missing)
            if (++count <= enough)
                text += "  " + place + (times > 0 ? " lacks " : " also has ") + line
                        + (std::abs(times) > 1 ? ", " + std::to_string(std::abs(times)) + " times\n" : "\n");
        if (count > enough) text += "  " + place + ": " + std::to_string(count - enough) + " more\n";
    }
    return text;
}

std::string orderFor(const Request& request, const std::string& failure) {
    return R"({"fault": {)" + request.route + ", " + failure + "}}";
}

/// Fails several requests at the same time whose loss the game once didn't make good.
TEST(Recovery, SampleOfOneLogIn) {
    constexpr int calm = 30;
    const Story& member = STORIES[1];
    std::vector<std::string> faults;
    for (const char* route : {"/sales", "/summary", "/stats", "/spindlex_progressions", "/incoming_messages"})
        faults.push_back(R"({"fault": {"route": ")" + std::string(route)
                         + R"(", "times": 3, "status": 503}})");
    EXPECT_EQ(differences(Played(member, {}, calm), Played(member, faults, calm)), "");
}

TEST(Recovery, DISABLED_FromWhatItIsGiven) {
    const auto given = [](const char* name) {
        return std::string(std::getenv(name) ? std::getenv(name) : "");
    };
    const std::string name = given("RECOVERY_STORY"), chosen = given("RECOVERY_REQUEST"),
                      way = given("RECOVERY_FAILURE");
    bool isKnown = false;
    for (const Story& story : STORIES) {
        if (!name.empty() && story.name() != name) continue;
        const Played expected(story);
        for (const Request& request : requestsOf(expected)) {
            if (chosen.empty()) std::cout << "request\t" << story.name() << '\t' << request.name << std::endl;
            isKnown |= chosen.empty();
            if (chosen != request.name) continue;
            for (const auto& [failure, orders] : FAILURES) {
                if (!way.empty() && failure != way) continue;
                isKnown = true;
                const std::string fault = orderFor(request, orders);
                const std::string text = differences(expected, Played(story, {fault}));
                std::cout << (text.empty() ? "same\t" : "DIFFERS\t") << story.name() << ": " << request.name
                          << ", " << failure << std::endl;
                if (!text.empty()) std::cout << "  servers " << fault << '\n' << text << std::endl;
            }
        }
    }
    EXPECT_TRUE(isKnown) << "No story sends such a request, or there is no such failure";
}

} // namespace
} // namespace bingo
