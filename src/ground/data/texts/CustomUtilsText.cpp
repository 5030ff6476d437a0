#include "ground/data/texts/CustomUtilsText.h"

#include "engine/DateTime.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/npcs/NpcDatas.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/cText.h"

namespace CustomUtils {

bool IsNullOrWhiteSpace(std::string_view text) { return Text::IsBlank(text); }
bool IsNumber(std::string_view text) { return !text.empty() && std::ranges::all_of(Text::Codes(text), Text::IsDigit); }

struct Block {
    char16_t first, last;
};
constexpr Block LatinCJK[] = {
    {0x0000, 0x007F}, // Latin
    {0x0E00, 0x0E7F}, // Thai
    {0x1100, 0x11FF}, // Hangul Jamo
    {0x2E80, 0x2EFF}, // CJK radicals
    {0x3000, 0x303F}, // CJK symbols and punctuation
    {0x3200, 0x9FFF}, // enclosed letters and months, CJK compatibility, ideographs
    {0xAC00, 0xD7AF}, // Hangul syllables
    {0xFE30, 0xFE4F}, // CJK compatibility forms
};
constexpr Block Japanese[] = {
    {'A', 'Z'}, {'a', 'z'}, {0x3040, 0x30FF}, // Hiragana, Katakana
    {0x3400, 0x4DBF}, {0x4E00, 0x9FFF}, {0xF900, 0xFAFF}, // ideographs
};

bool IsValidCJKText(std::string_view input) {
    const auto in = [](const auto& blocks) {
        return [&blocks](char16_t unit) {
            return std::ranges::any_of(blocks, [&](Block b) { return unit >= b.first && unit <= b.last; });
        };
    };
    if (Project::ContainProjectType(ProjectType::Halden_Japan))
        return !input.empty() && std::ranges::all_of(Text::Units(input), in(Japanese));
    if (Project::ContainProjectType(ProjectType::Castor_Global)) return CommonUtil::HasOnlyLetterAndDecimal(input);
    return std::ranges::any_of(Text::Units(input), in(LatinCJK));
}

std::string TrimeEnd0(std::string_view text) { return std::string(text.substr(0, text.find('\0'))); }
std::string TrimAll(std::string_view text) {
    std::string kept;
    for (char32_t c : Text::Codes(text))
        if (!Text::IsSeparator(c)) kept += Text::FromCode(c);
    return kept;
}
std::string TrimFrontLast(std::string_view text) {
    const std::u32string codes = Text::Codes(text);
    const auto first = std::ranges::find_if_not(codes, Text::IsSeparator);
    auto last = codes.end();
    while (last != first && Text::IsSeparator(last[-1])) last--;
    std::string kept;
    for (auto c = first; c != last; c++) kept += Text::FromCode(*c);
    return kept;
}
std::string ReadLine(std::string_view text, unsigned lineNum) {
    const auto lines = Text::Split(text, "\n");
    return lineNum < lines.size() ? Text::Trim(lines[lineNum]) : "";
}
std::string ReplaceFirst(std::string_view text, std::string_view search, std::string_view replace) {
    const size_t found = text.find(search);
    return found == std::string_view::npos ? std::string(text)
                                           : std::string(text).replace(found, search.size(), replace);
}
std::string URLNoCache(std::string_view url) { return Format("{0}?t={1}", url, DateTime::Now().Ticks()); }

std::string ColorText(const FormatArgument& obj, const Color& color) {
    const auto channel = [](float value) { return ::RoundToInt(std::clamp(value, 0.f, 1.f) * 255); };
    return Format("[{0:X2}{1:X2}{2:X2}]{3}[/c]", channel(color.r), channel(color.g), channel(color.b), obj.Text({}));
}
std::string StringColorForm(std::string_view text, const HexColor& colour) {
    return CommonUtil::StringColorForm(text, colour);
}

std::string ColorText(std::string_view str, std::string_view color) {
    return Format("<color={0}>{1}</color>", color, str);
}
std::string Resize(std::string_view text, int size) { return Format("<size={0}>{1}</size>", size, text); }
std::string Bold(std::string_view text) { return Format("<b>{0}</b>", text); }
std::string Italic(std::string_view text) { return Format("<i>{0}</i>", text); }

std::string GetNpcName(const NpcDatas* npc) {
    if (!npc) return "";
    return cText::GetText(npc->no == 7085 ? 90011 : npc->baseTalkData.at(0)->NpcName_id);
}

std::array<int, 4> GetPassedTimeStringByMillSec(int64_t milliseconds) {
    const int64_t seconds = milliseconds / 1000;
    return {static_cast<int>(seconds / 86400), static_cast<int>(seconds / 3600 % 24),
            static_cast<int>(seconds / 60 % 60), static_cast<int>(seconds % 60)};
}
int64_t CurrentTimeMillis() { return DateTime::UtcNow().ToUnixMilliseconds(); }

} // namespace CustomUtils
