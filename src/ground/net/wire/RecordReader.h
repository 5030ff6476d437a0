#pragma once
#include "engine/BigEndian.h"
#include "engine/Errors.h"
#include "engine/net/GSObject.h"

/// Reads a server record into members, whose types must be those in the message. A missing key gives 0 or an empty
/// text. A value of another type or too few bytes throw a FormatError with the record's name; so does a missing record
/// or array, unless you read it with `Or<Record>(key, {})`, which gives null.
///     const RecordReader read("pet", record);
///     read("1", seq)("2", id);
///     read.Bytes("0")(skill)(exp);
class RecordReader {
public:
    RecordReader(const char* name, const GSObject& record) : name(name), record(record) {}

    bool Has(std::string_view key) const { return record.ContainsKey(key); }
    template <GSValue T>
    T Get(std::string_view key) const {
        const GSDataWrapper* value = record.Find(key);
        if (value && !value->Is<T>()) Refuse(key, "is of another type");
        if constexpr (requires { typename T::element_type; })
            if (!value) Refuse(key, "is missing");
        return value ? value->Get<T>() : T{};
    }
    template <GSValue T>
    T Or(std::string_view key, T whenAbsent) const {
        return Has(key) ? Get<T>(key) : whenAbsent;
    }
    template <GSValue T>
    const RecordReader& operator()(std::string_view key, T& member) const {
        member = Get<T>(key);
        return *this;
    }
    /// The objects in an array; empty if the key is missing.
    std::vector<std::shared_ptr<GSObject>> Objects(std::string_view key) const;

    /// Reads big-endian numbers one after another, always from the start of the array.
    class ByteReader {
    public:
        template <class T>
        ByteReader& operator()(T& member) {
            if (left.size() < sizeof(T)) reader.Refuse(key, "is too short");
            member = BigEndian::Read<T>(left.data());
            left = left.subspan(sizeof(T));
            return *this;
        }
        template <class T>
        T Next() {
            T value{};
            (*this)(value);
            return value;
        }
        bool Has(size_t bytes) const { return left.size() >= bytes; }
        void Skip(size_t bytes) {
            if (!Has(bytes)) reader.Refuse(key, "is too short");
            left = left.subspan(bytes);
        }
        const RecordReader& reader;
        std::string_view key;
        std::span<const uint8_t> left;
    };
    ByteReader Bytes(std::string_view key) const;

private:
    [[noreturn]] void Refuse(std::string_view key, const char* fault) const;
    const char* name;
    const GSObject& record;
};

/// For records that are read with the typed getters: returns the result of `read`. If the record is missing, too short
/// or has wrong types, throws a FormatError with its name.
auto ReadRecord(const char* name, const auto& source, auto read) {
    try {
        if (!source) throw AbsentError("it is missing");
        return read();
    } catch (const std::runtime_error& error) {
        throw FormatError(std::string("Malformed ") + name + ": " + error.what());
    }
}
