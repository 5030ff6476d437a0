#pragma once
#include "engine/Vector.h"

#include <optional>
#include <string>
#include <vector>

/*
The tags of a text:
    [b] [i] [u] [s]   bold, italic, underline, strikethrough, until [/b] ...
    [f24]             size, until [/f]
    [F00F0F0F]        colour of the top and of the bottom, RGBA in a digit each, until [/c]
    [-]               ends all of these
    [t]..[/t]         a touch area over the characters; [p]..[/p] a visible button
    [[] []] [\]       the character in the middle
    \n                a line break
What is no complete tag, or closes nothing, is drawn as it stands.
*/
namespace Markup {

struct Tag {
    enum class Kind { Reset, Open, Close, Size, Color, Escape } kind;
    int length;
    char16_t letter = 0; // Open, Close: in lower case, but for 'E'; Escape: the character
    int size = 0;
    Color top{}, bottom{};
};
/// The tag that begins at `index`, whether or not it has anything to close.
std::optional<Tag> ReadTag(std::u16string_view text, size_t index);

/// Escapes a player's text, so that it shows as it was typed.
std::string StripSymbols(std::string_view text);
/// Moves `index` past a style tag; buttons and escapes are none.
bool AdvanceSymbol(std::u16string_view text, int& index);

/// Four digits of a colour tag. Their letters count 11 to 16 sixteenths, so that F is a full channel.
bool TryParseColor32(Color& color, std::u16string_view text, size_t offset);
bool TryHexToDecimal(char16_t ch, int& number);
/// RRGGBBAA in ordinary digits; opaque black where the text is too short.
Color ParseColor32(std::u16string_view text, size_t offset);
int HexToDecimal(char16_t ch); // 15 for what is no digit
constexpr bool IsSpace(char16_t ch) { return ch == ' ' || (ch >= 0x2009 && ch <= 0x200B); }

} // namespace Markup

/// A laid-out character; '\n' ends a line.
struct CharOutput {
    char16_t character = ' ';
    bool bold = false, italic = false, underline = false, strikethrough = false;
    int size = 32;
    Color top{0, 0, 0, 1}, bottom{0, 0, 0, 1};
    bool hasOwnColor = false; // of a tag
};

/// The style tags that are open at a place of a text.
class RunningStyle {
public:
    /// False if it is no style tag, or has nothing to close.
    bool Apply(const Markup::Tag& tag);
    /// The text's own style with the open tags on top.
    CharOutput Over(CharOutput plain) const;

private:
    int* Counter(char16_t letter);
    int boldCount = 0, italicCount = 0, underlineCount = 0, strikethroughCount = 0;
    std::vector<int> sizeList;
    std::vector<std::pair<Color, Color>> colorList;
};
