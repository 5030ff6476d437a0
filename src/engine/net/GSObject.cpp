#include "engine/net/GSObject.h"

#include "engine/BigEndian.h"

std::string_view EnumName(GSDataType type) {
#define GS_TYPE_TEXT(name, ...) #name,
    static constexpr std::string_view names[] = {"NONE", GS_TYPES(GS_TYPE_TEXT)};
#undef GS_TYPE_TEXT
    return static_cast<size_t>(type) < std::size(names) ? names[static_cast<size_t>(type)] : "";
}

GSDataWrapper::GSDataWrapper() = default;
GSDataWrapper::GSDataWrapper(const GSDataWrapper& other) = default;
GSDataWrapper::GSDataWrapper(GSDataWrapper&& other) noexcept = default;
GSDataWrapper& GSDataWrapper::operator=(const GSDataWrapper& other) = default;
GSDataWrapper& GSDataWrapper::operator=(GSDataWrapper&& other) noexcept = default;
GSDataWrapper::~GSDataWrapper() = default;

template <GSValue T>
GSDataWrapper::GSDataWrapper(T held) : value(std::move(held)) {
    DropNull();
}
template <GSValue T>
size_t GSDataWrapper::IndexOf() {
    return Value(T{}).index();
}
#define GS_INSTANCE(name, label, T)            \
    template GSDataWrapper::GSDataWrapper(T); \
    template size_t GSDataWrapper::IndexOf<T>();
GS_TYPES(GS_INSTANCE)
#undef GS_INSTANCE

void GSDataWrapper::DropNull() {
    const bool null = std::visit(
        [](const auto& held) {
            if constexpr (requires { held == nullptr; }) return held == nullptr;
            else return false;
        },
        value);
    if (null) value = {};
}

void GSDataWrapper::ThrowOtherType(size_t wanted) const {
    throw TypeError("The value is of type " + std::string(EnumName(Type())) + ", not " +
                    std::string(EnumName(static_cast<GSDataType>(wanted))));
}

Record Keys(std::vector<GSObject::Entry> entries) { return std::make_shared<GSObject>(std::move(entries)); }

const GSDataWrapper* GSObject::Find(std::string_view key) const {
    for (const Entry& entry : entries)
        if (entry.first == key) return &entry.second;
    return nullptr;
}

const GSDataWrapper& GSObject::Get(std::string_view key) const {
    if (const GSDataWrapper* found = Find(key)) return *found;
    throw KeyError("The object has no key \"" + std::string(key) + "\"");
}

void GSObject::Put(std::string_view key, GSDataWrapper value) {
    if (const GSDataWrapper* found = Find(key)) const_cast<GSDataWrapper&>(*found) = std::move(value);
    else entries.emplace_back(key, std::move(value));
}

const GSDataWrapper& GSArray::Get(size_t index) const {
    if (index < values.size()) return values[index];
    throw OutOfRangeError("The array has " + std::to_string(values.size()) + " values, none at " +
                          std::to_string(index));
}

template <class T>
static T Read(ByteArray& array) {
    if (static_cast<size_t>(array.BytesAvailable()) < sizeof(T))
        throw OutOfRangeError("The byte array ends before the value does");
    const T value = BigEndian::Read<T>(array.Bytes.data() + array.Position);
    array.Position += sizeof(T);
    return value;
}

uint8_t ByteArray::ReadByte() { return Read<uint8_t>(*this); }
int16_t ByteArray::ReadShort() { return Read<int16_t>(*this); }
int32_t ByteArray::ReadInt() { return Read<int32_t>(*this); }
int64_t ByteArray::ReadLong() { return Read<int64_t>(*this); }
float ByteArray::ReadFloat() { return Read<float>(*this); }
double ByteArray::ReadDouble() { return Read<double>(*this); }

std::vector<uint8_t> ByteArray::ReadBytes(size_t count) {
    if (static_cast<size_t>(BytesAvailable()) < count) throw OutOfRangeError("The byte array has fewer bytes left");
    const auto from = Bytes.begin() + static_cast<std::ptrdiff_t>(Position);
    Position += count;
    return {from, from + static_cast<std::ptrdiff_t>(count)};
}

void ByteArray::WriteShort(int16_t value) { BigEndian::Append(Bytes, value); }
void ByteArray::WriteInt(int32_t value) { BigEndian::Append(Bytes, value); }
void ByteArray::WriteLong(int64_t value) { BigEndian::Append(Bytes, value); }
void ByteArray::WriteFloat(float value) { BigEndian::Append(Bytes, value); }
void ByteArray::WriteBytes(std::span<const uint8_t> bytes) { Bytes.insert(Bytes.end(), bytes.begin(), bytes.end()); }
