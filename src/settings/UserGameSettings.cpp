/*
 * Keeps the language key in memory and resolves it on first read, from the preferences or else
 * from the edition and the system language. A change notifies listeners at once but reaches the
 * preferences only through SaveSettings.
 */
#include "settings/UserGameSettings.h"

#include "core/edition/Project.h"
#include "data/texts/Language.h"
#include "engine/PerRun.h"
#include "engine/device/Preferences.h"

static constexpr const char* languageName = "UserSettings_languageSetting";
// A negative key means not resolved yet; LanguageSetting then fills it in.
static PerRun<int> language{-1};
static PerRun<Signal<>> changedLanguage;

static int FirstLanguage() {
    const auto edition = Project::curProjectInfo();
    return Language::GetDefaultLanguageBySystemLanguage(Project::currentType(),
                                                        edition ? edition->GetLanguageList() : std::vector<int>())->Key;
}

int UserGameSettings::LanguageSetting() {
    const std::atomic_ref key(*language); // the table loaders ask from their threads
    if (key < 0) key = Preferences::GetInt(languageName, -1);
    if (key < 0) key = FirstLanguage();
    return key;
}

void UserGameSettings::SetLanguageSetting(int languageKey) {
    // Choosing the current language again returns here, so listeners are not called without a
    // change.
    if (LanguageSetting() == languageKey) return;
    std::atomic_ref(*language).store(languageKey);
    onChangedLanguage()();
}

Signal<>& UserGameSettings::onChangedLanguage() { return *changedLanguage; }

void UserGameSettings::SaveSettings() {
    // Reading through LanguageSetting resolves the key first, so -1 is not what gets saved, and a
    // default is stored like a chosen language.
    Preferences::SetInt(languageName, LanguageSetting());
    Preferences::Save();
}
