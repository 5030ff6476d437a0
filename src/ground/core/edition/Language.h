#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/core/edition/ProjectType.h"

#define LANGUAGES(ROW)                          \
    ROW(KOREAN, 1, "한국어", "KR")              \
    ROW(ENGLISH, 2, "English", "EN")            \
    ROW(CHINESE_TRADITIONAL, 3, "中文(繁體)", "TW") \
    ROW(CHINESE_SIMPLIFIED, 4, "中文(简体)", "CH")  \
    ROW(JAPANESE, 5, "日本語", "JP")            \
    ROW(THAI, 6, "ภาษาไทย", "TH")               \
    ROW(FRENCH, 7, "Français", "FR")            \
    ROW(GERMAN, 8, "Deutsch", "DE")

/// A language of the game. The value is its name in that language.
struct Language : EnumBaseType<Language> {
    std::string_view Code;
    ENUM_ROWS(Language, LANGUAGES)

    static const Language* GetByKey(int key) { return GetBaseByKey(key); }

    /// The game's language for a system's language code ("ko", "zh-TW"); null if the game doesn't have it.
    static const Language* ToOrvaneLang(std::string_view sysLang);
    /// The code that systems and web servers use: "ko".
    std::string_view SystemName() const;
    static const Language* GetDefaultLanguage(ProjectType projectType);
    /// The device's language if the edition has it, else the edition's default.
    static const Language* GetDefaultLanguageBySystemLanguage(ProjectType projectType,
                                                              const std::vector<int>& languageList);
};
