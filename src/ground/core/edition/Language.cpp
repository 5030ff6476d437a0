/*
 * Translates between system language codes and the game's languages, and chooses the language to
 * start with. Both directions search systemNames and take the first row that fits, so the order of
 * its rows matters.
 */
#include "ground/core/edition/Language.h"

#include "engine/device/SystemLanguage.h"

DEFINE_ENUM(Language, LANGUAGES)

static constexpr std::pair<std::string_view, Language::RowName> systemNames[] = {
    {"en", Language::ENGLISH},
    {"fr", Language::FRENCH},
    {"de", Language::GERMAN},
    {"ja", Language::JAPANESE},
    {"ko", Language::KOREAN},
    {"th", Language::THAI},
    {"zh-TW", Language::CHINESE_TRADITIONAL},
    {"zh-HK", Language::CHINESE_TRADITIONAL},
    {"zh-MO", Language::CHINESE_TRADITIONAL},
    {"zh", Language::CHINESE_SIMPLIFIED},
};

const Language* Language::ToOrvaneLang(std::string_view sysLang) {
    // A row fits the whole code or its first two letters. "zh-TW" reaches its own row before "zh",
    // while "zh-SG" has none and ends at "zh", simplified Chinese.
    for (const auto& [name, language] : systemNames)
        if (sysLang == name || sysLang.substr(0, 2) == name) return language;
    return nullptr;
}

std::string_view Language::SystemName() const {
    // Each language needs a row in systemNames, because the row found is read directly.
    // Traditional Chinese has three and gives "zh-TW", the first.
    return std::ranges::find(systemNames, this, [](const auto& each) -> const Language* { return each.second; })->first;
}

const Language* Language::GetDefaultLanguage(ProjectType projectType) {
    switch (projectType) {
    case ProjectType::Pollworth_TW:
    case ProjectType::Pollworth_TW_WebShop: return CHINESE_TRADITIONAL;
    case ProjectType::Tessary_ENG:
    case ProjectType::Castor_Global: return ENGLISH;
    case ProjectType::Tessary_JPN:
    case ProjectType::Halden_Japan: return JAPANESE;
    case ProjectType::Marlowe_TH: return THAI;
    default: return KOREAN;
    }
}

const Language* Language::GetDefaultLanguageBySystemLanguage(ProjectType projectType,
                                                             const std::vector<int>& languageList) {
    const Language* device = ToOrvaneLang(SystemLanguage());
    // The null check comes first because the device may use a language that the game doesn't have.
    const bool offered = device && std::ranges::count(languageList, device->Key);
    return offered ? device : GetDefaultLanguage(projectType);
}
