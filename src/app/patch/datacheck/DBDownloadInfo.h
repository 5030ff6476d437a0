#pragma once
#include "ground/data/bundles/IDownloadInfo.h"

#include <cstdint>
#include <memory>
#include <vector>

class ByteArray;
class GSObject;
struct OrvaneDataDBType;

/// The server's versions of the databases, and the keys for them. The FromGSObject functions throw if a reply is
/// invalid.
struct DBDownloadInfo : IDownloadInfo {
    struct Item {
        const OrvaneDataDBType* Type; // null if this client doesn't know the type
        int16_t ServerVersion;
        bool IsServerDB;
        int Size, ZipSize;
        bool IsUseZip() const { return ZipSize != 0; }
        static Item FromGSObject(const GSObject& entry);
    };

    std::shared_ptr<ByteArray> AESKey, AESIV; // encrypted for this connection
    int16_t ResourceVersion = 0;
    std::vector<Item> Items; // only known types
    static DBDownloadInfo FromGSObject(const GSObject& reply);
};

/// The sizes of the text file for one language.
struct CountryResInfo {
    explicit CountryResInfo(const GSObject& entry);
    uint8_t DataType, CountryId;
    int DataSize, ZipDataSize;
};
