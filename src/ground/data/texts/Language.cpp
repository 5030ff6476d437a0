#include "ground/data/texts/Language.h"

#include "engine/device/SystemLanguage.h"

DEFINE_ENUM(Language, LANGUAGES)

const Language* Language::ToOrvaneLang(std::string_view sysLang) {
    static constexpr std::pair<std::string_view, RowName> languages[] = {
        {"en", ENGLISH}, {"fr", FRENCH}, {"de", GERMAN}, {"ja", JAPANESE}, {"ko", KOREAN}, {"th", THAI},
        {"zh-TW", CHINESE_TRADITIONAL}, {"zh-HK", CHINESE_TRADITIONAL}, {"zh-MO", CHINESE_TRADITIONAL},
        {"zh", CHINESE_SIMPLIFIED},
    };
    for (const auto& [code, language] : languages)
        if (sysLang == code || sysLang.substr(0, 2) == code) return language;
    return nullptr;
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
    const bool offered = device && std::ranges::count(languageList, device->Key);
    return offered ? device : GetDefaultLanguage(projectType);
}
