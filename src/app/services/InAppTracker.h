#pragma once
#include "engine/Pending.h"
#include "engine/Ref.h"

class CharacterQuestInfo;
class TrackerSetting;

/// Tells the edition's tracking service what the player reached.
namespace InAppTracker {

inline void DownloadVoiceFromLogin() { PENDING("install tracking"); }
inline void SplashImage() { PENDING("install tracking"); }
inline void TermsAgree() { PENDING("install tracking"); }
inline void StartClick() { PENDING("install tracking"); }
inline void SignUp(const std::string& platform) { PENDING("install tracking"); }
inline void DownloadVoiceFromSetting() { PENDING("install tracking"); }
inline void ShowPatchDownloadPopup() { PENDING("install tracking"); }
inline void PatchPopupClick() { PENDING("install tracking"); }
inline void PatchComplete() { PENDING("install tracking"); }
inline void DataLoadComplete() { PENDING("install tracking"); }
inline void EnterSelectCharacter() { PENDING("install tracking"); }
inline void StartGame() { PENDING("install tracking"); }
inline void Init(const Ref<TrackerSetting>&) { PENDING("install tracking"); }
inline void CreateCharacter() { PENDING("install tracking"); }
inline void SetCharacterQuestInfo(CharacterQuestInfo&) { PENDING("install tracking"); }
inline void DungeonExitTalk() { PENDING("install tracking"); }
inline void LevelUp(int level) { PENDING("install tracking"); }
inline void NameChangeComplete() { PENDING("install tracking"); }
inline void FreeNameChange() { PENDING("install tracking"); }
inline void PaidNameChange() { PENDING("install tracking"); }
inline void PaidHotTime() { PENDING("install tracking"); }
inline void FreeHotTime() { PENDING("install tracking"); }

} // namespace InAppTracker
