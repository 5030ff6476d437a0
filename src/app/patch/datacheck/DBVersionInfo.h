#pragma once
#include "engine/PerRun.h"
#include "ground/data/db/OrvaneDataDBType.h"

/// What the data check knows of one table's download.
struct DBVersionInfo {
    using List = std::vector<std::shared_ptr<DBVersionInfo>>;

    DBVersionInfo() = default;
    explicit DBVersionInfo(const OrvaneDataDBType* type); // with the version that is installed

    const OrvaneDataDBType* type = nullptr;
    int16_t clientVersion = -1, serverVersion = -1; // -1: none, or not known
    int language = -1;                              // in which texts are fetched
    std::string downURL;
    bool needUpdate = false; // stays set after installing: the bar goes on counting its bytes
    bool isServerDB = false; // clients don't get it
    bool use_zip = false;
    int size = 0, zip_size = 0;
    float downloadProgress = 0, parsingProgress = 0;
    Bytes bytes; // between download and installation

    /// Takes what the server offers, and the address that follows from it.
    void Update(int16_t version, bool useZip, int plainSize, int zipSize);
    int DownloadSize() const { return use_zip ? zip_size : size; }
    bool IsLanguage() const; // there is a file for each
    std::string MakeFileName() const;
    std::string GetResourceFormat() const { return (use_zip ? "Z" : "") + MakeFileName(); }

    inline static PerRun<List> dbList; // in the order of the types
    inline static PerRun<int16_t> clientResVer, serverResVer;
    static int64_t BytesToFetch(); // of all that need an update
    static std::shared_ptr<DBVersionInfo> Find(const OrvaneDataDBType* type);
};
