#pragma once
#include "engine/Fields.h"

#include <optional>

/// Saves records of the client in small files. Works for types with NameFields, and for lists of them.
namespace BinarySerializeHelper {

bool Write(const std::string& filePath, const Json& data);
std::optional<Json> Read(const std::string& filePath);

/// Replaces the file. If that fails, logs an error, keeps the old file and returns false.
template <class T>
bool SerializeBinary(const std::string& filePath, const T& dataObject) {
    return Write(filePath, ToJson(dataObject));
}
/// Returns nothing if the file is missing or invalid; an invalid file is logged.
template <class T>
std::optional<T> DeserializeBinary(const std::string& filePath) {
    const auto data = Read(filePath);
    if (!data) return {};
    std::optional<T> record(std::in_place);
    FromJson(*record, *data, filePath);
    return record;
}

} // namespace BinarySerializeHelper
