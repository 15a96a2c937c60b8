#pragma once

#include "practice/BackEnds.h"

namespace practice {

using Answer = Json(Call&);
using Page = Reply(Call&);

// Catalogues.cpp: what is the same for everybody
Answer now, allSettings, setting, bot, boardEvent, version, maintenance, appInfo, gameConfig, roomInfo,
    gameInfo, sales;
Page catalogue;

// Accounts.cpp: guests, log-in, the social network
Answer registerGuest, socialUser, socialProfile, socialPermissions, socialFriends, invitableFriends,
    socialToken, appRequest;
Page logIn, socialLogIn;

// Players.cpp: balances, statistics, results of rounds
Answer inventory, update, dailyReward, summary, powerups, stats, connection, tutorial, users, cardPurchases,
    result, leaderboard, clientLog, track;

// Stores.cpp: bundles, collections
Answer buyBundle, collectionItems, collectionCompletions, claimSuite;

// Orders.cpp: purchases for money
Answer nonce, googleOrder, appleOrder, amazonOrder, canvasOrder;

// Prizes.cpp: mystery locks, the wheel, the chip board
Answer openLocks, meters, meter, fillMeter, spin, buySpin, claimSpin, dropChip;

// Mail.cpp: gifts and reward links
Answer sendMessage, sentMessages, messages, claimMessage, visitLink;

// Content.cpp: files to download, pictures, and the pages about the game
Page content, picture, webPage;

Json granted(const Loot& loot);                    // as the game reads what it got
Loot offered(const Json& payload);                 // what a bundle, a sale or a reward link gives
Loot buy(Call& call, const std::string& bundleId); // refuses who can't pay

} // namespace practice
