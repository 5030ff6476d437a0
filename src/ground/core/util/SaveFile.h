#pragma once
#include "engine/net/GSObject.h"

#include <optional>

/// A list of records in a file: a byte for the kind of record, the count, and the fields of each record. A record type
/// has `Kind`, `Read(ByteArray&)` and `Write(ByteArray&)`.
namespace SaveFile {

void WriteText(ByteArray& bytes, const std::string& text);
std::string ReadText(ByteArray& bytes);

/// Writes either the whole file or nothing. Creates the folder if needed.
bool WriteBytes(const std::string& path, const ByteArray& bytes);
ByteArray ReadBytes(const std::string& path);

template <class Record>
bool SaveBinaryData(const std::vector<Record>& records, const std::string& path) {
    ByteArray bytes;
    bytes.WriteByte(Record::Kind);
    bytes.WriteInt(static_cast<int>(records.size()));
    for (const Record& record : records) record.Write(bytes);
    return WriteBytes(path, bytes);
}

/// Returns nothing if the file is missing, too short or too long, or holds another kind of record.
template <class Record>
std::optional<std::vector<Record>> LoadBinaryData(const std::string& path) try {
    ByteArray bytes = ReadBytes(path);
    if (bytes.ReadByte() != Record::Kind) return {};
    std::vector<Record> records;
    for (auto left = static_cast<uint32_t>(bytes.ReadInt()); left > 0; left--) records.emplace_back().Read(bytes);
    if (bytes.BytesAvailable() > 0) return {};
    return records;
} catch (const OutOfRangeError&) {
    return {};
}

/// Makes any text usable in a file name: all characters except letters, digits and "@._-" become %XX.
std::string NamePart(std::string_view text);

} // namespace SaveFile
