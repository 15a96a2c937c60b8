/*
 * Creates player accounts, logs players in and plays the part of the social network that an
 * account can be tied to. A guest registers with a token and logs in with the same one. A member
 * takes three steps: socialLogIn stores a code for the chosen person, socialToken swaps it for an
 * access token, and logIn ties the person to an account by that token. The maps socialCodes and
 * socialTokens carry the person's id from step to step.
 */
#include "practice/answers/Answers.h"

#include "platform/core/Secure.h"

#include <algorithm>

namespace practice {

namespace {

Json person(Call& call, const std::string& id) {
    for (const Json& row : call.home.rows("people"))
        if (row["id"] == id)
            return {{"id", id}, {"first_name", row["first_name"]}, {"last_name", row["last_name"]}};
    throw Refusal{404, {{"error", {{"message", "There is no such person"}}}}};
}

// An account that isn't tied to the network has an empty facebookId, so an empty id could match
// one; it gives null instead. The pointer leads into world.accounts.
Account* ownerOf(World& world, const std::string& facebookId) {
    const auto found = std::ranges::find(world.accounts, facebookId,
                                         [](const auto& entry) { return entry.second.facebookId; });
    return facebookId.empty() || found == world.accounts.end() ? nullptr : &found->second;
}

// Whose access token a request to the social network carries.
std::string visitor(Call& call) {
    const auto found = call.home.socialTokens.find(call["access_token"]);
    if (found == call.home.socialTokens.end())
        throw Refusal{401, {{"error", {{"message", "The access token is not valid"}}}}};
    return found->second;
}

// Only a page on this machine may be given a token.
bool isLocal(std::string_view address) {
    if (!address.starts_with("http://127.0.0.1:") && !address.starts_with("http://localhost:")) return false;
    // Searching from 5 skips the colon of "http:" and finds the one before the port, which leaves,
    // for example, 8080/done. The digits end at 4, where only a slash or the end may follow, so
    // 8080@host is refused.
    address.remove_prefix(address.find(':', 5) + 1);
    const auto path = std::min(address.size(), address.find_first_not_of("0123456789"));
    // Spaces, line breaks and bytes outside ASCII are refused because the address is sent back in
    // a redirect.
    const bool isPlain =
        std::ranges::all_of(address, [](char letter) { return letter > ' ' && letter <= '~'; });
    return isPlain && path > 0 && (path == address.size() || address[path] == '/');
}

} // namespace

Json registerGuest(Call& call) {
    const std::string token = call["auth_token"];
    if (token.empty()) throw Refusal{403};
    Account* account = call.world.byToken(token); // a repeated request
    if (!account) account = &call.world.join(token);
    return {{"user",
             {{"id", account->id},
              {"link", call.home.url + "/players/" + account->id},
              {"first_name", "Guest"},
              {"last_name", account->id}}},
            {"auth_token", token}};
}

// A guest logs in with the token of the registration, a member of the social network with an access token.
// The latter may name the network's id instead of a player's, or a guest account that the member wants to
// keep.
Reply logIn(Call& call) {
    const std::string user = call.path["user"], token = call["oauth_token"];
    Account* account = call.world.byId(user);
    int status = 200;
    if (const auto member = call.home.socialTokens.find(token); member != call.home.socialTokens.end()) {
        Account* owner = ownerOf(call.world, member->second);
        if (user == member->second) {
            // The path holds the network's id here, so the member gets the account already tied to
            // it or a new one, and 301 goes out with the player's id.
            account = owner ? owner : &call.world.join();
            status = 301;
        } else if (owner && owner != account) {
            // A member who owns player 12 and asks for player 15 gets 409 with 12, which keeps one
            // network id from landing on two accounts.
            throw Refusal{409, {{"conflicting_user_id", owner->id}}};
        } else if (!account || (!owner && !account->facebookId.empty())) {
            // A member who owns no account yet can only take an existing one without a facebookId.
            throw Refusal{403};
        }
        account->facebookId = member->second;
    } else if (!account || token.empty() || token != account->guestToken) {
        // An empty token is refused by itself, as it could equal an empty guestToken.
        throw Refusal{403};
    }
    account->token = token;
    call.home.welcome(*account);
    return {status, Json{{"user_id", account->id}}.dump()};
}

Json socialUser(Call& call) {
    Account* owner = ownerOf(call.world, call.path["id"]);
    if (!owner) throw Refusal{404};
    return {{"user", {{"id", owner->id}}}};
}

// The log-in page: a click on a name goes back to the game with a code for a token.
Reply socialLogIn(Call& call) {
    const std::string back = call["redirect_uri"], chosen = call["person"];
    if (!isLocal(back)) throw Refusal{400, {{"error", "redirect_uri"}}};
    if (!chosen.empty()) {
        const std::string code = platform::uniqueId();
        // The right side runs first, so an unknown person throws 404 before a code is stored.
        call.home.socialCodes[code] = person(call, chosen)["id"];
        return {302, "", "text/plain",
                back + (back.find('?') == back.npos ? "?" : "&") + "code=" + code
                    + "&state=" + platform::percentEncoded(call["state"])};
    }
    std::string page =
        "<!doctype html><meta charset=utf-8><title>Log in</title><style>body{font:22px sans-serif;"
        "max-width:24em;margin:2em auto}a{display:block;padding:.5em}</style><h1>Who are you?</h1>";
    // The links start with ?, so a click comes back to this page with person added. The encoding
    // keeps an & in the address or the state from starting a new field.
    for (const Json& row : call.home.rows("people"))
        page += "<a href=\"?redirect_uri=" + platform::percentEncoded(back) + "&state="
                + platform::percentEncoded(call["state"]) + "&person=" + row["id"].get<std::string>() + "\">"
                + row["first_name"].get<std::string>() + " " + row["last_name"].get<std::string>() + "</a>";
    return {200, page, "text/html"};
}

Json socialToken(Call& call) {
    // Taking the code out of the map makes it work once; a second try gets 400.
    const auto code = call.home.socialCodes.extract(call["code"]);
    if (!code) throw Refusal{400, {{"error", {{"message", "The code is not valid"}}}}};
    return {{"access_token", call.home.socialToken(code.mapped())},
            {"token_type", "bearer"},
            {"expires_in", 5184000}};
}

Json socialProfile(Call& call) {
    const std::string me = visitor(call), id = call.path["id"];
    return person(call, id == "me" ? me : id);
}

Json socialPermissions(Call& call) {
    // Called only to refuse an unknown token.
    visitor(call);
    const Json friends = {{"permission", "user_friends"}, {"status", "granted"}};
    return {{"data", Json::array({friends})}};
}

namespace {

// Here everybody knows everybody.
Json friends(Call& call, bool whoPlay) {
    const std::string me = visitor(call);
    Json list = Json::array();
    for (const Json& row : call.home.rows("people")) {
        const std::string id = row["id"];
        // Leaves out the visitor, then keeps the people with an account if whoPlay is set, those
        // without one if not.
        if (id == me || bool(ownerOf(call.world, id)) != whoPlay) continue;
        list.push_back(person(call, id));
        if (!whoPlay)
            list.back()["picture"]["data"]["url"] = call.home.url + "/social/v2.2/" + id + "/picture";
    }
    return {{"data", list}};
}

} // namespace

Json socialFriends(Call& call) { return friends(call, true); }
Json invitableFriends(Call& call) { return friends(call, false); }

Json appRequest(Call& call) {
    visitor(call);
    return {{"request", platform::uniqueId()}, {"to", Json::array({call["to"]})}};
}

std::string BackEnds::socialToken(const std::string& facebookId) {
    // The map is keyed by token, so finding a person takes a scan of its values. Somebody who logs
    // in again gets the same token as before.
    const auto known =
        std::ranges::find(socialTokens, facebookId, [](const auto& entry) { return entry.second; });
    if (known != socialTokens.end()) return known->first;
    return socialTokens.emplace(platform::uniqueId(), facebookId).first->first;
}

} // namespace practice
