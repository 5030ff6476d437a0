#include "ground/core/settings/UserGameSettings.h"

#include "engine/DateTime.h"
#include "engine/PerRun.h"
#include "engine/device/Preferences.h"
#include "engine/draw/ShaderDetail.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/config/SoundConfigSetting.h"
#include "ground/core/edition/Language.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettings.h"

namespace UserGameSettings {
namespace {

constexpr const char* languageName = "UserSettings_languageSetting";
constexpr const char* autoSkillName = "UserSettings_AutoSkillUsable";
constexpr const char* potionPercentName = "UserSettings_AutoPotionPercent";
constexpr size_t storedAutoSkills = 3;

struct Values {
#define OPTION(Type, Name, ...) Type Name{};
    USER_OPTIONS(OPTION)
#undef OPTION
    std::array<bool, 4> autoSkillUsable{true, true, true, true};
    int autoPotionPercent = 70;
    bool allowAttackShake = true, loaded = false;
};

PerRun<Values> values;
PerRun<int> language{-1};
PerRun<Signal<>> changedLanguage, setFloatingJoystick, changedEffectQuality, changedOtherPlayerEffect;

Values& Loaded() {
    LoadSettings();
    return *values;
}

ProjectType Edition() {
    const auto build = ProjectSettings::Get();
    return build ? build->currentType() : ProjectType{};
}

int DefaultVolume(SoundConfigSetting::Setting SoundConfigSetting::*kind) {
    const auto config = CustomConfig::SoundSetting();
    return static_cast<int>(std::floor((config ? (*config).*kind : SoundConfigSetting::Setting{}).DefaultValue * 100));
}

bool DefaultOutline() {
    const auto config = CustomConfig::DefaultConfigSetting();
    return !config || config->DefaultOutlineEffectShowValue();
}

/// The saved language. If there is none, or this edition lacks it, the device's language or else the edition's default.
int FirstLanguage() {
    const auto edition = Project::curProjectInfo();
    const std::vector<int> offered = edition ? edition->GetLanguageList() : std::vector<int>();
    const int saved = Preferences::GetInt(languageName, -1);
    if (saved >= 0 && (!edition || std::ranges::count(offered, saved) > 0)) return saved;
    return Language::GetDefaultLanguageBySystemLanguage(Project::currentType(), offered)->Key;
}

bool Read(const std::string& key, bool fallback) { return GetPrefBool(key, fallback); }
int Read(const std::string& key, int fallback) { return Preferences::GetInt(key, fallback); }
std::string Read(const std::string& key, const char* fallback) { return Preferences::GetText(key, fallback); }

void Write(const std::string& key, bool value) { SetPrefBool(key, value); }
void Write(const std::string& key, int value) { Preferences::SetInt(key, value); }
void Write(const std::string& key, const std::string& value) { Preferences::SetText(key, value); }

void ApplyOutline() {
    *ShaderDetail::Maximum = values->ShowOutlineEffect ? ShaderDetail::WithRims : ShaderDetail::Plain;
}

template <class T>
void Change(T& option, T value) {
    const bool differs = std::exchange(option, value) != value;
    const void* const which = &option;
    if (which == &values->EffectQualitySetting && differs) (*changedEffectQuality)();
    if (which == &values->ShowOtherPlayerEffect && differs) (*changedOtherPlayerEffect)();
    if (which == &values->ShowOutlineEffect) ApplyOutline();
    if (which == &values->FloatingJoystick) (*setFloatingJoystick)();
}

} // namespace

#define OPTION(Type, Name, ...)              \
    Type Name() { return Loaded().Name; }    \
    void Set##Name(Type value) { Change(Loaded().Name, std::move(value)); }
USER_OPTIONS(OPTION)
#undef OPTION

void LoadSettings() {
    if (std::exchange(values->loaded, true)) return;
#define OPTION(Type, Name, key, fallback) values->Name = Read(key, fallback);
    USER_OPTIONS(OPTION)
#undef OPTION
    for (size_t i = 0; i < storedAutoSkills; i++)
        values->autoSkillUsable[i] = Read(autoSkillName + std::to_string(i), true);
    values->autoPotionPercent = Read(potionPercentName, values->autoPotionPercent);
    ApplyOutline();
}

void SaveSettings() {
    LoadSettings();
    Write(languageName, LanguageSetting());
#define OPTION(Type, Name, key, ...) Write(key, values->Name);
    USER_OPTIONS(OPTION)
#undef OPTION
    for (size_t i = 0; i < storedAutoSkills; i++) Write(autoSkillName + std::to_string(i), values->autoSkillUsable[i]);
    Write(potionPercentName, values->autoPotionPercent);
    Preferences::Save();
}

int LanguageSetting() {
    const std::atomic_ref key(*language); // the table loaders call this from their threads
    if (key < 0) key = FirstLanguage();
    return key;
}

void SetLanguageSetting(int languageKey) {
    if (LanguageSetting() == languageKey) return;
    std::atomic_ref(*language).store(languageKey);
    onChangedLanguage()();
}

Signal<>& onChangedLanguage() { return *changedLanguage; }
Signal<>& OnSetFloatingJoystick() { return *setFloatingJoystick; }
Signal<>& OnChangeEffectQualitySetting() { return *changedEffectQuality; }
Signal<>& OnChangeOtherPlayerEffectOption() { return *changedOtherPlayerEffect; }

bool UseVibration() { return StoredVibration() && (AllowNightVibration() || !isSunsetTime()); }
bool isSunsetTime() { return DateTime::Now().Hour() < 9; }

std::array<bool, 4>& AutoSkillUsable() { return Loaded().autoSkillUsable; }
bool& AllowAttackShake() { return values->allowAttackShake; }
int& _AutoPotionPercent() { return Loaded().autoPotionPercent; }

std::string DateOf(const DateTime& moment) { return moment.ToString("yyyy-MM-dd"); }
std::string Today() { return DateOf(DateTime::Today()); }

bool GetPrefBool(const std::string& key, bool defaultValue) {
    const int stored = Preferences::GetInt(key, -1);
    return stored == -1 ? defaultValue : stored == 1;
}

void SetPrefBool(const std::string& key, bool value) { Preferences::SetInt(key, value); }

} // namespace UserGameSettings
