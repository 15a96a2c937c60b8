#include "practice/Routes.h"

namespace practice {

// Paths begin with the service: main, second and multi are the three back ends of the game. [name] stands for
// one part of the path, a star at the end for all the rest.
const std::vector<Route> routes = {
    // The main game service
    {"GET", "main/now", Signed, now},
    {"GET", "main/stores/[store]/settings", Open, allSettings},
    {"GET", "main/stores/[store]/settings/[id]", Open, setting},
    {"GET", "main/patterns", Signed, catalogue},
    {"GET", "main/rewards", Signed, catalogue},
    {"GET", "main/stores/[store]/rooms", Signed, catalogue},
    {"GET", "main/bots", Signed, catalogue},
    {"GET", "main/bots/[id]", Signed, bot},
    {"GET", "main/levels", Signed, catalogue},
    {"GET", "main/powerups", Signed, catalogue},
    {"GET", "main/goods_bundles", Signed, catalogue},
    {"GET", "main/collection_items", Signed, catalogue},
    {"GET", "main/stores/[store]/end_round_offers_goods", Signed, catalogue},
    {"GET", "main/zorvik_board_special_events", Signed, catalogue},
    {"GET", "main/zorvik_board_special_events/[id]", Signed, boardEvent},
    {"GET", "main/info", Signed, appInfo},
    {"GET", "main/users", Signed, users},
    {"GET", "main/card_purchases", Signed, cardPurchases},
    {"GET", "main/results/[id]", Signed, result},
    {"POST", "main/clientlogs/*", Open, clientLog},

    {"POST", "main/users/[user]/login", Open, logIn},
    {"POST", "main/users/[user]/fb_token", Open, logIn},
    {"GET", "main/users/[user]", Signed, inventory},
    {"POST", "main/users/[user]/update", Signed, update},
    {"POST", "main/users/[user]/daily_reward", Signed, dailyReward},
    {"GET", "main/users/[user]/summary", Signed, summary},
    {"GET", "main/users/[user]/powerups", Signed, powerups},
    {"GET", "main/users/[user]/stats", Signed, stats},
    {"GET", "main/users/[user]/connection", Signed, connection},
    {"POST", "main/users/[user]/tutorial_completions", Signed, tutorial},
    {"GET", "main/users/[user]/friends_leaderboard", Signed, leaderboard},

    {"POST", "main/users/[user]/goods_bundle_purchases", Signed, buyBundle},
    {"GET", "main/users/[user]/collection_items", Signed, collectionItems},
    {"GET", "main/users/[user]/collection_completions", Signed, collectionCompletions},
    {"POST", "main/users/[user]/collection_completions", Signed, claimSuite},
    {"POST", "main/users/[user]/google_orders", Signed, googleOrder},
    {"POST", "main/users/[user]/apple_orders", Signed, appleOrder},
    {"POST", "main/users/[user]/amazon_orders", Signed, amazonOrder},
    {"PUT", "main/[namespace]/orders/[payment]", Signed, canvasOrder},

    {"POST", "main/users/[user]/chest_openings", Signed, openLocks},
    {"GET", "main/users/[user]/spindlex_progressions", Signed, meters},
    {"GET", "main/users/[user]/spindlex_progressions/[room]", Signed, meter},
    {"POST", "main/users/[user]/spindlex_progressions/[room]/purchases", Signed, fillMeter},
    {"POST", "main/users/[user]/spindlex_spin", Signed, spin},
    {"POST", "main/users/[user]/spindlex_spin_purchases", Signed, buySpin},
    {"POST", "main/users/[user]/spindlex_reward", Signed, claimSpin},
    {"POST", "main/users/[user]/zorvik_board_drop_chip", Signed, dropChip},

    {"POST", "main/users/[user]/outgoing_messages", Signed, sendMessage},
    {"GET", "main/users/[user]/outgoing_messages/[friend]", Signed, sentMessages},
    {"GET", "main/users/[user]/incoming_messages", Signed, messages},
    {"POST", "main/users/[user]/incoming_message_claims", Signed, claimMessage},
    {"POST", "main/users/[user]/rewardable_links/[link]", Signed, visitLink},

    // The second service: accounts, sales, ads, versions
    {"POST", "second/guest_user_registrations", Open, registerGuest},
    {"GET", "second/facebook_users/[id]", Open, socialUser},
    {"GET", "second/applications/[app]/ads", Signed, catalogue},
    {"GET", "second/applications/[app]/stores/[store]/sales", Signed, sales},
    {"POST", "second/applications/[app]/users/[user]/nonce", Signed, nonce},
    {"POST", "second/applications/[app]/platforms/[store]/version_validations", Open, version},
    {"GET", "second/applications/[app]/stores/[store]/maintenance", Open, maintenance},

    // The multiplayer service; the first ping goes to its host alone
    {"GET", "info", Open, gameInfo},
    {"GET", "multi/info", Open, gameInfo},
    {"GET", "multi/config", Open, gameConfig},
    {"GET", "multi/rooms/[room]", Open, roomInfo},

    // The analytics service
    {"POST", "analytics/track", Open, track},

    // Files and pictures
    {"GET", "zq/mobile/assets/[version]/*", Open, content},
    {"GET", "media/*", Open, picture},
    {"GET", "pages/[id]", Open, webPage},

    // The social network: its log-in page and what the game asks of its API
    {"GET", "social/v2.2/dialog/oauth", Open, socialLogIn},
    {"GET", "social/v2.2/oauth/access_token", Open, socialToken},
    {"GET", "social/v2.2/me/permissions", Open, socialPermissions},
    {"GET", "social/v2.2/me/friends", Open, socialFriends},
    {"GET", "social/v2.2/me/invitable_friends", Open, invitableFriends},
    {"POST", "social/v2.2/me/apprequests", Open, appRequest},
    {"GET", "social/v2.2/[id]", Open, socialProfile},
    {"GET", "social/v2.2/[id]/picture", Open, picture},
};

} // namespace practice
