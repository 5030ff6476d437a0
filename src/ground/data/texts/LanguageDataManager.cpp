#include "ground/data/texts/LanguageDataManager.h"

#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Text.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/db/OrvaneDataDBType.h"

TABLE_MANAGER(LanguageDataManager);

static std::string Default(const LanguageDataManager::OnError& onError, std::string_view defaultValue) {
    if (onError) onError();
    return std::string(defaultValue);
}

std::optional<BaseLanguageData> BaseLanguageData::Create(std::string_view line) {
    BaseLanguageData row{.texts = Text::Split(line, "\t")};
    if (row.texts.empty() || !TryParse(row.texts[0], row.id)) return {};
    row.texts.erase(row.texts.begin());
    row.texts.resize(std::min(row.texts.size(), Language::Rows().size()));
    return row;
}

std::string BaseLanguageData::value(int language) const {
    const auto place = static_cast<size_t>(language - 1);
    return place < texts.size() ? texts[place] : "TEXT_ERROR";
}

bool BaseLanguageData::Has(int language) const {
    const auto place = static_cast<size_t>(language - 1);
    return place < texts.size() && !texts[place].empty();
}

void LanguageDataManager::OnWake() {
    OrvaneDataMono::OnWake();
    const auto table = Resources::Load<TextResource>("LocalLanguageTable");
    if (!table) return Debugs::LogError("Local language data not found");
    for (const std::string& line : Text::Split(Text::Replace(table->text, "\r", ""), "\n"))
        if (const auto row = BaseLanguageData::Create(line)) currentLocalLanguageData.emplace(row->id, *row);
}

std::string LanguageDataManager::GetLanguageByID(int id, std::string_view defaultValue) const {
    return GetLanguageByID(id, {}, defaultValue);
}

std::string LanguageDataManager::GetLanguageByID(int id, const OnError& onError, std::string_view defaultValue) const {
    if (std::lock_guard guard(lock); currentLanguageData) {
        if (const auto found = currentLanguageData->find(id); found != currentLanguageData->end()) return found->second;
    } else if (const auto row = currentLocalLanguageData.find(id); row != currentLocalLanguageData.end()) {
        return row->second.value(UserGameSettings::LanguageSetting());
    }
    return Default(onError, defaultValue);
}

std::string LanguageDataManager::GetDBLanguageByID(int id, std::string_view defaultValue) const {
    return GetDBLanguageByID(id, {}, defaultValue);
}

std::string LanguageDataManager::GetDBLanguageByID(int id, const OnError& onError,
                                                   std::string_view defaultValue) const {
    auto text = GetDBLaguageData(OrvaneDB::Instance(), id, "LanguageData");
    if (!text) text = GetDBScenarioData(OrvaneDB::Instance(), id);
    return text ? *text : Default(onError, defaultValue);
}

std::optional<std::string> LanguageDataManager::GetDBLaguageData(OrvaneDB& db, int id, const std::string& tableName) {
    const auto rows = db.GameDB()->ReadSQLDataQuery<LanguagePartData>(
        "SELECT id, language FROM " + QuotedName(tableName) + " WHERE id=?", SQLDataBase::Values{id});
    if (rows.empty()) return {};
    return rows[rows.size() - 1].value;
}

std::optional<std::string> LanguageDataManager::GetDBScenarioData(OrvaneDB& db, int id) {
    return GetDBLaguageData(db, id, "ScenarioData");
}

bool LanguageDataManager::isLoaded() const {
    std::lock_guard guard(lock);
    return currentLanguageData.has_value();
}

void LanguageDataManager::ReadData(OrvaneDB& db) {
    const int language = UserGameSettings::LanguageSetting();
    const auto general = db.GameDB()->ReadSQLData<LanguagePartData>("LanguageData");
    const auto scenario = db.GameDB()->ReadSQLData<LanguagePartData>("ScenarioData");
    Texts read(std::in_place, currentLocalLanguageData.size() + general.size() + scenario.size());
    // If an id occurs several times, the first text is used.
    for (const auto& [id, row] : currentLocalLanguageData)
        if (row.Has(language)) read->try_emplace(id, row.value(language));
    for (const auto* table : {&general, &scenario})
        for (LanguagePartData& row : *table) read->try_emplace(row.id, std::move(row.value));
    for (const auto& [id, row] : currentLocalLanguageData) read->try_emplace(id, row.value(language));
    Replace(std::move(read));
}

void LanguageDataManager::Replace(Texts texts) {
    std::lock_guard guard(lock);
    currentLanguageData.swap(texts);
}

void LanguageDataManager::ResetCurLanguage() {
    OrvaneDataDBType::ClearVersion(*OrvaneDataDBType::LANGUAGE);
    OrvaneDataDBType::ClearVersion(*OrvaneDataDBType::SCENARIO_LANGUAGE);
}
