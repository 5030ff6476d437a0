#include "app/patch/datacheck/DataCheckSteps.h"
#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "engine/device/Preferences.h"
#include "ground/data/db/SQLiteDB.h"
#include "ground/data/db/SerializationConstants.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"

#include <filesystem>

static constexpr int CheckingGameDataText = 261546;
static constexpr int UnreadableDataText = 261547;

std::optional<std::string> DBHashCheckState::HashText(const OrvaneMainDBType& db) {
    if (!std::filesystem::exists(db.filePath())) return {};
    return db.FileHash().substr(0, 30); // only 15 of the 16 bytes are saved, as in older versions
}

/// Whether the key opens the installed database. It doesn't if the server's key has changed since the installation.
static bool Opens(const std::string& path, const std::string& key) try {
    SQLiteDB file;
    file.OpenReadOnly(path);
    file.Key(key);
    file.Size();
    return true;
} catch (const SqliteException&) {
    return false;
}

static void Delete(const OrvaneMainDBType& db) {
    std::error_code ignored; // if this fails, installing the new file will report it
    std::filesystem::remove(db.filePath(), ignored);
}

Observable<int> DBHashCheckState::CheckDBHashAsObservable(const OrvaneMainDBType* db) {
    db->CloseDB();
    const auto read = [db, key = SerializationConstants::AES_IV()]() -> std::optional<std::string> {
        try {
            const std::optional<std::string> hash = HashText(*db);
            return hash && Opens(db->filePath(), key) ? hash : std::nullopt;
        } catch (...) {
            Delete(*db);
            throw;
        }
    };
    return OnWorker(read).Select([this, db](const std::optional<std::string>& hash) -> int {
        const bool isSound = hash == db->mdbHash();
        if (!isSound) Delete(*db);
        progress++;
        ShowProgress();
        return isSound;
    });
}

void DBHashCheckState::Execute() {
    stateDis.Dispose();
    progress = 0;
    std::vector<Observable<int>> hashCheckList;
    for (const OrvaneMainDBType& db : OrvaneMainDBType::GetValues())
        hashCheckList.push_back(CheckDBHashAsObservable(&db));
    stateDis.Add(WhenAll(hashCheckList).Subscribe(this, &DBHashCheckState::OnResults,
                                                  [this](const Failure& failure) { OnError(failure); }));
}

void DBHashCheckState::ShowProgress() {
    const auto dbCount = static_cast<float>(OrvaneMainDBType::GetValues().size());
    curScene->ChangeLoadingValue(cText::GetText(CheckingGameDataText), 0, static_cast<float>(progress), dbCount, 1);
}

static void Forget(const OrvaneMainDBType& db) {
    Preferences::SetText(db.mdbHashKey(), "");
    for (const auto& each : *DBVersionInfo::dbList) {
        if (each->type->mainDBType != &db) continue;
        each->clientVersion = -1;
        // Saved for all tables of the file: if only some of them are installed again, the others must not be treated as
        // present.
        Preferences::SetInt(each->type->GetDataTypeKey(), -1);
    }
}

static void MarkOutdated() {
    bool language = false, other = false;
    for (const auto& each : *DBVersionInfo::dbList) {
        const bool differs = each->serverVersion != -1 && each->clientVersion != each->serverVersion;
        each->needUpdate = !each->isServerDB && (each->clientVersion == -1 || differs);
        each->downloadProgress = each->parsingProgress = each->needUpdate ? 0 : 1;
        if (each->needUpdate) (each->IsLanguage() ? language : other) = true;
    }
    if (language || other) NetworkManager::Instance()->changeLanguageOnly = !other;
}

void DBHashCheckState::OnResults(const std::vector<int>& sound) {
    for (size_t i = 0; i < sound.size(); i++)
        if (!sound[i]) Forget(OrvaneMainDBType::GetValues()[i]);
    MarkOutdated();

    // The server's reply was for a version that isn't installed any more.
    const bool mustAskAgain = std::ranges::count(sound, false) > 0 && OrvaneMainDBType::mdbVer() != -1;
    if (mustAskAgain) OrvaneMainDBType::SetmdbVer(-1);
    Preferences::Save();
    mustAskAgain ? onDataError() : onComplete();
}

void DBHashCheckState::OnError(const Failure& failure) {
    if (CountFailure(failure.Message())) OfferRetry(UnreadableDataText, StartOver());
    else onDataError();
}
