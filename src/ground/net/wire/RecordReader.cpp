#include "ground/net/wire/RecordReader.h"

#include "engine/Format.h"

std::vector<std::shared_ptr<GSObject>> RecordReader::Objects(std::string_view key) const {
    std::vector<std::shared_ptr<GSObject>> objects;
    if (const auto array = Or<std::shared_ptr<GSArray>>(key, {}))
        for (const GSDataWrapper& value : *array) {
            if (!value.Is<std::shared_ptr<GSObject>>()) Refuse(key, "holds more than objects");
            objects.push_back(value.GetGSObject());
        }
    return objects;
}

RecordReader::ByteReader RecordReader::Bytes(std::string_view key) const {
    return {*this, key, Get<std::shared_ptr<ByteArray>>(key)->Bytes};
}

void RecordReader::Refuse(std::string_view key, const char* fault) const {
    throw FormatError(Format("Bad {0} record: \"{1}\" {2}", name, key, fault));
}
