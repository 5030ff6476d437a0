#pragma once
#include <string>
#include <string_view>
#include <vector>

/// How texts are compared. No language has rules of its own here: only whether case counts differs.
enum class StringComparison : int {
    CurrentCulture, CurrentCultureIgnoreCase, InvariantCulture, InvariantCultureIgnoreCase, Ordinal, OrdinalIgnoreCase
};

/// Texts are UTF-8; lengths and positions count UTF-16 units, so a character beyond the basic plane (an emoji) counts
/// two. Nothing depends on a locale. Broken bytes read as U+FFFD.
namespace Text {

int Length(std::string_view text);

/// At most the first `length` units; half of a character is left out.
std::string First(std::string_view text, int length);

std::string Replace(std::string_view text, std::string_view from, std::string_view to);

/// The pieces between any of the separating characters, or between whole separators.
std::vector<std::string> Split(std::string_view text, std::string_view separators, bool dropEmpty = false);
std::vector<std::string> SplitAt(std::string_view text, std::string_view separator, bool dropEmpty = false);

/// Without white space, or without the given characters, at both ends.
std::string Trim(std::string_view text);
std::string Trim(std::string_view text, std::string_view characters);
std::string TrimStart(std::string_view text, std::string_view characters);
std::string TrimEnd(std::string_view text, std::string_view characters);

/// Fills up with `fill` on the left (right) to `length` units.
std::string PadLeft(std::string_view text, int length, char fill = ' ');

template <class Texts>
std::string Join(std::string_view separator, const Texts& texts) {
    std::string joined;
    bool first = true;
    for (const auto& text : texts) {
        if (!first) joined += separator;
        joined += text;
        first = false;
    }
    return joined;
}

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
bool ContainsIgnoreCase(std::string_view text, std::string_view part);

/// For walks unit by unit: `for (char16_t c : Text::Units(text))`.
std::u16string Units(std::string_view text);
std::string FromUnits(std::u16string_view units); // half of a character becomes U+FFFD
/// The first place of a part in units, -1 if there is none; an empty part is nowhere.
int Find(std::u16string_view text, std::u16string_view part, int start, StringComparison comparison);
/// For walks character by character.
std::u32string Codes(std::string_view text);
std::string FromCode(char32_t code);

bool IsDigit(char32_t c); // a decimal digit of any script
bool IsLetter(char32_t c);
bool IsLetterOrDigit(char32_t c);
bool IsSeparator(char32_t c); // blanks and line separators, not control characters
bool IsWhiteSpace(char32_t c);
char32_t ToLower(char32_t c);
char32_t ToUpper(char32_t c);

/// Nothing but white space.
bool IsBlank(std::string_view text);

} // namespace Text
