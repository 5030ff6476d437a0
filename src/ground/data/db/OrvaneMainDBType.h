#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/data/db/SQLDataBase.h"

/// The three database files that contain all static tables. The value is the name of the file and of the open database.
/// A download contains either a single table, which is merged into the file, or the whole file.
#define MAIN_DB_TYPES(ROW)                  \
    ROW(GameDB, 0, "EMAIN", true)           \
    ROW(TileDB, 1, "MAP_TILE", false)       \
    ROW(ClientDB, 2, "OrvaneClientDB", false)

struct OrvaneMainDBType : EnumBaseType<OrvaneMainDBType, uint8_t> {
    bool isAttachTable;
    ENUM_ROWS(OrvaneMainDBType, MAIN_DB_TYPES)
    static std::span<const OrvaneMainDBType> GetValues() { return Rows(); }

    static std::string dirPath(); // created on first use
    std::string filePath() const;
    /// The open database; null if it isn't open.
    std::shared_ptr<SQLDataBase> data() const;
    /// Opens the file again with the current key, as a copy in memory.
    void ConnectDB() const;
    void CloseDB() const;

    /// The resource version of the installed files; -1 if there are none.
    static int mdbVer();
    static constexpr const char* mdbVerKey = "MDB_VER";
    static void SetmdbVer(int version);
    /// The file's hash when it was installed. If the file now has a different hash, it was changed.
    std::string mdbHash() const;
    std::string mdbHashKey() const { return "MDB_HASH_" + std::string(Value); }
    void SetmdbHash(const std::string& hash) const;
    /// The file's current hash.
    std::string FileHash() const;
};
