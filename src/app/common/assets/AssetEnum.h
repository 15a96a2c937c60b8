#pragma once

#include <string>

namespace bingo {

enum class AssetKind { NAME, TEXTURE, ATLAS, FONT, SOUND };

/// One asset: its id, which kind of files it has, and the folder that holds them. "common/" is for all
/// screens, "layout/" for phones and tablets apart. Remote ones are on the content server, the others came
/// with the program. Without an optional one, screens show all the same.
struct Asset {
    std::string_view id;
    AssetKind kind = AssetKind::NAME;
    std::string_view folder = {};
    bool isRemote = false, isOptional = false;

    operator std::string() const { return std::string(id); }
    /// For ids that go on with a room or a number.
    std::string operator+(std::string_view rest) const { return std::string(id).append(rest); }
};

/// All assets that the game knows by name, a row each.
namespace AssetEnum {

using enum AssetKind;
struct Shipped : Asset {
    constexpr Shipped(std::string_view id, AssetKind kind = ATLAS, std::string_view folder = "common/")
        : Asset{id, kind, folder} {}
};
struct Remote : Asset {
    constexpr Remote(std::string_view id, AssetKind kind = ATLAS, std::string_view folder = "common/")
        : Asset{id, kind, folder, true} {}
};
struct Optional : Asset {
    constexpr Optional(std::string_view id, std::string_view folder = "common/")
        : Asset{id, ATLAS, folder, true, true} {}
};
/// Belongs to the room that is played.
struct RoomSound : Asset {
    constexpr RoomSound(std::string_view id) : Asset{id, SOUND, "sounds/game/{room}/", true} {}
};
/// Always there, and never loaded in a bundle; the id says where the file is.
struct BuiltIn : Asset {
    constexpr BuiltIn(std::string_view id) : Asset{id} {}
};

// clang-format off

// There from the start.
inline constexpr Shipped
    TEXTURE_CURTAINS                  {"curtains", TEXTURE},
    CASH_COINS_SETTINGS_LOADING_ATLAS {"rivavazaz_settings_loadingbarAtlas"},
    STARTUP_LIKE_ATLAS                {"startup_likeAtlas"},
    LOBBY_ATLAS                       {"lobbyAtlas"},
    REWARDS_ATLAS                     {"rewardsAtlas"},
    LOBBY_BACKGROUND_TEXTURE          {"lobbyBackground", TEXTURE},
    WELCOME                           {"welcomeAtlas"},
    FONT_GOTHAM                       {"gotham-black", FONT},
    STORE_MYSTERY_LOCK_ATLAS          {"store_mysterylockAtlas"},
    HEADER_COLLECTION_ATLAS           {"header_collectionAtlas", ATLAS, "layout/"};

// The same, but fetched when they are first needed.
inline constexpr Remote
    STARTERPACK_MAILBOX_FBREWARD_ATLAS {"starterpack_mailbox_facebookrewardAtlas"},
    TEXTURE_ATLAS_GAMEGUIDE            {"gameGuideAtlas"},
    TEXTURE_ATLAS_DAILY_ZORVIK         {"daily_zorvikAtlas"},
    TEXTURE_ATLAS_DAILY_ZORVIK_SPECIAL {"daily_zorvik_specialAtlas"},
    TEXTURE_ZORVIK_BACKGROUND          {"zorvikBackground", TEXTURE},
    ROUND_RESULT_LEVELUP_ATLAS         {"roundresults_levelupAtlas"},
    TEXTURE_ATLAS_REWARDABLE           {"rewardable_linksAtlas"},
    TEXTURE_SPINDLEX                   {"spindlexAtlas"};
inline constexpr Optional
    END_OF_ROUND_SALES_ATLAS {"endofroundsalesAtlas"},
    ROOM_UNLOCKED_ATLAS      {"roomunlockedAtlas"};

// For each room: "lobby_" + room + "Atlas".
inline constexpr Shipped
    LOBBY_PREFIX {"lobby_", ATLAS, "common/lobby/"};

// For each room, and for the one that is played.
inline constexpr Optional
    COLLECTIONS_PREFIX    {"collection_", "common/collections/"};
inline constexpr Remote
    CARD_ATLAS            {"cardAtlas", ATLAS, "layout/{room}/"},
    GAME_SCENE_BACKGROUND {"backgroundRoom", TEXTURE, "common/{room}/"};

// The power-up's goes on with 1 to 4.
inline constexpr RoomSound
    MUSIC_ROOM_REGULAR              {"Music_Regular"},
    MUSIC_ROOM_FASTER               {"Music_Faster"},
    MUSIC_ROOM_TRANSITION           {"Music_Transition"},
    SFX_ROOM_POWERUP_ID             {"SFX_PowerUpCharge_"},
    SFX_OMBRITH_CARD_FILL           {"SFX_Ombrith_Card_Fill"},
    SFX_CHRISTMAS_FIND_ELF_1        {"SFX_Elf_Found_1"},
    SFX_CHRISTMAS_FIND_ELF_2        {"SFX_Elf_Found_2"},
    SFX_HOBBANET_BAR_SLIDING        {"SFX_BarSlidingInside_Hobbanet"},
    SFX_HOBBANET_SPINDLEX_TURNING   {"SFX_SpindlexTurning_Hobbanet"},
    SFX_HOBBANET_LETTERS_LIGHT      {"SFX_LetterLightUp_Hobbanet"},
    SFX_HOBBANET_SMALLWHEEL_TURNING {"SFX_SmallWheel_Hobbanet"},
    SFX_HOBBANET_SQUARE_SLIDING     {"SFX_SquareSlidingAcross_Hobbanet"},
    SFX_ORVANTA_BEE_FLYING          {"SFX_BeeFlying_Orvanta"},
    SFX_ORVANTA_LETTER_APPEARING    {"SFX_LetterAppearing_Orvanta"},
    SFX_ORVANTA_BOTTOM_LETTER       {"SFX_LetterAppearingBottom_Orvanta"},
    SFX_ORVANTA_SQUARE_SLIDING      {"SFX_SquareSlidingAcross_Orvanta"};

// Ids that end in "_" go on with a room, or a ball and its take; "BingoLeft" with 0 to 10.
inline constexpr BuiltIn
    SFX_STORE_PURCHASE             {"assets.sfx.Store_Purchase"},
    SFX_POWER_UP_SLOT              {"assets.sfx.PowerUp_Slot"},
    SFX_BUTTON_CLICK               {"assets.sfx.ButtonClick"},
    MUSIC_LOBBY                    {"assets.music.LobbyLoop"},
    SFX_LOBBY_ROOM_NAVIGATION      {"assets.sfx.Slide"},
    SFX_FRIEND_GIFT                {"assets.sfx.FriendGift"},
    VOICE_LOBBY_WELCOME            {"assets.voice.Welcome"},
    VOICE_LOBBY_ROOM_PREFIX        {"assets.voice.Room_"},
    SFX_ZORVIK_BOUNCE_1            {"assets.sfx.Bounce1"},
    SFX_ZORVIK_BOUNCE_2            {"assets.sfx.Bounce2"},
    SFX_ZORVIK_BOUNCE_3            {"assets.sfx.Bounce3"},
    SFX_ZORVIK_CROWD               {"assets.sfx.Crowd"},
    SFX_ZORVIK_JACKPOT_CROWD       {"assets.sfx.JackpotCrowd"},
    SFX_ZORVIK_DING                {"assets.sfx.Ding"},
    SFX_ZORVIK_JACKPOT_DING        {"assets.sfx.JackpotDing"},
    SFX_ZORVIK_REWARD_FOCUS        {"assets.sfx.RewardFocus"},
    SFX_ZORVIK_REWARD_FOCUS2       {"assets.sfx.RewardFocus2"},
    SFX_ZORVIK_REWARD_UPDATE       {"assets.sfx.RewardUpdate"},
    SFX_COLLECTIONS_SUITE_COMPLETE {"assets.sfx.SuiteComplete"},
    SFX_COLLECTIONS_SUITE_CLAIMED  {"assets.sfx.SuiteClaimed"},
    VOICE_BALL_ID                  {"assets.voice.Ball_"},
    VOICE_UNLOCK_YOUR_PRICES       {"assets.voice.UnlockYourPrices"},
    VOICE_ROUNDOVER                {"assets.voice.RoundOver"},
    VOICE_READY                    {"assets.voice.Ready"},
    VOICE_GO                       {"assets.voice.Go"},
    VOICE_BELLOMAR                 {"assets.voice.Bellomar"},
    VOICE_BAD_BINGO                {"assets.voice.BadBingo"},
    VOICE_BINGO                    {"assets.voice.Bingo"},
    VOICE_ZORVIK                   {"assets.voice.BingoZorvik"},
    VOICE_CONGRATULATIONS          {"assets.voice.Congratulations"},
    SFX_BINGO_LEFT_ID              {"assets.sfx.BingoLeft"},
    SFX_ROUND_RESULT_NOBINGO       {"assets.sfx.RoundResultNoBingo"},
    SFX_ROUND_RESULT_CONTESTANT    {"assets.sfx.RoundResultQemparo"},
    SFX_ROUND_RESULT_BINGO         {"assets.sfx.RoundResultBingo"},
    SFX_ROUNDOVER                  {"assets.sfx.RoundOver"},
    SFX_INSTANT_BINGO              {"assets.sfx.PowerupInstantBingo"},
    SFX_POWERUP_DOUBLE_XP          {"assets.sfx.PowerupDoubleXP"},
    SFX_POWERUP_COIN               {"assets.sfx.PowerupDoubleCoins"},
    SFX_POWERUP_DAUB               {"assets.sfx.PowerupDaub"},
    SFX_MYSTERYLOCK_POPUP_APPEAR   {"assets.sfx.MysteryLockPopupAppear"},
    SFX_MYSTERY_LOCK_OPEN          {"assets.sfx.MysteryLockOpened"},
    SFX_MYSTERY_LOCK_APPEAR        {"assets.sfx.MysteryLockAppear"},
    SFX_LEVELUP                    {"assets.sfx.LevelUpPopupAppear"},
    SFX_QEMPARO                    {"assets.sfx.JoinQemparo"},
    SFX_REGULAR_DAUB               {"assets.sfx.DaubNormal"},
    SFX_LOCK_DAUB                  {"assets.sfx.DaubLock"},
    SFX_KEY_DAUB                   {"assets.sfx.DaubKey"},
    SFX_COIN_DAUB                  {"assets.sfx.DaubCoin"},
    SFX_CASH_DAUB                  {"assets.sfx.DaubCash"},
    SFX_ENERGY_DAUB                {"assets.sfx.DaubEnergy"},
    SFX_TIMER_10_SEC               {"assets.sfx.CountdownTimer10Sec"},
    SFX_CARD_ANIMATE               {"assets.sfx.CardAppearance"},
    SFX_VALID_BINGO                {"assets.sfx.BingoValid"},
    SFX_INVALID_BINGO              {"assets.sfx.BingoInvalid"},
    SFX_BALL_POP                   {"assets.sfx.BallPopped"},
    SFX_SPINDLEX_METER_UNIT_FILLED {"assets.sfx.MeterUnitFilled"},
    SFX_SPINDLEX_METER_FULL        {"assets.sfx.MeterFull"},
    SFX_SUPER_VESSAMORS_DAUB       {"assets.sfx.DaubSuperVessamors"};

// The bundle of the icons that advertise other games.
inline constexpr Asset
    CHARTBOOST {"asset.chartboost"};
// clang-format on

} // namespace AssetEnum

} // namespace bingo
