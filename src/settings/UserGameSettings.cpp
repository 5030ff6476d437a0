#include "settings/UserGameSettings.h"

#include "core/Project.h"
#include "data/db/Language.h"
#include "engine/PerRun.h"
#include "engine/Preferences.h"

static constexpr const char* languageName = "UserSettings_languageSetting";
static PerRun<int> language{-1};
static PerRun<Signal<>> changedLanguage;

static int FirstLanguage() {
    const auto edition = Project::curProjectInfo();
    return Language::GetDefaultLanguageBySystemLanguage(Project::currentType(),
                                                        edition ? edition->GetLanguageList() : std::vector<int>())->Key;
}

int UserGameSettings::LanguageSetting() {
    if (*language < 0) *language = Preferences::GetInt(languageName, -1);
    if (*language < 0) *language = FirstLanguage();
    return *language;
}

void UserGameSettings::SetLanguageSetting(int languageKey) {
    if (LanguageSetting() == languageKey) return;
    *language = languageKey;
    onChangedLanguage()();
}

Signal<>& UserGameSettings::onChangedLanguage() { return *changedLanguage; }

void UserGameSettings::SaveSettings() {
    Preferences::SetInt(languageName, LanguageSetting());
    Preferences::Save();
}
