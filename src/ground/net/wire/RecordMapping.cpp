#include "ground/net/wire/RecordMapping.h"

namespace GSObjectUtil {
namespace {

/// Calls `act` for every field of a supported type, with the typed pointer and the field's position among all fields.
template <class Act>
struct Visitor final : Fields {
    Visitor(const char* failure, Act act) : failure(failure), act(std::move(act)) {}

    void Visit(const char* name, void* field, const FieldType& type) override {
        const std::string place = std::to_string(count++);
        try {
            if (type.kind == FieldKind::Text) act(name, place, *static_cast<std::string*>(field));
            else if (type.kind == FieldKind::Real && type.size == 4) act(name, place, *static_cast<float*>(field));
            else if (type.kind == FieldKind::Whole && !type.enumName) Whole(name, place, field, type);
        } catch (const std::exception&) {
            throw std::runtime_error(failure);
        }
    }
    void Whole(const char* name, const std::string& place, void* field, const FieldType& type) {
        if (type.size == 1 && !type.isSigned) act(name, place, *static_cast<uint8_t*>(field));
        if (!type.isSigned) return;
        if (type.size == 2) act(name, place, *static_cast<int16_t*>(field));
        if (type.size == 4) act(name, place, *static_cast<int32_t*>(field));
        if (type.size == 8) act(name, place, *static_cast<int64_t*>(field));
    }

    const char* failure;
    Act act;
    int count = 0;
};

template <class Act>
void Each(void* record, const FieldType& type, const char* failure, Act act) {
    Visitor<Act> visitor(failure, std::move(act));
    type.nameFields(record, visitor);
}

void Write(DNWriteBuffer& buffer, uint8_t value) { buffer.write(value); }
void Write(DNWriteBuffer& buffer, int16_t value) { buffer.writeShort(value); }
void Write(DNWriteBuffer& buffer, int32_t value) { buffer.writeInt(value); }
void Write(DNWriteBuffer& buffer, int64_t value) { buffer.writeLong(value); }
void Write(DNWriteBuffer& buffer, float value) { buffer.writeFloat(value); }
void Write(DNWriteBuffer& buffer, const std::string& value) {
    buffer.writeInt(static_cast<int32_t>(value.size()));
    buffer.write({reinterpret_cast<const uint8_t*>(value.data()), value.size()});
}

} // namespace

void Read(DNReadBuffer& buffer, uint8_t& value) { value = buffer.Get(); }
void Read(DNReadBuffer& buffer, int16_t& value) { value = buffer.GetShort(); }
void Read(DNReadBuffer& buffer, int32_t& value) { value = buffer.GetInt(); }
void Read(DNReadBuffer& buffer, int64_t& value) { value = buffer.GetLong(); }
void Read(DNReadBuffer& buffer, float& value) { value = buffer.GetFloat(); }
void Read(DNReadBuffer& buffer, std::string& value) {
    const int length = buffer.GetInt();
    const auto bytes = buffer.Get(length);
    if (bytes.size() < static_cast<size_t>(length)) throw OutOfRangeError("The text is cut off");
    value.assign(bytes.begin(), bytes.end());
}

void setObjectData(const GSObject& obj, bool byName, void* record, const FieldType& type) {
    Each(record, type, "Exception!! setObjectData", [&]<class T>(const char* name, const std::string& place, T& field) {
        field = obj.Get(byName ? name : place).Get<T>();
    });
}
void setObjectData(DNReadBuffer& buffer, void* record, const FieldType& type) {
    Each(record, type, "Exception!! setObjectData",
         [&](const char*, const std::string&, auto& field) { Read(buffer, field); });
}
void setGSObject(void* record, const FieldType& type, GSObject& obj) {
    Each(record, type, "Exception!! setGSObject",
         [&]<class T>(const char*, const std::string& place, T& field) { obj.Put(place, GSDataWrapper(field)); });
}
void setByteArray(void* record, const FieldType& type, DNWriteBuffer& buffer) {
    Each(record, type, "Exception!! setByteArray",
         [&](const char*, const std::string&, auto& field) { Write(buffer, field); });
}

} // namespace GSObjectUtil
