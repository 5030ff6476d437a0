#include "user/records/CostumeData.h"

#include "ground/net/wire/RecordReader.h"

CostumeData CostumeData::Read(const GSObject& record) {
    CostumeData costume;
    RecordReader("costume", record)("2", costume.itemType)("3", costume.appearId)("6", costume.color);
    return costume;
}
