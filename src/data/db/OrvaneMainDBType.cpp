/*
 * Ties each main data base to its file in the cache folder and to its entry in SQLManager, both
 * under the name in Value. ConnectDB has to run before data can find the entry.
 */
#include "data/db/OrvaneMainDBType.h"

#include "data/db/SQLManager.h"
#include "data/db/SerializationConstants.h"
#include "data/tables/cResource.h"

#include <filesystem>

DEFINE_ENUM(OrvaneMainDBType, MAIN_DB_TYPES)

std::string OrvaneMainDBType::dirPath() {
    const std::string path = cResource::TemporaryCachePath() + "/Data/";
    std::filesystem::create_directories(path);
    return path;
}

std::string OrvaneMainDBType::filePath() const { return dirPath() + std::string(Value); }

std::shared_ptr<SQLDataBase> OrvaneMainDBType::data() const { return SQLManager::Instance().Item(std::string(Value)); }

void OrvaneMainDBType::ConnectDB() const {
    // Drops the old entry first, so that the file is read anew.
    CloseDB();
    SQLManager::Instance().AddDataBase(std::string(Value), filePath(), SQLDataBaseType::FILEToMemoryShare,
                                       SerializationConstants::AES_IV());
}

void OrvaneMainDBType::CloseDB() const { SQLManager::Instance().Remove(std::string(Value)); }
