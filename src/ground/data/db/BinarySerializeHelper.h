#pragma once
#include "engine/Fields.h"

#include <optional>

/// Small files in which the client keeps records of its own: whatever names its fields, and lists of it.
namespace BinarySerializeHelper {

bool Write(const std::string& filePath, const Json& data);
std::optional<Json> Read(const std::string& filePath);

/// Replaces the file. False, and a line in the log, if that fails; the old file then stays.
template <class T>
bool SerializeBinary(const std::string& filePath, const T& dataObject) {
    return Write(filePath, ToJson(dataObject));
}
/// Nothing when the file is missing or no good; the latter is logged.
template <class T>
std::optional<T> DeserializeBinary(const std::string& filePath) {
    const auto data = Read(filePath);
    if (!data) return {};
    std::optional<T> record(std::in_place);
    FromJson(*record, *data, filePath);
    return record;
}

} // namespace BinarySerializeHelper
