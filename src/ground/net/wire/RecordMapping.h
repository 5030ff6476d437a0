#pragma once
#include "engine/Fields.h"
#include "engine/net/GSObject.h"
#include "ground/net/wire/PacketBuffer.h"

/*
Converts plain records to and from server messages and bytes. A record names its fields in the same way as components:

    struct Offer { int id; bool isNew; std::string name; void NameFields(Fields& f) { f("id", id); ... } };

Supported types are bytes, shorts, ints, longs, floats and texts. Other fields are skipped, but still count for the
positions. If a field can't be read or stored, the call throws an exception; earlier fields keep their new values.
*/
namespace GSObjectUtil {

void setObjectData(const GSObject& obj, bool byName, void* record, const FieldType& type);
void setObjectData(DNReadBuffer& buffer, void* record, const FieldType& type);
void setGSObject(void* record, const FieldType& type, GSObject& obj);
void setByteArray(void* record, const FieldType& type, DNWriteBuffer& buffer);

// A field's key is its position: "0", "1" ...
template <class T>
T* setGSObjectToObjectData(const std::shared_ptr<GSObject>& obj, T* record) {
    if (!obj || !record) return nullptr;
    setObjectData(*obj, false, record, fieldType<T>);
    return record;
}
template <class T>
std::shared_ptr<GSObject> setObjectDataToGSObject(T& record, const std::shared_ptr<GSObject>& obj) {
    if (!obj) throw AbsentError("Exception!! setGSObject");
    setGSObject(&record, fieldType<T>, *obj);
    return obj;
}

// A field's key is its name.
template <class T>
T* setGSObjectToObjectDataName(const std::shared_ptr<GSObject>& obj, T* record) {
    if (!obj || !record) return nullptr;
    setObjectData(*obj, true, record, fieldType<T>);
    return record;
}

// The fields one after another, little-endian; before a text comes its length in bytes.
template <class T>
std::shared_ptr<ByteArray> getObjectToByteArray(T* record, const std::shared_ptr<ByteArray>& array) {
    if (!record || !array) return nullptr;
    DNWriteBuffer buffer;
    setByteArray(record, fieldType<T>, buffer);
    array->WriteBytes(buffer.getData());
    return array;
}
template <class T>
T* getByteArrayToObject(const std::shared_ptr<ByteArray>& array, T* record) {
    if (!array || !record) return nullptr;
    DNReadBuffer buffer(array->Bytes);
    setObjectData(buffer, record, fieldType<T>);
    return record;
}

// The binary format of each type.
void Read(DNReadBuffer& buffer, uint8_t& value);
void Read(DNReadBuffer& buffer, int16_t& value);
void Read(DNReadBuffer& buffer, int32_t& value);
void Read(DNReadBuffer& buffer, int64_t& value);
void Read(DNReadBuffer& buffer, float& value);
void Read(DNReadBuffer& buffer, std::string& value);

/// Reads a count and then that many values. Values of an unsupported type keep their default.
template <class T>
std::vector<T> getObject(const ByteArray& array) {
    DNReadBuffer buffer(array.Bytes);
    const int count = buffer.GetInt();
    // Each value has at least one byte. Without this check, a wrong count could use up all memory.
    if (count < 0 || static_cast<size_t>(count) > array.Bytes.size()) throw OutOfRangeError("The count is wrong");
    std::vector<T> values(static_cast<size_t>(count));
    if constexpr (requires(T & value) { Read(buffer, value); })
        for (T& value : values) Read(buffer, value);
    return values;
}

} // namespace GSObjectUtil
