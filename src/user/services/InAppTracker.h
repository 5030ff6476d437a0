#pragma once
#include "engine/Ref.h"
#include "user/services/TrackedEvents.h"

#include <cstdint>
#include <string>

class CharacterQuestInfo;
class IapPriceRepository;
class TrackerSetting;
struct CashShopData;
struct GooglePurchase;

/// Tells the edition's tracking service what the player reached. Before Init, and in an edition without one, nothing is
/// told. Some events are told once an installation.
namespace InAppTracker {

void Init(const Ref<TrackerSetting>& setting);
void Report(InAppEventType type);

// From the title to the field
inline void SplashImage() { Report(InAppEventType::SplashImage); }
inline void TermsAgree() { Report(InAppEventType::TermsAgree); }
inline void StartClick() { Report(InAppEventType::StartClick); }
void SignUp(const std::string& platform);
inline void ShowPatchDownloadPopup() { Report(InAppEventType::ShowPatchDownloadPopup); }
inline void PatchPopupClick() { Report(InAppEventType::PatchPopupClick); }
inline void PatchComplete() { Report(InAppEventType::PatchComplete); }
inline void DownloadVoiceFromLogin() { Report(InAppEventType::DownloadVoiceFromLogin); }
inline void DownloadVoiceFromSetting() { Report(InAppEventType::DownloadVoiceFromSetting); }
inline void DataLoadComplete() { Report(InAppEventType::DataLoadComplete); }
inline void EnterSelectCharacter() { Report(InAppEventType::EnterSelectCharacter); }
inline void CreateCharacter() { Report(InAppEventType::CreateCharacter); }
inline void StartGame() { Report(InAppEventType::StartGame); }

// The tutorials
inline void BattleTutorialStart() { Report(InAppEventType::BattleTutorialStart); }
void BattleTutorial(BattleTutorialEvenType eventType);
inline void BattleTutorialComplete() { Report(InAppEventType::BattleTutorialComplete); }
void Tutorial(eTutorialStep step);
void TutorialComplete(eTutorialStep step);
inline void TutorialReward() { Report(InAppEventType::TutorialReward); }

// The hero
void LevelUp(int level);
inline void NameChangeClick() { Report(InAppEventType::NameChangeClick); }
inline void NameChangeGuideCancel() { Report(InAppEventType::NameChangeGuideCancel); }
inline void NameChangeComplete() { Report(InAppEventType::NameChangeComplete); }
inline void FreeNameChange() { Report(InAppEventType::FreeNameChange); }
inline void PaidNameChange() { Report(InAppEventType::PaidNameChange); }
inline void FreeHotTime() { Report(InAppEventType::FreeHotTime); }
inline void PaidHotTime() { Report(InAppEventType::PaidHotTime); }
inline void ConnectReward() { Report(InAppEventType::ConnectReward); }
inline void EnterWorldZone() { Report(InAppEventType::EnterWorldZone); }
inline void EnterMyRoom() { Report(InAppEventType::EnterMyRoom); }

// Quests; each one accepted or completed is reported once the hero's list is known
void SetCharacterQuestInfo(CharacterQuestInfo& charQuest);
void QuestAccept(int questId);
void QuestComplete(int questId);

// The quest that leads into one dungeon for parties; other quests' ids are passed over
void QuestDeathDragonPopupClick();
void QuestDeathDragonTalkInvoke();
void QuestDeathDragonEnterDungeon(int questId);
void QuestDeathDragonDefeatInvoke(int questId);
void QuestDeathDragonReward(int questId);
void QuestDeathDragonEnterWorldZone(int questId);

// Dungeons
void MultiDungeonStart(int dungeonId);
void MultiDungeonComplete(int dungeonId);
void LocalDungeonStart(int16_t floorSeq);
void LocalDungeonComplete(int16_t floorSeq);

// Shops
inline void EnterPackageShop() { Report(InAppEventType::EnterPackageShop); }
inline void EnterCashShop() { Report(InAppEventType::EnterCashShop); }
inline void EnterGacha() { Report(InAppEventType::EnterGacha); }
inline void BeginnerPackageClick() { Report(InAppEventType::BeginnerPackageClick); }
void BuyCashShop(int cashShopDataId);
/// Paid for in the app store.
void PurchaseGooglePlay(const CashShopData& shopData, const IapPriceRepository& priceRepo,
                        const GooglePurchase& purchase);

// Nothing is told of these.
inline void SnsShare() {}
inline void SnsInvite() {}

} // namespace InAppTracker
