#pragma once
#include "engine/Signal.h"

/// The player's options.
namespace UserGameSettings {

/// The key of the game's language. Until one is chosen it is the device's, or else the edition's.
int LanguageSetting();
void SetLanguageSetting(int languageKey);
Signal<>& onChangedLanguage();

void SaveSettings();

} // namespace UserGameSettings
