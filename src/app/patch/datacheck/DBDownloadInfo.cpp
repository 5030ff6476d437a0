#include "app/patch/datacheck/DBDownloadInfo.h"

#include "ground/data/db/OrvaneDataDBType.h"
#include "ground/net/wire/RecordReader.h"

DBDownloadInfo::Item DBDownloadInfo::Item::FromGSObject(const GSObject& entry) {
    const RecordReader read("data base version", entry);
    return {OrvaneDataDBType::GetByKey(read.Get<uint8_t>("1")), read.Get<int16_t>("2"), read.Get<uint8_t>("3") == 1,
            read.Get<int>("4"), read.Get<int>("5")};
}

DBDownloadInfo DBDownloadInfo::FromGSObject(const GSObject& reply) {
    const RecordReader read("resource versions", reply);
    DBDownloadInfo info;
    read("k1", info.AESKey)("k2", info.AESIV)("3", info.ResourceVersion);
    if (!info.AESKey || !info.AESIV) throw FormatError("The resource versions come without keys");
    for (const char* list : {"4", "5"})
        for (const auto& entry : read.Objects(list))
            if (const Item item = Item::FromGSObject(*entry); item.Type) info.Items.push_back(item);
    return info;
}

CountryResInfo::CountryResInfo(const GSObject& entry) {
    RecordReader("language file", entry)("1", DataType)("2", CountryId)("3", DataSize)("4", ZipDataSize);
}
