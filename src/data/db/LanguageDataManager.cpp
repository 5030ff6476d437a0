/*
 * Answers look-ups of texts by id from one of two sources. OnWake fills localTexts from a resource
 * with a column for each language, which serves until ReadData has built a map in one language and
 * put it into texts. Refresh empties texts and so brings the first source back.
 */
#include "data/db/LanguageDataManager.h"

#include "core/Debugs.h"
#include "data/db/OrvaneDataDBType.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Text.h"
#include "settings/UserGameSettings.h"

TABLE_MANAGER(LanguageDataManager);

void LanguageDataManager::OnWake() {
    OrvaneDataMono::OnWake();
    const auto table = Resources::Load<TextResource>("LocalLanguageTable");
    if (!table) return Debugs::LogError("Local language data not found");
    for (const std::string& line : Text::Split(table->text, "\n")) {
        const std::vector<std::string> fields = Text::Split(Text::Trim(line, "\r"), "\t");
        int id;
        // Skips lines that do not start with a number, such as a heading.
        if (!TryParse(fields[0], id)) continue;
        std::array<std::string, 8> row; // in the order of the languages' keys
        // Missing columns stay empty, which counts as no text.
        for (size_t i = 0; i < row.size() && i + 1 < fields.size(); i++) row[i] = fields[i + 1];
        localTexts.emplace(id, std::move(row));
    }
}

std::string_view LanguageDataManager::LocalText(int id) const {
    const auto row = localTexts.find(id);
    // Keys start at 1: language 3 reads column 2. A setting of 0 wraps to a huge number and fails
    // the size check.
    const auto language = static_cast<size_t>(UserGameSettings::LanguageSetting() - 1);
    return row != localTexts.end() && language < row->second.size() ? row->second[language] : std::string_view();
}

std::string LanguageDataManager::GetLanguageByID(int id, std::string_view defaultValue) const {
    // Holds on to the map, so it survives a ReadData or Refresh on another thread during the
    // look-up.
    if (const auto read = texts.load()) {
        const auto found = read->find(id);
        return found != read->end() ? found->second : std::string(defaultValue);
    }
    const std::string_view local = LocalText(id);
    return std::string(local.empty() ? defaultValue : local);
}

std::string LanguageDataManager::GetDBLanguageByID(int id, std::string_view defaultValue) const {
    const auto db = OrvaneDB::Instance().GameDB();
    std::string text;
    // LanguageData goes before ScenarioData, as in ReadData, but the app's own texts play no part
    // here.
    for (const char* table : {"LanguageData", "ScenarioData"})
        if (db->SelectOne("SELECT language FROM " + QuotedName(table) + " WHERE id = ? LIMIT 1", text, SQLDataBase::Values{id}))
            return text;
    return std::string(defaultValue);
}

void LanguageDataManager::ReadData(OrvaneDB& db) {
    auto read = std::make_shared<Texts>();
    for (const auto& [id, languages] : localTexts)
        if (const std::string_view text = LocalText(id); !text.empty()) read->emplace(id, text);
    for (const char* table : {"LanguageData", "ScenarioData"})
        for (LanguageData& row : db.GameDB()->ReadSQLData<LanguageData>(table)) read->emplace(row.id, std::move(row.value));
    texts = std::move(read);
}

void LanguageDataManager::ResetCurLanguage() {
    OrvaneDataDBType::ClearVersion(*OrvaneDataDBType::LANGUAGE);
    OrvaneDataDBType::ClearVersion(*OrvaneDataDBType::SCENARIO_LANGUAGE);
}
