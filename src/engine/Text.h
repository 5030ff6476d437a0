#pragma once
#include <string>
#include <string_view>
#include <vector>

/// How texts are compared. The only difference is whether case matters: no language has its own rules here.
enum class StringComparison : int {
    CurrentCulture, CurrentCultureIgnoreCase, InvariantCulture, InvariantCultureIgnoreCase, Ordinal, OrdinalIgnoreCase
};

/// Texts are UTF-8, but lengths and positions count UTF-16 units, so an emoji usually counts as two. Nothing depends on
/// a locale. Invalid bytes are read as U+FFFD.
namespace Text {

int Length(std::string_view text);

/// At most the first `length` units, without half a character at the end.
std::string First(std::string_view text, int length);

std::string Replace(std::string_view text, std::string_view from, std::string_view to);

/// Splits a text at each of the separating characters (Split), or at each whole separator (SplitAt).
std::vector<std::string> Split(std::string_view text, std::string_view separators, bool dropEmpty = false);
std::vector<std::string> SplitAt(std::string_view text, std::string_view separator, bool dropEmpty = false);

/// Removes white space, or the given characters, from both ends.
std::string Trim(std::string_view text);
std::string Trim(std::string_view text, std::string_view characters);
std::string TrimStart(std::string_view text, std::string_view characters);
std::string TrimEnd(std::string_view text, std::string_view characters);

/// Adds `fill` on the left until the text has `length` units.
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

/// For loops over UTF-16 units: `for (char16_t c : Text::Units(text))`.
std::u16string Units(std::string_view text);
std::string FromUnits(std::u16string_view units); // half a character becomes U+FFFD
/// Position of the first match in units; -1 if there is none or `part` is empty.
int Find(std::u16string_view text, std::u16string_view part, int start, StringComparison comparison);
/// For loops over whole characters.
std::u32string Codes(std::string_view text);
std::string FromCode(char32_t code);

bool IsDigit(char32_t c); // a decimal digit of any script
bool IsLetter(char32_t c);
bool IsLetterOrDigit(char32_t c);
bool IsSeparator(char32_t c); // blanks and line separators, not control characters
bool IsWhiteSpace(char32_t c);
char32_t ToLower(char32_t c);
char32_t ToUpper(char32_t c);

/// Whether the text is empty or only white space.
bool IsBlank(std::string_view text);

} // namespace Text
