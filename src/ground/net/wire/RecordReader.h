#pragma once
#include "engine/BigEndian.h"
#include "engine/Errors.h"
#include "engine/net/GSObject.h"

/// Reads a record of the server into members, whose types are those on the wire. An absent key gives 0 or the empty
/// text; a value of another type, or bytes that end too early, throw a FormatError that names the record. So does an
/// absent record or array, as nobody could read it: `Or<Record>(key, {})` gives null where it may be missing.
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
    /// The objects of an array; none if the key is absent.
    std::vector<std::shared_ptr<GSObject>> Objects(std::string_view key) const;

    /// Big-endian numbers one after another, from the array's start whatever its position.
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

/// For a record that the typed getters read: gives what `read` makes of it. If it is absent, short or of wrong types,
/// that is a FormatError with its name.
auto ReadRecord(const char* name, const auto& source, auto read) {
    try {
        if (!source) throw AbsentError("it is missing");
        return read();
    } catch (const std::runtime_error& error) {
        throw FormatError(std::string("Malformed ") + name + ": " + error.what());
    }
}
