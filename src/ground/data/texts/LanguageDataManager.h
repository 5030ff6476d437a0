#pragma once
#include "ground/data/db/OrvaneDataMono.h"

/// A row of the tables "LanguageData" and "ScenarioData". Each download of them contains one language.
struct LanguagePartData {
    int id;
    std::string value;
    ALL_COLUMNS(id, value)
};

/// A line of the texts that come with the app: an id, then the text in each language, separated by tabs.
struct BaseLanguageData {
    int id = 0;
    std::vector<std::string> texts; // in the order of the languages' keys; may end early

    static std::optional<BaseLanguageData> Create(std::string_view line); // nothing if no number comes first
    /// Returns "TEXT_ERROR" if there is no text in this language.
    std::string value(int language) const;
    bool Has(int language) const;
};

/// The game's texts by id. At first only those that come with the app, always in the current language; once the tables
/// are read, all texts, in the language chosen at that time. Windows use cText or ClientTextExtensions instead.
class LanguageDataManager : public OrvaneDataMono<LanguageDataManager, eDataManagerType::LanguageDataManager> {
public:
    using OnError = std::function<void()>; // called, if set, when the default value is returned
    std::string GetLanguageByID(int id, std::string_view defaultValue) const;
    std::string GetLanguageByID(int id, const OnError& onError, std::string_view defaultValue) const;

    // These read the text directly from the database.
    std::string GetDBLanguageByID(int id, std::string_view defaultValue) const;
    std::string GetDBLanguageByID(int id, const OnError& onError, std::string_view defaultValue) const;
    static std::optional<std::string> GetDBLaguageData(OrvaneDB& db, int id, const std::string& tableName);
    static std::optional<std::string> GetDBScenarioData(OrvaneDB& db, int id);

    bool isLoaded() const;
    void ReadData(OrvaneDB& db) override;
    /// Returns to the texts that come with the app, until the tables are read again.
    void Refresh() { Replace({}); }
    /// Makes the next data check download the text tables again, in the language chosen by then.
    void ResetCurLanguage();
    void OnWake() override;

private:
    using Texts = std::optional<std::unordered_map<int, std::string>>;
    void Replace(Texts texts);

    std::unordered_map<int, BaseLanguageData> currentLocalLanguageData; // read once
    mutable std::mutex lock;
    Texts currentLanguageData; // replaced as a whole under the lock, so a look-up never sees a mixture
};
