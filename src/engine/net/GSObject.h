#pragma once
#include "engine/Errors.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

/*
The typed values that all server messages consist of.

    auto payload = std::make_shared<GSObject>();
    payload->PutInt("1", slot);
    payload->PutByte("2", kind);
    ...
    for (const auto& item : *reply->GetGSArray("3")) Add(item.GetGSObject()->GetLong("1"));

A missing key gives 0, an empty text or an empty array, so the rest of the message can still be read. Only a missing
object (GetGSObject, GetGSArray, GetByteArray) throws KeyError. Each getter accepts only the stored type: any other one
throws TypeError. An index outside the array throws OutOfRangeError.
*/
class ByteArray;
class GSArray;
class GSObject;

/// All types: the name of the enumerator, the name in Get... and Put..., and the C++ type. Their codes count up from 1
/// and are part of the protocol.
#define GS_TYPES(ROW)                                            \
    ROW(BOOL, Bool, bool)                                        \
    ROW(BYTE, Byte, uint8_t)                                     \
    ROW(SHORT, Short, int16_t)                                   \
    ROW(INT, Int, int32_t)                                       \
    ROW(LONG, Long, int64_t)                                     \
    ROW(FLOAT, Float, float)                                     \
    ROW(DOUBLE, Double, double)                                  \
    ROW(UTF_STRING, String, std::string)                         \
    ROW(BOOL_ARRAY, BoolArray, std::vector<bool>)                \
    ROW(BYTE_ARRAY, ByteArray, std::shared_ptr<::ByteArray>)     \
    ROW(SHORT_ARRAY, ShortArray, std::vector<int16_t>)           \
    ROW(INT_ARRAY, IntArray, std::vector<int32_t>)               \
    ROW(LONG_ARRAY, LongArray, std::vector<int64_t>)             \
    ROW(FLOAT_ARRAY, FloatArray, std::vector<float>)             \
    ROW(DOUBLE_ARRAY, DoubleArray, std::vector<double>)          \
    ROW(UTF_STRING_ARRAY, StringArray, std::vector<std::string>) \
    ROW(GS_ARRAY, GSArray, std::shared_ptr<::GSArray>)           \
    ROW(GS_OBJECT, GSObject, std::shared_ptr<::GSObject>)

#define GS_TYPE_NAME(name, ...) name,
enum class GSDataType : uint8_t { NONE, GS_TYPES(GS_TYPE_NAME) };
#undef GS_TYPE_NAME
std::string_view EnumName(GSDataType type);

#define GS_TYPE_SAME(name, label, Held) || std::is_same_v<T, Held>
template <class T>
concept GSValue = false GS_TYPES(GS_TYPE_SAME);
#undef GS_TYPE_SAME

/// A value of any of these types, or no value.
class GSDataWrapper {
public:
    GSDataWrapper();
    template <GSValue T>
    GSDataWrapper(T held);
    // Not inline, because copying a variant of so many types would add a second of compile time to every file that
    // sends something.
    GSDataWrapper(const GSDataWrapper& other);
    GSDataWrapper(GSDataWrapper&& other) noexcept;
    GSDataWrapper& operator=(const GSDataWrapper& other);
    GSDataWrapper& operator=(GSDataWrapper&& other) noexcept;
    ~GSDataWrapper();

    GSDataType Type() const { return static_cast<GSDataType>(value.index()); }
    template <GSValue T>
    bool Is() const {
        return std::holds_alternative<T>(value);
    }
    template <GSValue T>
    const T& Get() const {
        if (const T* held = std::get_if<T>(&value)) return *held;
        ThrowOtherType(IndexOf<T>());
    }
    // GetBool(), GetByte() ... for each row of GS_TYPES.
#define GS_ACCESS(name, label, T) \
    const T& Get##label() const { return Get<T>(); }
    GS_TYPES(GS_ACCESS)
#undef GS_ACCESS

private:
#define GS_HELD(name, label, T) , T
    using Value = std::variant<std::monostate GS_TYPES(GS_HELD)>;
#undef GS_HELD
    void DropNull(); // turns a null array or object into "no value"
    template <GSValue T>
    static size_t IndexOf();
    [[noreturn]] void ThrowOtherType(size_t wanted) const;
    Value value;
};

/// A map with text keys, in the order in which the keys were first added.
class GSObject {
public:
    // GetBool(key), PutBool(key, value), GetByte ... for each row of GS_TYPES.
#define GS_ACCESS(name, label, T)                                                 \
    const T& Get##label(std::string_view key) const { return Value<T>(key); }     \
    void Put##label(std::string_view key, T value) { Put(key, GSDataWrapper(std::move(value))); }
    GS_TYPES(GS_ACCESS)
#undef GS_ACCESS

    bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
    const GSDataWrapper* Find(std::string_view key) const;
    const GSDataWrapper& Get(std::string_view key) const; // throws KeyError if there is no such key
    template <GSValue T>
    const T& Value(std::string_view key) const {
        if (const GSDataWrapper* found = Find(key)) return found->template Get<T>();
        if constexpr (requires { typename T::element_type; }) Get(key); // a missing object or array throws KeyError
        static const T absent{};
        return absent;
    }
    void Put(std::string_view key, GSDataWrapper value);

    using Entry = std::pair<std::string, GSDataWrapper>;
    size_t Size() const { return entries.size(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    /// For building a whole object in one call; all keys must be different.
    explicit GSObject(std::vector<Entry> entries) : entries(std::move(entries)) {}
    GSObject() = default;

private:
    std::vector<Entry> entries;
};

/// A message, or part of one.
using Record = std::shared_ptr<GSObject>;
/// Creates an object in which each value keeps its own type: `Keys({{"1", cid}, {"2", name}})`.
Record Keys(std::vector<GSObject::Entry> entries);

/// A list of values, which can have different types.
class GSArray {
public:
    // GetBool(index), AddBool(value), GetByte ... for each row of GS_TYPES.
#define GS_ACCESS(name, label, T)                                           \
    const T& Get##label(size_t index) const { return Get(index).Get<T>(); } \
    void Add##label(T value) { Add(GSDataWrapper(std::move(value))); }
    GS_TYPES(GS_ACCESS)
#undef GS_ACCESS

    const GSDataWrapper& Get(size_t index) const;
    void Add(GSDataWrapper value) { values.push_back(std::move(value)); }

    size_t Size() const { return values.size(); }
    auto begin() const { return values.begin(); }
    auto end() const { return values.end(); }

    explicit GSArray(std::vector<GSDataWrapper> values) : values(std::move(values)) {}
    GSArray() = default;

private:
    std::vector<GSDataWrapper> values;
};

/// Bytes with a read position. Numbers are big-endian, and writing appends at the end. Reading beyond the end throws
/// OutOfRangeError and doesn't change the position.
class ByteArray {
public:
    std::vector<uint8_t> Bytes;
    size_t Position = 0; // where the next read starts

    ByteArray() = default;
    explicit ByteArray(std::vector<uint8_t> bytes) : Bytes(std::move(bytes)) {}

    int BytesAvailable() const { return Position < Bytes.size() ? static_cast<int>(Bytes.size() - Position) : 0; }

    bool ReadBool() { return ReadByte() != 0; }
    uint8_t ReadByte();
    int16_t ReadShort();
    int32_t ReadInt();
    int64_t ReadLong();
    float ReadFloat();
    double ReadDouble();
    std::vector<uint8_t> ReadBytes(size_t count);

    void WriteBool(bool value) { WriteByte(value); }
    void WriteByte(uint8_t value) { Bytes.push_back(value); }
    void WriteShort(int16_t value);
    void WriteInt(int32_t value);
    void WriteLong(int64_t value);
    void WriteFloat(float value);
    void WriteBytes(std::span<const uint8_t> bytes);
};
