#pragma once
#include "ground/data/db/OrvaneDataMono.h"

/// A text of the tables "LanguageData" and "ScenarioData", which hold one language each.
struct LanguagePartData {
    int id;
    std::string value;
    ALL_COLUMNS(id, value)
};

/// A line of the texts that come with the app: its id, and after a tab each its text in the languages.
struct BaseLanguageData {
    int id = 0;
    std::vector<std::string> texts; // in the order of the languages' keys; the last ones may be missing

    static std::optional<BaseLanguageData> Create(std::string_view line); // nothing if it begins with no number
    std::string value(int language) const;                                // "TEXT_ERROR" where it is missing
    bool Has(int language) const;
};

/// The game's texts by id: those that come with the app from the start, in whatever language is chosen at the moment,
/// and all once the tables are read, in the language chosen then. Windows ask cText or ClientTextExtensions for them.
class LanguageDataManager : public OrvaneDataMono<LanguageDataManager, eDataManagerType::LanguageDataManager> {
public:
    using OnError = std::function<void()>; // called, if given, where the default is the answer
    std::string GetLanguageByID(int id, std::string_view defaultValue) const;
    std::string GetLanguageByID(int id, const OnError& onError, std::string_view defaultValue) const;

    // The same straight from the data base.
    std::string GetDBLanguageByID(int id, std::string_view defaultValue) const;
    std::string GetDBLanguageByID(int id, const OnError& onError, std::string_view defaultValue) const;
    static std::optional<std::string> GetDBLaguageData(OrvaneDB& db, int id, const std::string& tableName);
    static std::optional<std::string> GetDBScenarioData(OrvaneDB& db, int id);

    bool isLoaded() const;
    void ReadData(OrvaneDB& db) override;
    /// Back to the texts that come with the app, until the tables are read again.
    void Refresh() { Replace({}); }
    /// The next data check then downloads the text tables of the language that is chosen by then.
    void ResetCurLanguage();
    void OnWake() override;

private:
    using Texts = std::optional<std::unordered_map<int, std::string>>;
    void Replace(Texts texts);

    std::unordered_map<int, BaseLanguageData> currentLocalLanguageData; // read once
    mutable std::mutex lock;
    Texts currentLanguageData; // replaced whole under the lock: a look-up sees the old or the new ones
};
