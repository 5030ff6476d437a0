#include "ground/data/texts/CommonUtilText.h"

#include "engine/Errors.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/TextReplacer.h"

#include <cmath>
#include <filesystem>

namespace CommonUtil {

std::string StringColorForm(std::string_view text, const HexColor& colour) {
    return StringColorForm(text, colour.GetFontColor());
}
std::string StringColorForm(std::string_view text, std::string_view colourCode) {
    return text.empty() ? "" : Format("[{0}]{1}[/c]", colourCode, text);
}
std::string StringSizeForm(std::string_view text, std::string_view size) {
    return text.empty() ? "" : Format("[f{0}]{1}[/f]", size, text);
}

std::string Color32ToHexColorString(Color32 c) {
    return Format("{0:X}{1:X}{2:X}{3:X}", c.r >> 4, c.g >> 4, c.b >> 4, c.a >> 4);
}
std::string Color32ToFontString(Color32 colour) { return Color32ToFontString(colour, colour); }
std::string Color32ToFontString(Color32 top, Color32 bottom) {
    return Color32ToHexColorString(top) + Color32ToHexColorString(bottom);
}

std::string StringFormat(int value) { return FormatNumber(value, "#,##0"); }
std::string StringFormat(int value, int width) { return Text::PadLeft(std::to_string(value), width, '0'); }

std::string ReplaceString(std::string_view text, std::string_view a) { return Text::Replace(text, "{0}", a); }
std::string ReplaceString(std::string_view text, std::string_view a, std::string_view b) {
    return Text::Replace(ReplaceString(text, a), "{1}", b);
}
std::string ReplaceString(std::string_view text, const std::vector<std::string>& values) {
    std::string replaced(text);
    for (size_t i = 0; i < values.size(); i++)
        replaced = Text::Replace(replaced, "{" + std::to_string(i) + "}", values[i]);
    return replaced;
}

std::string GetEnchantCountTail(int count) { return count > 0 ? " +" + std::to_string(count) : ""; }

std::string GetPercentText(int64_t part, int64_t whole, std::string_view format) {
    const double percent = whole ? 100.0 * static_cast<double>(part) / static_cast<double>(whole) : 0;
    const double millionths = std::trunc(percent * 1'000'000 + 0.001); // tolerates binary rounding errors
    return FormatNumber(millionths / 1'000'000, format.empty() ? "0.######" : format);
}
std::string GetPercentText(float percent, bool isMaxLevel) {
    if (isMaxLevel) return ClientTextExtensions::GetText(ClientText::G_TEXT_029);
    return TextLocalizerExtensions::GetReplacer(ClientText::H_TEXT_001)
        .AddValue(ReplacingValueType::PERCENT, TextOf(percent))
        .Replace();
}
std::string ConvertBytesToMBText(int64_t size) {
    return FormatNumber(Ceiling(static_cast<float>(size) / 1'048'576, 2), "F2");
}

float Ceiling(float value, int places) { return DecimalCeiling(value, places); }
float Floor(float value, int places) { return -DecimalCeiling(-value, places); }

void ParseToSizeInBytes(int64_t size, int64_t& scaled, int& exponent, bool binary, int maxExponent) {
    const int base = binary ? 1024 : 1000;
    for (exponent = 0; exponent < std::min(maxExponent, 6) && size >= base; exponent++) size /= base;
    scaled = size;
}

bool ValidateHexString(std::string_view s) { return s.size() == 8 && CheckHexCode(s); }
bool CheckHexCode(std::string_view s) { return s.find_first_not_of("0123456789ABCDEF") == std::string_view::npos; }

std::string GetHyperLink(std::string_view text) {
    const std::u32string codes = Text::Codes(text);
    const auto matches = [&](size_t place, std::u32string_view word) { // case-insensitive: `word` is in lower case
        for (size_t i = 0; i < word.size(); i++)
            if (place + i >= codes.size() || Text::ToLower(codes[place + i]) != word[i]) return size_t{0};
        return word.size();
    };
    const auto isHost = [](char32_t c) {
        return Text::IsLetterOrDigit(c) || c == '_' || c == '.' || c == '?' || c == '+';
    };
    const auto isRest = [](char32_t c) {
        return c < 0x80 &&
               (Text::IsLetterOrDigit(c) ||
                std::string_view("@~!#$%^&*()_-=+\\/?.:;',").find(static_cast<char>(c)) != std::string_view::npos);
    };
    std::string last;
    for (size_t start = 0; start < codes.size(); start++) {
        size_t end = start + matches(start, U"http");
        if (end == start) continue;
        end += matches(end, U"s");
        const size_t slashes = matches(end, U"://");
        const size_t host = end += slashes;
        while (end < codes.size() && isHost(codes[end])) end++;
        if (!slashes || end == host) continue;
        while (end < codes.size() && isRest(codes[end])) end++;
        last.clear();
        for (size_t i = start; i < end; i++) last += Text::FromCode(codes[i]);
        start = end - 1;
    }
    return last;
}

// Text files.

static std::string TextFile(std::string_view path) {
    namespace fs = std::filesystem;
    const fs::path folder = fs::weakly_canonical(AppFolders::Persistent());
    const fs::path file = fs::weakly_canonical(folder / (std::string(path) + ".txt")); // follows links, too
    if (std::mismatch(folder.begin(), folder.end(), file.begin(), file.end()).first != folder.end())
        throw ArgumentError("a text file outside of the app's folder", "path");
    return file;
}

void WriteStringToTextFile(std::string_view path, std::string_view text) {
    const std::string file = TextFile(path);
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
    if (!WriteFile(file, text)) throw std::runtime_error("can't write " + file);
}

std::string ReadStringFromTextFile(std::string_view path) {
    const std::string text = ReadFile(TextFile(path));
    return text.substr(0, text.find_first_of("\r\n"));
}

} // namespace CommonUtil
