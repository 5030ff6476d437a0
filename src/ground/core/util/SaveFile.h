#pragma once
#include "engine/net/GSObject.h"

#include <optional>

/// A list of records in a file: a byte for their kind, their count, and each one's fields. A record type has
/// `Kind`, `Read(ByteArray&)` and `Write(ByteArray&)`.
namespace SaveFile {

void WriteText(ByteArray& bytes, const std::string& text);
std::string ReadText(ByteArray& bytes);

bool WriteBytes(const std::string& path, const ByteArray& bytes); // whole or not at all; makes the folder
ByteArray ReadBytes(const std::string& path);

template <class Record>
bool SaveBinaryData(const std::vector<Record>& records, const std::string& path) {
    ByteArray bytes;
    bytes.WriteByte(Record::Kind);
    bytes.WriteInt(static_cast<int>(records.size()));
    for (const Record& record : records) record.Write(bytes);
    return WriteBytes(path, bytes);
}

/// Nothing for a file that is missing, of another kind, too short or too long.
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

/// Any text as a part of a file's name: all but letters, digits and "@._-" is written as %XX.
std::string NamePart(std::string_view text);

} // namespace SaveFile
