#pragma once
#include "data/db/OrvaneDataMono.h"

/// A text of the tables "LanguageData" and "ScenarioData", which hold one language each.
struct LanguageData {
    int id;
    std::string value;
    ALL_COLUMNS(id, value)
};

/// The game's texts by id: those that come with the app from the start, in whatever language is chosen at the moment, and
/// all once the tables are read, in the language chosen then. Windows ask cText or ClientTextExtensions for them.
class LanguageDataManager : public OrvaneDataMono<LanguageDataManager, eDataManagerType::LanguageDataManager> {
public:
    std::string GetLanguageByID(int id, std::string_view defaultValue) const;
    /// The same straight from the data base.
    std::string GetDBLanguageByID(int id, std::string_view defaultValue) const;
    bool isLoaded() const { return texts.load() != nullptr; }

    void ReadData(OrvaneDB& db) override;
    /// Back to the texts that come with the app, until the tables are read again.
    void Refresh() { texts.store({}); }
    /// The next data check then downloads the text tables of the language that is chosen by then.
    void ResetCurLanguage();
    void OnWake() override;

private:
    using Texts = std::unordered_map<int, std::string>;
    std::string_view LocalText(int id) const; // empty if there is none in the current language

    std::unordered_map<int, std::array<std::string, 8>> localTexts;
    std::atomic<std::shared_ptr<const Texts>> texts; // replaced whole: a look-up sees the old or the new ones
};
