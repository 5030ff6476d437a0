/*
 * Lets the app report milestones through free functions, from start-up and tutorials to quests,
 * dungeons and shops. The function called names the milestone, and its arguments add details such
 * as an id, a level or a step. The functions share no state here and return nothing, so a caller
 * can't learn from them whether a report went out.
 */
#pragma once
#include "engine/Pending.h"
#include "engine/Ref.h"

// The functions below take these types by reference, so forward declarations are enough and
// callers don't pull in their headers. A body that reads a member needs the full definition.
class CharacterQuestInfo;
class IapPriceRepository;
class TrackerSetting;
struct CashShopData;
struct GooglePurchase;

// The values count up from 0 in this order: Control is 0, PetDraw 7 and TutorialFinish 14. A step
// inserted in the middle renumbers those after it, so anything that keeps the number would change
// its meaning.
enum class eTutorialStep : int {
    Control, NpcAuto, ItemEquip, ItemEnchant, AfterItemEnchant, SkillTree, SkillBatch, PetDraw, AfterPetDraw, PetEquip,
    PetEnchant, AfterPetEnchant, AutoHunt, Gathering, TutorialFinish,
};
// Numbered by position as well, from Talk1 as 0 to Talk5 as 10. As a scoped enum of its own, it
// can't be passed by mistake where an eTutorialStep is expected.
enum class BattleTutorialEvenType : int {
    Talk1, MoveExp, JumpExp, MoveToDarkLoad, Talk2, AttackExp, Talk3, SkillExp, Talk4, MoveToPotal, Talk5,
};

/// Tells the edition's tracking service what the player reached.
namespace InAppTracker {

inline void Init(const Ref<TrackerSetting>&) { PENDING("install tracking"); }

// From the title to the field
inline void SplashImage() { PENDING("install tracking"); }
inline void TermsAgree() { PENDING("install tracking"); }
inline void StartClick() { PENDING("install tracking"); }
inline void SignUp(const std::string& platform) { PENDING("install tracking"); }
inline void ShowPatchDownloadPopup() { PENDING("install tracking"); }
inline void PatchPopupClick() { PENDING("install tracking"); }
inline void PatchComplete() { PENDING("install tracking"); }
inline void DownloadVoiceFromLogin() { PENDING("install tracking"); }
inline void DownloadVoiceFromSetting() { PENDING("install tracking"); }
inline void DataLoadComplete() { PENDING("install tracking"); }
inline void EnterSelectCharacter() { PENDING("install tracking"); }
inline void CreateCharacter() { PENDING("install tracking"); }
inline void StartGame() { PENDING("install tracking"); }

// The tutorials
inline void BattleTutorialStart() { PENDING("install tracking"); }
inline void BattleTutorial(BattleTutorialEvenType) { PENDING("install tracking"); }
inline void BattleTutorialComplete() { PENDING("install tracking"); }
inline void Tutorial(eTutorialStep) { PENDING("install tracking"); }
// Takes the same type as Tutorial, so the compiler can't notice when the two calls are swapped.
inline void TutorialComplete(eTutorialStep) { PENDING("install tracking"); }
inline void TutorialReward() { PENDING("install tracking"); }

// The hero
inline void LevelUp(int level) { PENDING("install tracking"); }
inline void NameChangeClick() { PENDING("install tracking"); }
inline void NameChangeGuideCancel() { PENDING("install tracking"); }
inline void NameChangeComplete() { PENDING("install tracking"); }
inline void FreeNameChange() { PENDING("install tracking"); }
inline void PaidNameChange() { PENDING("install tracking"); }
inline void FreeHotTime() { PENDING("install tracking"); }
inline void PaidHotTime() { PENDING("install tracking"); }
inline void ConnectReward() { PENDING("install tracking"); }
inline void EnterWorldZone() { PENDING("install tracking"); }
inline void EnterMyRoom() { PENDING("install tracking"); }

// Quests; each one accepted or completed is reported once the hero's list is known
inline void SetCharacterQuestInfo(CharacterQuestInfo&) { PENDING("install tracking"); }
// Accepting and completing both pass a bare quest id; the function chosen is what tells them
// apart.
inline void QuestAccept(int questId) { PENDING("install tracking"); }
inline void QuestComplete(int questId) { PENDING("install tracking"); }

// The quest that leads into one dungeon for parties
inline void QuestDeathDragonPopupClick() { PENDING("install tracking"); }
inline void QuestDeathDragonTalkInvoke() { PENDING("install tracking"); }
inline void QuestDeathDragonEnterDungeon(int questId) { PENDING("install tracking"); }
inline void QuestDeathDragonDefeatInvoke(int questId) { PENDING("install tracking"); }
inline void QuestDeathDragonReward(int questId) { PENDING("install tracking"); }
inline void QuestDeathDragonEnterWorldZone(int questId) { PENDING("install tracking"); }

// Dungeons
inline void MultiDungeonStart(int dungeonId) { PENDING("install tracking"); }
inline void MultiDungeonComplete(int dungeonId) { PENDING("install tracking"); }
// The floor is a short, while the dungeon ids above are int. A larger int is narrowed on the way
// in: 70000 would arrive as 4464.
inline void LocalDungeonStart(short floorSeq) { PENDING("install tracking"); }
inline void LocalDungeonComplete(short floorSeq) { PENDING("install tracking"); }

// Shops
inline void EnterPackageShop() { PENDING("install tracking"); }
inline void EnterCashShop() { PENDING("install tracking"); }
inline void EnterGacha() { PENDING("install tracking"); }
inline void BeginnerPackageClick() { PENDING("install tracking"); }
inline void BuyCashShop(int cashShopDataId) { PENDING("install tracking"); }
/// Paid for in the app store.
inline void PurchaseGooglePlay(const CashShopData&, const IapPriceRepository&, const GooglePurchase&) {
    PENDING("install tracking");
}

} // namespace InAppTracker
