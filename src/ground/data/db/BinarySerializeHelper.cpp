/*
 * Stores JSON behind a one-line header and reads it back. Both directions build the header with
 * the same function, so changing it makes existing files unreadable.
 */
#include "ground/data/db/BinarySerializeHelper.h"

#include "engine/Errors.h"
#include "engine/device/Files.h"
#include "ground/core/Debugs.h"

#include <filesystem>

// The first line contains the format, its version, and the length of the JSON text that follows.
static std::string Header(size_t length) { return "client records 1 " + std::to_string(length) + "\n"; }

bool BinarySerializeHelper::Write(const std::string& filePath, const Json& data) {
    const std::string text = data.Dump();
    std::error_code ignored; // writing the file reports any error
    std::filesystem::create_directories(std::filesystem::path(filePath).parent_path(), ignored);
    if (WriteFile(filePath, Header(text.size()) + text)) return true;
    Debugs::LogError("Serialize 에 실패하였습니다.:", filePath);
    return false;
}

std::optional<Json> BinarySerializeHelper::Read(const std::string& filePath) {
    // A missing file is a normal case and isn't logged, unlike a damaged one.
    if (!std::filesystem::exists(filePath)) return {};
    try {
        const std::string file = ReadFile(filePath);
        // Without a line break, npos + 1 wraps to 0 and the whole file counts as text. The
        // comparison then fails, as it does when "{}" is cut to "{": the stored length is 2, the
        // rebuilt one 1.
        const std::string text = file.substr(std::min(file.size(), file.find('\n') + 1));
        if (file != Header(text.size()) + text) throw FormatError(filePath + " is damaged");
        return Json::Parse(text);
    } catch (const std::exception& cause) {
        Debugs::LogError("Deserialize 에 실패하였습니다. null 을 반환합니다.", cause.what());
        return {};
    }
}
