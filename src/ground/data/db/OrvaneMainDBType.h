#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/data/db/SQLDataBase.h"

/// The three data-base files that hold all static tables. The value names the file and the open data base. Downloads
/// bring either single tables, which are merged into the file, or the whole file.
#define MAIN_DB_TYPES(ROW)                  \
    ROW(GameDB, 0, "EMAIN", true)           \
    ROW(TileDB, 1, "MAP_TILE", false)       \
    ROW(ClientDB, 2, "OrvaneClientDB", false)

struct OrvaneMainDBType : EnumBaseType<OrvaneMainDBType, uint8_t> {
    bool isAttachTable;
    ENUM_ROWS(OrvaneMainDBType, MAIN_DB_TYPES)
    static std::span<const OrvaneMainDBType> GetValues() { return Rows(); }

    static std::string dirPath(); // made on first use
    std::string filePath() const;
    /// The open data base; null if it isn't.
    std::shared_ptr<SQLDataBase> data() const;
    /// Opens the file anew with the run's key, copied into memory.
    void ConnectDB() const;
    void CloseDB() const;

    /// The resource version of the installed files; -1 when there are none.
    static int mdbVer();
    static constexpr const char* mdbVerKey = "MDB_VER";
    static void SetmdbVer(int version);
    /// The hash text of the file as it was installed; a file that has another one has been changed since.
    std::string mdbHash() const;
    std::string mdbHashKey() const { return "MDB_HASH_" + std::string(Value); }
    void SetmdbHash(const std::string& hash) const;
    /// The hash text of the file as it is.
    std::string FileHash() const;
};
