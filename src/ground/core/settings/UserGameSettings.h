#pragma once
#include "engine/Signal.h"
#include "ground/core/settings/UserOptionsTable.h"

#include <array>
#include <string>

class DateTime;

/// The player's options. Changes stay in memory only, and are lost unless SaveSettings is called. Stored values aren't
/// checked when they are read, so never use one as an index.
namespace UserGameSettings {

void LoadSettings(); // only the first call loads them; the first use of an option calls it too
void SaveSettings();

// Declares BgmVolume() and SetBgmVolume(value), and the same for every other row.
#define OPTION(Type, Name, ...) Type Name(); void Set##Name(Type value);
USER_OPTIONS(OPTION)
#undef OPTION

/// The key of the game's language. Until the player chooses one, it is the device's, or else the edition's default.
int LanguageSetting();
void SetLanguageSetting(int languageKey);

Signal<>& onChangedLanguage();
Signal<>& OnSetFloatingJoystick(); // raised even if the value stays the same
Signal<>& OnChangeEffectQualitySetting();
Signal<>& OnChangeOtherPlayerEffectOption();

bool UseVibration(); // whether the device may vibrate now: at night only if the player allows that
inline void SetUseVibration(bool value) { SetStoredVibration(value); }
bool isSunsetTime();

std::array<bool, 4>& AutoSkillUsable(); // the last of the four isn't saved
bool& AllowAttackShake();               // not saved

int& _AutoPotionPercent();
inline float AutoPotionPercent() { return static_cast<float>(_AutoPotionPercent()) / 100; }

std::string DateOf(const DateTime& moment); // the date as text for an option: a later date compares as greater
std::string Today();

bool GetPrefBool(const std::string& key, bool defaultValue);
void SetPrefBool(const std::string& key, bool value);

} // namespace UserGameSettings
