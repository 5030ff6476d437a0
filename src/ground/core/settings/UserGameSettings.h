#pragma once
#include "engine/Signal.h"
#include "ground/core/settings/UserOptionsTable.h"

#include <array>
#include <string>

class DateTime;

/// The player's options. They change in memory only, until SaveSettings or the app's end. What was stored is taken
/// unchecked: never index with it.
namespace UserGameSettings {

void LoadSettings(); // once a run; the first use of an option does it too
void SaveSettings();

// BgmVolume() and SetBgmVolume(value), and so for each row.
#define OPTION(Type, Name, ...) Type Name(); void Set##Name(Type value);
USER_OPTIONS(OPTION)
#undef OPTION

/// The key of the game's language. Until one is chosen it is the device's, or else the edition's.
int LanguageSetting();
void SetLanguageSetting(int languageKey);

Signal<>& onChangedLanguage();
Signal<>& OnSetFloatingJoystick(); // also to what it was
Signal<>& OnChangeEffectQualitySetting();
Signal<>& OnChangeOtherPlayerEffectOption();

bool UseVibration(); // at night only if that is allowed
inline void SetUseVibration(bool value) { SetStoredVibration(value); }
bool isSunsetTime();

std::array<bool, 4>& AutoSkillUsable(); // the last one isn't stored
bool& AllowAttackShake();               // not stored

int& _AutoPotionPercent();
inline float AutoPotionPercent() { return static_cast<float>(_AutoPotionPercent()) / 100; }

std::string DateOf(const DateTime& moment); // as the options store it: a later one is greater
std::string Today();

bool GetPrefBool(const std::string& key, bool defaultValue);
void SetPrefBool(const std::string& key, bool value);

} // namespace UserGameSettings
