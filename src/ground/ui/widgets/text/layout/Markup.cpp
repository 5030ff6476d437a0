/*
 * Recognises the tags in a text and tracks the styles that they open. ReadTag looks at a single
 * position and knows nothing of earlier tags; RunningStyle::Apply then decides whether the tag has
 * an effect, and Over puts the open styles on a character. StripSymbols works in the opposite
 * direction, writing special characters as escapes that ReadTag recognises.
 */
#include "ground/ui/widgets/text/layout/Markup.h"

#include "engine/Text.h"

namespace Markup {

namespace {

bool IsOneOf(char16_t c, std::u16string_view characters) { return characters.find(c) != characters.npos; }
bool IsDigit(char16_t c) { return c >= '0' && c <= '9'; }
char16_t Lower(char16_t c) { return c >= 'A' && c <= 'Z' ? c + ('a' - 'A') : c; }
constexpr std::u16string_view escaped = u"[\\]";

} // namespace

std::optional<Tag> ReadTag(std::u16string_view text, size_t index) {
    // Positions after the end give a null character, which none of the tests below accept, so a
    // tag cut off by the end of the text isn't read.
    const auto c = [&](size_t k) { return index + k < text.size() ? text[index + k] : u'\0'; };
    if (c(0) != '[') return {};
    if (c(2) == ']') {
        if (c(1) == '-') return Tag{Tag::Kind::Reset, 3};
        if (IsOneOf(Lower(c(1)), u"biuspt")) return Tag{Tag::Kind::Open, 3, Lower(c(1))};
        if (IsOneOf(c(1), escaped)) return Tag{Tag::Kind::Escape, 3, c(1)};
    }
    if (c(1) == '/' && c(3) == ']') {
        if (c(2) == 'E') return Tag{Tag::Kind::Close, 4, 'E'};
        if (IsOneOf(Lower(c(2)), u"biuscfpt")) return Tag{Tag::Kind::Close, 4, Lower(c(2))};
    }
    // Needs exactly two digits, so a size below ten has a leading zero, as in [f08].
    if (Lower(c(1)) == 'f' && IsDigit(c(2)) && IsDigit(c(3)) && c(4) == ']')
        return Tag{Tag::Kind::Size, 5, 0, (c(2) - '0') * 10 + (c(3) - '0')};
    Tag color{Tag::Kind::Color, 10};
    // Four digits for the top follow the bracket, then four for the bottom: [F00F0F0F] runs from
    // opaque red to opaque green.
    if (c(9) == ']' && TryParseColor32(color.top, text, index + 1) && TryParseColor32(color.bottom, text, index + 5))
        return color;
    return {};
}

std::string StripSymbols(std::string_view text) {
    constexpr int longest =
        1000; // in UTF-16 units; more than anyone can type, and an endless text would slow down every frame
    // A UTF-8 text never has fewer bytes than UTF-16 units, so this quick check can't miss one
    // that is too long.
    const std::string cut = text.size() > longest ? Text::First(text, longest) : std::string(text);
    std::string safe;
    for (const char c : cut) {
        // Going byte by byte is enough, as these ASCII characters never occur inside a longer
        // UTF-8 sequence. "a[b" becomes "a[[]b".
        if (IsOneOf(static_cast<unsigned char>(c), escaped)) safe += {'[', c, ']'};
        else safe += c;
    }
    return safe;
}

bool AdvanceSymbol(std::u16string_view text, int& index) {
    const auto tag = index >= 0 ? ReadTag(text, static_cast<size_t>(index)) : std::nullopt;
    if (!tag || tag->kind == Tag::Kind::Escape || IsOneOf(tag->letter, u"ptE")) return false;
    index += tag->length;
    return true;
}

bool TryParseColor32(Color& color, std::u16string_view text, size_t offset) {
    // If a digit is invalid or missing, the colour stays opaque black, as the digits are used only
    // once all four are read.
    color = {0, 0, 0, 1};
    int digits[4];
    for (size_t i = 0; i < 4; i++)
        if (offset + i >= text.size() || !TryHexToDecimal(text[offset + i], digits[i])) return false;
    color = {digits[0] / 16.f, digits[1] / 16.f, digits[2] / 16.f, digits[3] / 16.f};
    return true;
}

bool TryHexToDecimal(char16_t ch, int& number) {
    const bool letter = IsOneOf(Lower(ch), u"abcdef");
    // 'A' gives 11 and 'F' 16, while '9' stays 9.
    number = letter ? HexToDecimal(ch) + 1 : IsDigit(ch) ? HexToDecimal(ch) : 0;
    return letter || IsDigit(ch);
}

int HexToDecimal(char16_t ch) {
    return IsDigit(ch) ? ch - '0' : IsOneOf(Lower(ch), u"abcdef") ? Lower(ch) - 'a' + 10 : 15;
}

Color ParseColor32(std::u16string_view text, size_t offset) {
    // The first test protects the subtraction, which is unsigned and would wrap around for an
    // offset beyond the end.
    if (offset > text.size() || text.size() - offset < 8) return {0, 0, 0, 1};
    const auto channel = [&](size_t i) {
        return (16 * HexToDecimal(text[offset + i]) + HexToDecimal(text[offset + i + 1])) / 255.f;
    };
    return {channel(0), channel(2), channel(4), channel(6)};
}

} // namespace Markup

int* RunningStyle::Counter(char16_t letter) {
    switch (letter) {
    case 'b': return &boldCount;
    case 'i': return &italicCount;
    case 'u': return &underlineCount;
    case 's': return &strikethroughCount;
    default: return nullptr;
    }
}

// The style changes only if this returns true. Bold and its like are counted, so after [b][b][/b]
// the text is still bold; sizes and colours are stacked, so closing one brings back the one
// before.
bool RunningStyle::Apply(const Markup::Tag& tag) {
    using Kind = Markup::Tag::Kind;
    const auto pop = [](auto& stack) { return !stack.empty() && (stack.pop_back(), true); };
    int* counter = Counter(tag.letter);
    switch (tag.kind) {
    case Kind::Reset: *this = {}; return true;
    case Kind::Size: sizeList.push_back(tag.size); return true;
    case Kind::Color: colorList.emplace_back(tag.top, tag.bottom); return true;
    // Letters without a counter, such as those of buttons, are refused here.
    case Kind::Open: return counter && ++*counter;
    case Kind::Close:
        if (tag.letter == 'c') return pop(colorList);
        if (tag.letter == 'f') return pop(sizeList);
        return counter && *counter > 0 && (--*counter, true);
    case Kind::Escape: break;
    }
    return false;
}

CharOutput RunningStyle::Over(CharOutput plain) const {
    // The four flags are replaced even if `plain` had them set, whereas size and colours keep
    // their plain values until a tag is open.
    plain.bold = boldCount > 0;
    plain.italic = italicCount > 0;
    plain.underline = underlineCount > 0;
    plain.strikethrough = strikethroughCount > 0;
    if (!sizeList.empty()) plain.size = sizeList.back();
    plain.hasOwnColor = !colorList.empty();
    if (plain.hasOwnColor) std::tie(plain.top, plain.bottom) = colorList.back();
    return plain;
}
