/*
 * Answers the game's requests for advertisements from the local servers' list of games. ads()
 * builds what is left on each request, leaving out those marked in kept, and both getData and
 * getBatchData draw on it. A call of showedAdData sets that mark and saves it, which ends the ad
 * for later runs too.
 */
#include "practice/BackEnds.h"
#include "practice/phone/Service.h"

namespace practice::phone {

namespace {

/// Advertises the made-up games of other_games.json, each until the player has followed its link.
class CrossPromotion final : public Service {
    void start() override {
        answer("getData", [this](const Arguments&) {
            const Json::List left = ads();
            // One ad at a time, the first in the file's order that is left. The next comes up only
            // when this one is marked.
            notify("AD_RECEIVED",
                   left.empty() ? Json::parse(R"({"status": 404, "message": "No ads"})") : left[0]);
        });
        answer("getBatchData", [this](const Arguments& given) {
            Json::List left = ads();
            // Only ever shortens the list: with 3 left, a wish for 5 gives 3, and one for -1 gives
            // none.
            left.resize(std::min<std::size_t>(left.size(), std::max(given[1].integer(), 0)));
            notify("AD_BATCH_RECEIVED", left);
        });
        answer("showedAdData", [this](const Arguments& given) {
            kept.member(given[0].text()) = true;
            save();
            notify("AD_DATA_SHOWN", Json::parse(R"({"status": 200})"));
        });
    }

    Json::List ads() const {
        BackEnds& servers = phone().servers;
        const Json games = Json::parse(servers.file("other_games"));
        Json::List left;
        for (const Json& game : games["other_games"].items()) {
            const std::string id = game["id"].text();
            if (kept[id].flag()) continue;
            Json& ad = left.emplace_back();
            ad.member("status") = 200;
            ad.member("ad_id") = id;
            ad.member("name") = game["name"];
            ad.member("link") = servers.url + "/pages/other_games";
            ad.member("more_apps").member("featured_text") = game["text"];
            ad.member("more_apps").member("button_text") = "Free";
            // The three sizes share one picture.
            for (const auto size : {"sm", "md", "lg"})
                ad.member("icons").member(size) = servers.url + "/media/games/" + id + ".png";
        }
        return left;
    }
};

const Installed crossPromotion = install<CrossPromotion>("cross_promotion", "varno.chartboost.AirChartBoost");

} // namespace

} // namespace practice::phone
