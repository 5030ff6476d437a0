#pragma once

/// The stored options. A row: type, name, key, default value. Don't correct misspelt keys: players' devices have values
/// stored under them.
#define USER_OPTIONS(ROW)                                                                                        \
    ROW(bool, Sound, "UserSettings_sound", true)                                                                 \
    ROW(int, BgmVolume, "UserSettings_bgmVolume", DefaultVolume(&SoundConfigSetting::BGSetting)) /* percent */   \
    ROW(int, SfxVolume, "UserSettings_sfxVolume", DefaultVolume(&SoundConfigSetting::SESetting))                 \
    ROW(bool, UseCV, "UserSettings_useCV", true)                                                                 \
    ROW(int, Cv2DVolume, "UserSettings_cv2DVolume", DefaultVolume(&SoundConfigSetting::IllustrationSetting))     \
    ROW(int, Cv3DVolume, "UserSettings_cv3DVolume", DefaultVolume(&SoundConfigSetting::CharSetting))             \
    ROW(bool, FloatingJoystick, "UserSettings_floatingJoystick", Edition() != ProjectType::Halden_Japan)         \
    ROW(int, ScreenMode, "UserSettings_screenMode", 0)                                                           \
    ROW(bool, ShowOtherPlayerDamage, "UserSettings_showOtherPlayerDamage", true)                                 \
    ROW(int, EffectQualitySetting, "UserSettings_effectQualitySetting", 1) /* 0 high, 1 middle, 2 low */         \
    ROW(int, VFXQualitySetting, "VFXQualitySetting", 1)                    /* 0 high, 1 middle, 2 low */         \
    ROW(int, FrameLockSetting, "FrameLockSetting", 1)                      /* 30 + 15 * this, in fps */          \
    ROW(bool, ShowOtherPlayerEffect, "UserSettings_showOtherPlayerEffect", true)                                 \
    ROW(bool, AllowInvitation, "UserSettings_allowInvitation", true)                                             \
    ROW(bool, AllowDungeonInvitation, "UserSettings_allowDungeonInvitation", true)                               \
    ROW(bool, AllowPartyInvitation, "UserSettings_allowPartyInvitation", true)                                   \
    ROW(bool, AllowHouseInvitation, "UserSettings_allowHouseInvitation", true)                                   \
    ROW(bool, UsePushAlarm, "UserSettings_usePushAlarm", true)                                                   \
    ROW(bool, StoredVibration, "UserSettings_useVibration", true) /* read it with UseVibration */                \
    ROW(bool, AllowEventPush, "UserSettings_allowEventPush", true)                                               \
    ROW(bool, AllowInvenPush, "UserSettings_allowInvenPush", true)                                               \
    ROW(bool, AllowNightVibration, "UserSettings_allowNightVibration", true)                                     \
    ROW(bool, AllowBluetoothSearch, "UserSettings_allowBluetoothSearch", true)                                   \
    ROW(bool, AllowBluetoothTargetAvailable, "UserSettings_allowBluetoothTargetAvailabel", true)                 \
    ROW(int, AllowAutoPotion, "AllowAutoPotion", 2) /* 0 never, 1 in auto fight, 2 always */                     \
    ROW(bool, AllowItemRootingPush, "UserSettings_allowItemRootingPush", true) /* others' drops in the chat */   \
    ROW(bool, TutoPlay, "UserSettings_TutorialPlay", true)                                                       \
    ROW(bool, IsProcessQuestAuto, "UserSettings_IsProcessQuestAuto", false)                                      \
    ROW(bool, IsPowerSavingModeEnable, "UserSettings_IsPowerSavingModeEnable", true)                             \
    ROW(bool, AllowAvoidBoss, "UserSettings_allowAvoidBoss", false)                                              \
    ROW(bool, ShowOutlineEffect, "UserSettings_showOutlineEffect", DefaultOutline())                             \
    ROW(int, nAllowAttackShake, "UserSettings_nAllowAttackShake", 0) /* 0 low, 1 middle, 2 high */               \
    ROW(bool, SkipPackageAD, "PackageAD_isOpen", false)                                                          \
    ROW(std::string, PackageADLink, "PackageAD_Link", "")                                                        \
    ROW(std::string, PackageADDate, "PackageAD_Date", "")                                                        \
    ROW(bool, HotPackageNotSeenToday, "HotPackage_NotSeenToday", false)                                          \
    ROW(std::string, HotPackageDateTime, "HotPackage_Date", "")
