#include "user/character/ChatText.h"

#include "engine/Text.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/ui/widgets/text/layout/Markup.h"

using Markup::StripSymbols;

static std::string OnOneLine(const std::string& typed, int longest) {
    std::u32string codes = Text::Codes(typed);
    for (char32_t& c : codes)
        if (c < ' ' || (c >= 0x7f && c < 0xa0) || c == 0x2028 || c == 0x2029) c = ' ';
    std::string line;
    for (const char32_t c : codes.substr(0, longest)) line += Text::FromCode(c);
    return Text::First(line, longest);
}

std::string ChatText::Shown(const std::string& typed, int longest) {
    return StripSymbols(CommonUtil::PurificationOfLanguage(OnOneLine(typed, longest)));
}

std::string ChatText::Name(const std::string& received) { return OnOneLine(received, LongestName); }
std::string ChatText::ShownName(const std::string& name) { return StripSymbols(Name(name)); }
