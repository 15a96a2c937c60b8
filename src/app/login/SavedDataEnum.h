#pragma once

#include "platform/files/Store.h"

namespace bingo {

/// The keys of the records that last from run to run, encrypted:
/// `store->save(SavedDataEnum::FREE_CHIP_FIRE_DATE, record)`.
struct SavedDataEnum {
    static constexpr std::string_view SAVED_SOUND_SETTINGS_ID = "varno_kuvo_bingo_soundSettingsData",
                                      SAVED_PUSH_NOTIF_ID = "varno_kuvo_bingo_pushNotifData",
                                      BLOCK_LOCAL_NOTIFICATION = "varno_kuvo_bingo_blockLocalNotification",
                                      FREE_CHIP_FIRE_DATE = "varno_kuvo_bingo_freeChipFireDate",
                                      USER_DATA = "varno_kuvo_bingo_userData",
                                      BACKUP_USER_DATA = "varno_kuvo_bingo_userData_backup",
                                      REGISTRATION = "varno_kuvo_bingo_registration";
};

} // namespace bingo
