#pragma once
#include "engine/Vector.h"

#include <optional>
#include <string>
#include <vector>

/*
The tags that a text can contain:
    [b] [i] [u] [s]   bold, italic, underline, strikethrough, until [/b] ...
    [f24]             size, until [/f]
    [F00F0F0F]        top and bottom colour, RGBA with one digit each, until [/c]
    [-]               ends all of these
    [t]..[/t]         a touch area over the characters; [p]..[/p] a visible button
    [[] []] [\]       the character in the middle
    \n                a line break
Incomplete tags, and closing tags without an opening one, are shown as normal text.
*/
namespace Markup {

struct Tag {
    enum class Kind { Reset, Open, Close, Size, Color, Escape } kind;
    int length;
    char16_t letter = 0; // for Open and Close in lower case, except 'E'; for Escape the character itself
    int size = 0;
    Color top{}, bottom{};
};
/// Reads the tag that starts at `index`, even if it is a closing tag without an opening one.
std::optional<Tag> ReadTag(std::u16string_view text, size_t index);

/// Escapes a text written by a player, so that it is shown exactly as typed.
std::string StripSymbols(std::string_view text);
/// Moves `index` past a style tag. Returns false for anything else, including buttons and escapes.
bool AdvanceSymbol(std::u16string_view text, int& index);

/// Reads the four digits of a colour tag. The letters A to F stand for 11 to 16 sixteenths, so F is the full value.
bool TryParseColor32(Color& color, std::u16string_view text, size_t offset);
bool TryHexToDecimal(char16_t ch, int& number);
/// Reads RRGGBBAA in normal hexadecimal digits; opaque black if the text is too short.
Color ParseColor32(std::u16string_view text, size_t offset);
int HexToDecimal(char16_t ch); // 15 if it isn't a digit
constexpr bool IsSpace(char16_t ch) { return ch == ' ' || (ch >= 0x2009 && ch <= 0x200B); }

} // namespace Markup

/// A character after layout. A line feed ends a line.
struct CharOutput {
    char16_t character = ' ';
    bool bold = false, italic = false, underline = false, strikethrough = false;
    int size = 32;
    Color top{0, 0, 0, 1}, bottom{0, 0, 0, 1};
    bool hasOwnColor = false; // set by a tag
};

/// The style tags that are open at a certain position in a text.
class RunningStyle {
public:
    /// False if it isn't a style tag, or if a closing tag has no opening one.
    bool Apply(const Markup::Tag& tag);
    /// Applies the open tags to the text's own style.
    CharOutput Over(CharOutput plain) const;

private:
    int* Counter(char16_t letter);
    int boldCount = 0, italicCount = 0, underlineCount = 0, strikethroughCount = 0;
    std::vector<int> sizeList;
    std::vector<std::pair<Color, Color>> colorList;
};
