#pragma once
#include "engine/DataAsset.h"

#include <string>
#include <vector>

struct Language;

/// The languages that the settings window offers.
class LanguageSetting : public DataAsset {
public:
    struct LanguageViewData {
        std::string languageKey; // the system's language code: "ko", "zh-TW"
        int priority = 0;
        std::string languageText;
        bool enabled = false;

        const ::Language* Language() const; // null if the game doesn't have it
        void NameFields(Fields& f);
    };

    /// Highest priority first; empty before Init.
    const std::vector<LanguageViewData>& LanguageViewDatas() const { return sorted; }
    void Init();
    void NameFields(Fields& f) override;

private:
    std::vector<LanguageViewData> languageViewDatas, sorted;
};
