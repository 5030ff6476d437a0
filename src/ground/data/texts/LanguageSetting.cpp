#include "ground/data/texts/LanguageSetting.h"

#include "engine/Fields.h"
#include "ground/core/edition/Language.h"

const Language* LanguageSetting::LanguageViewData::Language() const { return ::Language::ToOrvaneLang(languageKey); }

void LanguageSetting::LanguageViewData::NameFields(Fields& f) {
    f("languageKey", languageKey);
    f("priority", priority);
    f("languageText", languageText);
    f("enabled", enabled);
}

void LanguageSetting::NameFields(Fields& f) { f("languageViewDatas", languageViewDatas); }

void LanguageSetting::Init() {
    sorted = languageViewDatas;
    std::ranges::stable_sort(sorted, std::greater(), &LanguageViewData::priority);
}
