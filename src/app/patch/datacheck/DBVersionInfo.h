#pragma once
#include "engine/PerRun.h"
#include "ground/data/db/OrvaneDataDBType.h"

/// The download of one table during the data check.
struct DBVersionInfo {
    using List = std::vector<std::shared_ptr<DBVersionInfo>>;

    DBVersionInfo() = default;
    explicit DBVersionInfo(const OrvaneDataDBType* type); // reads the installed version

    const OrvaneDataDBType* type = nullptr;
    int16_t clientVersion = -1, serverVersion = -1; // -1: none or unknown
    int language = -1;                              // language of the downloaded texts
    std::string downURL;
    bool needUpdate = false; // stays true after the installation, as the progress bar still counts it
    bool isServerDB = false; // a table that clients don't need
    bool use_zip = false;
    int size = 0, zip_size = 0;
    float downloadProgress = 0, parsingProgress = 0;
    Bytes bytes; // the downloaded file, until it is installed

    /// Stores what the server offers, and sets the matching address.
    void Update(int16_t version, bool useZip, int plainSize, int zipSize);
    int DownloadSize() const { return use_zip ? zip_size : size; }
    bool IsLanguage() const; // has a file for each language
    std::string MakeFileName() const;
    std::string GetResourceFormat() const { return (use_zip ? "Z" : "") + MakeFileName(); }

    inline static PerRun<List> dbList; // in the order of OrvaneDataDBType
    inline static PerRun<int16_t> clientResVer, serverResVer;
    static int64_t BytesToFetch(); // the total size of everything that needs an update
    static std::shared_ptr<DBVersionInfo> Find(const OrvaneDataDBType* type);
};
