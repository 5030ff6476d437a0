/*
 * Integer enums that name what the tracking settings refer to: a tracker, a game event, a tutorial
 * step or a stage of the battle tutorial. The numbers are written out, so a new entry can stand
 * anywhere in its list without shifting the others. The rows in AdjustSetting start at 0, which is
 * a real entry in the three event enums: SplashImage, Control and Talk1.
 */
#pragma once
#include "ground/core/NamedEnum.h"

// With None as 0, a TrackerSetting whose InAppTracker isn't filled in stands for no tracker.
NAMED_ENUM(InAppTrackerType, int, None = 0, Adjust = 1)

/// Events that are reported without further details.
NAMED_ENUM(InAppEventType, int,
    SplashImage = 0, TermsAgree = 1, SignUp = 2, PatchComplete = 3, EnterSelectCharacter = 4, CreateCharacter = 5,
    StartGame = 6, BattleTutorialStart = 7, BattleTutorialComplete = 8, EnterWorldZone = 9, TutorialReward = 10,
    LevelUp = 11, QuestAccept = 12, QuestComplete = 13, EnterPackageShop = 14, EnterCashShop = 15, EnterGacha = 16,
    EnterMyRoom = 17, Purchase = 18, SnsShare = 19, SnsInvite = 20, NameChangeClick = 21, NameChangeComplete = 22,
    BeginnerPackageClick = 23, StartClick = 24, PatchPopupClick = 25, DataLoadComplete = 26, FreeNameChange = 27,
    PaidNameChange = 28, FreeHotTime = 29, PaidHotTime = 30, ConnectReward = 31, ShowPatchDownloadPopup = 32,
    DownloadVoiceFromLogin = 33, DownloadVoiceFromSetting = 34, NameChangeGuideCancel = 35,
)

NAMED_ENUM(eTutorialStep, int,
    Control = 0, NpcAuto = 1, ItemEquip = 2, ItemEnchant = 3, AfterItemEnchant = 4, SkillTree = 5, SkillBatch = 6,
    PetDraw = 7, AfterPetDraw = 8, PetEquip = 9, PetEnchant = 10, AfterPetEnchant = 11, AutoHunt = 12, Gathering = 13,
    TutorialFinish = 14,
)

NAMED_ENUM(BattleTutorialEvenType, int,
    Talk1 = 0, MoveExp = 1, JumpExp = 2, MoveToDarkLoad = 3, Talk2 = 4, AttackExp = 5, Talk3 = 6, SkillExp = 7,
    Talk4 = 8, MoveToPotal = 9, Talk5 = 10,
)
