#include "ground/data/db/OrvaneMainDBType.h"

#include "engine/device/Preferences.h"
#include "ground/data/db/MD5HAshCompare.h"
#include "ground/data/db/SQLManager.h"
#include "ground/data/db/SerializationConstants.h"
#include "ground/data/tables/cResource.h"

#include <filesystem>
#include <fstream>

DEFINE_ENUM(OrvaneMainDBType, MAIN_DB_TYPES)

std::string OrvaneMainDBType::dirPath() {
    const std::string path = cResource::TemporaryCachePath() + "/Data/";
    std::error_code ignored; // writing a file there will report any error
    std::filesystem::create_directories(path, ignored);
    return path;
}

std::string OrvaneMainDBType::filePath() const { return dirPath() + std::string(Value); }

std::shared_ptr<SQLDataBase> OrvaneMainDBType::data() const { return SQLManager::Instance().Item(std::string(Value)); }

void OrvaneMainDBType::ConnectDB() const {
    CloseDB();
    SQLManager::Instance().AddDataBase(std::string(Value), filePath(), SQLDataBaseType::FILEToMemoryShare,
                                       SerializationConstants::AES_IV());
}

void OrvaneMainDBType::CloseDB() const { SQLManager::Instance().Remove(std::string(Value)); }

int OrvaneMainDBType::mdbVer() { return Preferences::GetInt(mdbVerKey, -1); }

void OrvaneMainDBType::SetmdbVer(int version) {
    Preferences::SetInt(mdbVerKey, version);
    Preferences::Save();
}

std::string OrvaneMainDBType::mdbHash() const { return Preferences::GetText(mdbHashKey()); }

void OrvaneMainDBType::SetmdbHash(const std::string& hash) const {
    Preferences::SetText(mdbHashKey(), hash);
    Preferences::Save();
}

std::string OrvaneMainDBType::FileHash() const {
    std::ifstream file(filePath(), std::ios::binary);
    Crypto::Digest digest("MD5");
    std::array<char, 65536> part;
    while (file.read(part.data(), part.size()), file.gcount() > 0)
        digest.Add(BytesOf({part.data(), static_cast<size_t>(file.gcount())}));
    if (!file.eof() && std::filesystem::exists(filePath())) throw std::runtime_error(filePath() + " can't be read");
    return MD5HAshCompare::ByteArrayToString(digest.Finish());
}
