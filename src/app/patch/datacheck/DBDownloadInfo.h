#pragma once
#include "ground/data/bundles/IDownloadInfo.h"

#include <cstdint>
#include <memory>
#include <vector>

class ByteArray;
class GSObject;
struct OrvaneDataDBType;

/// The server's versions of the data bases, and their keys. The readers throw on a malformed reply.
struct DBDownloadInfo : IDownloadInfo {
    struct Item {
        const OrvaneDataDBType* Type; // null for one that this client doesn't know
        int16_t ServerVersion;
        bool IsServerDB;
        int Size, ZipSize;
        bool IsUseZip() const { return ZipSize != 0; }
        static Item FromGSObject(const GSObject& entry);
    };

    std::shared_ptr<ByteArray> AESKey, AESIV; // enciphered for this connection
    int16_t ResourceVersion = 0;
    std::vector<Item> Items; // of known types only
    static DBDownloadInfo FromGSObject(const GSObject& reply);
};

/// The sizes of one language's file of texts.
struct CountryResInfo {
    explicit CountryResInfo(const GSObject& entry);
    uint8_t DataType, CountryId;
    int DataSize, ZipDataSize;
};
