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

/// Reports the player's progress to the edition's tracking service. Nothing is sent before Init, or if the edition has
/// no such service. Some events are only sent once per installation.
namespace InAppTracker {

void Init(const Ref<TrackerSetting>& setting);
void Report(InAppEventType type);

// From the title screen to the field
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

// Quests; after SetCharacterQuestInfo, each accepted or completed quest is reported
void SetCharacterQuestInfo(CharacterQuestInfo& charQuest);
void QuestAccept(int questId);
void QuestComplete(int questId);

// The quest for a certain party dungeon; other quest ids are ignored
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
/// A purchase in the app store.
void PurchaseGooglePlay(const CashShopData& shopData, const IapPriceRepository& priceRepo,
                        const GooglePurchase& purchase);

// These aren't reported.
inline void SnsShare() {}
inline void SnsInvite() {}

} // namespace InAppTracker
