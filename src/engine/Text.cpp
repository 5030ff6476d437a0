/*
 * Implements text operations on UTF-8 strings by decoding one character at a time. Next reads a
 * character and moves a byte position behind it, Append encodes one, and Width tells how many
 * UTF-16 units it takes. Positions inside the loops are byte offsets, while lengths and positions
 * exchanged with callers are UTF-16 units. Two templates hold the shared patterns: WithEach
 * converts a text character by character, and SplitWhere cuts it wherever a callback reports a
 * separator. Categories and case mappings come from utf8proc, and no state is kept between calls.
 */
#include "engine/Text.h"

#include <algorithm>
#include <utf8proc.h>

namespace Text {
namespace {

constexpr char32_t Broken = 0xFFFD;

/// Reads one character and moves `place` behind it.
char32_t Next(std::string_view text, size_t& place) {
    // `place` must be less than the size of the text, as this byte is read without a check.
    const unsigned char first = static_cast<unsigned char>(text[place]);
    if (first < 0x80) return static_cast<char32_t>(text[place++]);
    utf8proc_int32_t code = -1;
    const auto bytes = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + place,
                                        static_cast<utf8proc_ssize_t>(text.size() - place), &code);
    // For malformed bytes utf8proc_iterate returns a negative number. Moving on by one byte keeps
    // the callers' loops advancing, and each such byte yields its own U+FFFD.
    place += bytes > 0 ? static_cast<size_t>(bytes) : 1;
    return bytes > 0 ? static_cast<char32_t>(code) : Broken;
}

void Append(std::string& text, char32_t code) {
    if (code < 0x80) {
        text += static_cast<char>(code);
        return;
    }
    // Surrogate halves and numbers above 0x10FFFF have no valid UTF-8 form, so they are replaced
    // before encoding.
    if (code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) code = Broken;
    utf8proc_uint8_t bytes[4];
    const auto count = utf8proc_encode_char(static_cast<utf8proc_int32_t>(code), bytes);
    text.append(reinterpret_cast<const char*>(bytes), static_cast<size_t>(count));
}

constexpr int Width(char32_t code) { return code > 0xFFFF ? 2 : 1; }

utf8proc_category_t Category(char32_t c) { return utf8proc_category(static_cast<utf8proc_int32_t>(c)); }

template <class Convert>
std::string WithEach(std::string_view text, Convert convert) {
    std::string result;
    result.reserve(text.size());
    // The result can outgrow the reserved size: an invalid byte takes one byte in the text, but
    // three as U+FFFD.
    for (size_t place = 0; place < text.size();) Append(result, convert(Next(text, place)));
    return result;
}

// `separatorAt` gets a byte position and returns the length in bytes of the separator there, or 0.
// "a,,b" gives "a", "" and "b", or just "a" and "b" with `dropEmpty`. An empty text gives one
// empty piece, or none with `dropEmpty`.
template <class Found>
std::vector<std::string> SplitWhere(std::string_view text, bool dropEmpty, Found separatorAt) {
    std::vector<std::string> pieces;
    const auto add = [&](size_t from, size_t to) {
        if (to > from || !dropEmpty) pieces.emplace_back(text.substr(from, to - from));
    };
    size_t start = 0;
    for (size_t place = 0; place < text.size();) {
        if (const size_t length = separatorAt(place)) {
            add(start, place);
            start = place += length;
        } else {
            // A single byte is enough: in valid UTF-8 a separator cannot match in the middle of
            // another character.
            place++;
        }
    }
    add(start, text.size());
    return pieces;
}

} // namespace

int Length(std::string_view text) {
    int length = 0;
    for (size_t place = 0; place < text.size();) length += Width(Next(text, place));
    return length;
}

std::string First(std::string_view text, int length) {
    size_t end = 0;
    // `end` follows `place` only after a character has fitted; the break skips that step. For "a😀"
    // and length 2, "a" leaves 1, the emoji brings it to -1, and the result is "a".
    for (size_t place = 0; place < text.size(); end = place) {
        length -= Width(Next(text, place));
        if (length < 0) break;
    }
    return std::string(text.substr(0, end));
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    // An empty `from` would be found at `place` again and again, and the loop would never end.
    if (from.empty()) return std::string(text);
    size_t place = 0;
    for (size_t found; (found = text.find(from, place)) != std::string_view::npos; place = found + from.size())
        result.append(text.substr(place, found - place)).append(to);
    return result.append(text.substr(place));
}

std::vector<std::string> Split(std::string_view text, std::string_view separators, bool dropEmpty) {
    return SplitWhere(text, dropEmpty, [&](size_t place) -> size_t {
        // Separators are compared as whole characters, since two different characters can share
        // some of their bytes.
        for (size_t next = 0; next < separators.size();) {
            const size_t start = next;
            Next(separators, next);
            if (text.substr(place).starts_with(separators.substr(start, next - start))) return next - start;
        }
        return 0;
    });
}
std::vector<std::string> SplitAt(std::string_view text, std::string_view separator, bool dropEmpty) {
    // An empty separator has size 0, which means "none here", so the text stays in one piece.
    return SplitWhere(text, dropEmpty,
                      [&](size_t place) { return text.substr(place).starts_with(separator) ? separator.size() : 0; });
}

std::string Trim(std::string_view text) {
    // These starting values give an empty result if there is nothing but white space. For " a b "
    // they end up as 1 and 4, which keeps the blank in the middle.
    size_t from = text.size(), to = 0;
    for (size_t place = 0; place < text.size();) {
        const size_t before = place;
        if (IsWhiteSpace(Next(text, place))) continue;
        from = std::min(from, before);
        to = place;
    }
    return std::string(text.substr(from, to > from ? to - from : 0));
}
std::string TrimStart(std::string_view text, std::string_view characters) {
    size_t place = 0;
    while (place < text.size()) {
        size_t next = place;
        Next(text, next);
        if (characters.find(text.substr(place, next - place)) == std::string_view::npos) break;
        place = next;
    }
    return std::string(text.substr(place));
}
std::string TrimEnd(std::string_view text, std::string_view characters) {
    // Walks forwards, because characters are decoded from their first byte; `end` stays behind the
    // last character that is to be kept.
    size_t end = 0;
    for (size_t place = 0; place < text.size();) {
        const size_t before = place;
        Next(text, place);
        if (characters.find(text.substr(before, place - before)) == std::string_view::npos) end = place;
    }
    return std::string(text.substr(0, end));
}
std::string Trim(std::string_view text, std::string_view characters) {
    return TrimEnd(TrimStart(text, characters), characters);
}

std::string PadLeft(std::string_view text, int length, char fill) {
    // A text that is already long enough is returned whole, never cut.
    return std::string(static_cast<size_t>(std::max(length - Length(text), 0)), fill).append(text);
}

std::string ToLower(std::string_view text) {
    return WithEach(text, [](char32_t c) { return ToLower(c); });
}
std::string ToUpper(std::string_view text) {
    return WithEach(text, [](char32_t c) { return ToUpper(c); });
}
// Case is mapped one character to one character, so "ß" does not equal "SS".
bool EqualsIgnoreCase(std::string_view a, std::string_view b) { return ToUpper(a) == ToUpper(b); }
bool ContainsIgnoreCase(std::string_view text, std::string_view part) {
    return ToUpper(text).find(ToUpper(part)) != std::string::npos;
}

std::u16string Units(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (size_t place = 0; place < text.size();) {
        const char32_t code = Next(text, place);
        // The high half is 0xD800 + ((code - 0x10000) >> 10), folded into one constant. U+1F600
        // gives 0xD7C0 + 0x7D = 0xD83D, and then 0xDC00 + 0x200 = 0xDE00.
        if (Width(code) == 2) units += static_cast<char16_t>(0xD7C0 + (code >> 10));
        units += static_cast<char16_t>(Width(code) == 2 ? 0xDC00 + (code & 0x3FF) : code);
    }
    return units;
}
std::string FromUnits(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (size_t i = 0; i < units.size(); i++) {
        const char32_t unit = units[i];
        // Joins a high half with the low half behind it, and `++i` skips the latter: 0xD83D and
        // 0xDE00 give 0x1F400 + 0x200 = U+1F600. A half without its partner goes to Append as it
        // is and becomes U+FFFD there.
        if (unit >= 0xD800 && unit < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000)
            Append(text, ((unit - 0xD7C0) << 10) + (units[++i] & 0x3FF));
        else Append(text, unit);
    }
    return text;
}
static char16_t Folded(char16_t unit) {
    if (unit < 0x80) return unit >= 'a' && unit <= 'z' ? static_cast<char16_t>(unit - 32) : unit;
    if (unit >= 0x2E80 && unit < 0xA640) return unit; // scripts without upper and lower case
    // Surrogate halves lie in this range too, so Find compares characters above U+FFFF exactly,
    // even when it ignores case.
    if (unit >= 0xAC00 && unit < 0xF900) return unit;
    const char32_t upper = ToUpper(static_cast<char32_t>(unit));
    return upper > 0xFFFF ? unit : static_cast<char16_t>(upper);
}
int Find(std::u16string_view text, std::u16string_view part, int start, StringComparison comparison) {
    if (part.empty() || start < 0) return -1;
    // The values of StringComparison that ignore case are the odd ones, so the order of that enum
    // matters. If nothing is found, or `start` is behind the end, npos becomes -1 in the cast.
    if (static_cast<int>(comparison) % 2 == 0) return static_cast<int>(text.find(part, static_cast<size_t>(start)));
    // Limits `start` to the size, as an iterator must not go past the end.
    const auto from = text.begin() + std::min(start, static_cast<int>(text.size()));
    const auto found = std::search(from, text.end(), part.begin(), part.end(),
                                   [](char16_t a, char16_t b) { return a == b || Folded(a) == Folded(b); });
    return found == text.end() ? -1 : static_cast<int>(found - text.begin());
}
std::u32string Codes(std::string_view text) {
    std::u32string codes;
    codes.reserve(text.size());
    for (size_t place = 0; place < text.size();) codes += Next(text, place);
    return codes;
}
std::string FromCode(char32_t code) {
    std::string text;
    Append(text, code);
    return text;
}

bool IsDigit(char32_t c) { return c < 0x80 ? c >= '0' && c <= '9' : Category(c) == UTF8PROC_CATEGORY_ND; }
bool IsLetter(char32_t c) {
    const auto category = Category(c);
    // Relies on utf8proc numbering its letter categories without a gap, from LU to LO; IsSeparator
    // does the same with ZS to ZP.
    return category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_LO;
}
bool IsLetterOrDigit(char32_t c) { return IsLetter(c) || IsDigit(c); }
bool IsSeparator(char32_t c) {
    const auto category = Category(c);
    return category >= UTF8PROC_CATEGORY_ZS && category <= UTF8PROC_CATEGORY_ZP;
}
// Tab, the line breaks up to 0x0D and 0x85 are control characters in Unicode, so IsSeparator does
// not cover them.
bool IsWhiteSpace(char32_t c) { return (c >= 0x09 && c <= 0x0D) || c == 0x85 || IsSeparator(c); }
char32_t ToLower(char32_t c) { return static_cast<char32_t>(utf8proc_tolower(static_cast<utf8proc_int32_t>(c))); }
char32_t ToUpper(char32_t c) { return static_cast<char32_t>(utf8proc_toupper(static_cast<utf8proc_int32_t>(c))); }

bool IsBlank(std::string_view text) { return Trim(text).empty(); }

} // namespace Text
