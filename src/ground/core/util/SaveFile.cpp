/*
 * Provides the building blocks of save files: text with its length in front, whole files as byte
 * arrays, and file names made from any text. WriteText and ReadText must mirror each other, since
 * nothing else marks where a text ends.
 */
#include "ground/core/util/SaveFile.h"

#include "engine/device/Files.h"

#include <filesystem>

namespace SaveFile {

void WriteText(ByteArray& bytes, const std::string& text) {
    // The length counts bytes, not characters: "é" in UTF-8 is stored with length 2.
    bytes.WriteInt(static_cast<int>(text.size()));
    bytes.Bytes.insert(bytes.Bytes.end(), text.begin(), text.end());
}

std::string ReadText(ByteArray& bytes) {
    const auto text = bytes.ReadBytes(static_cast<uint32_t>(bytes.ReadInt()));
    return {text.begin(), text.end()};
}

bool WriteBytes(const std::string& path, const ByteArray& bytes) {
    // A failure to create the folder is ignored here, because the result of the write below is
    // what the caller gets.
    std::error_code toldByTheWrite;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), toldByTheWrite);
    return WriteFile(path, {reinterpret_cast<const char*>(bytes.Bytes.data()), bytes.Bytes.size()});
}

ByteArray ReadBytes(const std::string& path) {
    const std::string content = ReadFile(path);
    return ByteArray({content.begin(), content.end()});
}

std::string NamePart(std::string_view text) {
    constexpr char hex[] = "0123456789ABCDEF";
    std::string part;
    // Unsigned, so that bytes above 127 don't turn negative and index outside the digits.
    for (const unsigned char c : text) {
        // "%" itself isn't plain and becomes %25, so two different texts can't give the same name.
        const bool plain = (c < 128 && std::isalnum(c)) || std::string_view("@._-").find(c) != std::string_view::npos;
        if (plain) part += static_cast<char>(c);
        else part += {'%', hex[c >> 4], hex[c & 15]};
    }
    return part;
}

} // namespace SaveFile
