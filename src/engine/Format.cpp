/*
 * Turns numbers into text and fills them into texts with placeholders such as {0,8:N2}. Every
 * number first becomes a Decimal, a string of decimal digits, so that rounding and layout work on
 * digits and not on binary fractions. FormatNumber parses the format as a letter with digits, and
 * FormatDecimal then picks a fixed, scientific or general layout, or reads the format as a custom
 * pattern. TryFormatText finds the placeholders and asks each argument for its text. Bad formats
 * are logged and don't throw.
 */
#include "engine/Format.h"

#include "engine/Log.h"
#include "engine/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

/// A decimal number: 0.DIGITS times ten to the power of `point`, without zeros at either end. Zero has no digits.
struct Decimal {
    bool negative = false;
    std::string digits;
    // 123.4 has the digits 1234 and point 3; 0.05 has the digit 5 and point -1.
    int point = 0;

    // Places outside the digits read as zero, so callers can pad on both sides without checking
    // the range.
    char At(int place) const {
        return place >= 0 && place < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(place)] : '0';
    }
    // 12.5 has three digits and point 2, so one decimal. 1200 is stored as 12 with point 4, and
    // the negative difference becomes 0.
    int Decimals() const { return std::max(static_cast<int>(digits.size()) - point, 0); }
};

// Restores the rule that no zeros stand at the ends: 00120 with point 3 becomes 12 with point 1,
// which is still 1.2. If only zeros are left, the sign goes as well, so there is no negative zero.
Decimal Trimmed(Decimal number) {
    const size_t first = number.digits.find_first_not_of('0');
    if (first == std::string::npos) return {};
    number.digits.erase(number.digits.find_last_not_of('0') + 1);
    number.digits.erase(0, first);
    number.point -= static_cast<int>(first);
    return number;
}

/// Keeps the first `count` digits; halves are rounded away from zero.
Decimal Rounded(Decimal number, int count) {
    if (count >= static_cast<int>(number.digits.size())) return number;
    // The first dropped digit alone decides. With a count of 0 that is the very first digit, so
    // 0.7 can still become 1; with a negative count the number is too small and becomes zero.
    const bool up = count >= 0 && number.At(count) >= '5';
    number.digits.resize(static_cast<size_t>(std::max(count, 0)));
    if (up) {
        int place = count - 1;
        // Carries through nines. Keeping two digits of 0.996 leaves 99, which turns into 00; the 1
        // put in front moves the point, and trimming leaves 1.
        while (place >= 0 && number.digits[static_cast<size_t>(place)] == '9')
            number.digits[static_cast<size_t>(place--)] = '0';
        if (place >= 0) number.digits[static_cast<size_t>(place)]++;
        else {
            number.digits.insert(0, "1");
            number.point++;
        }
    }
    return Trimmed(std::move(number));
}

Decimal ToDecimal(uint64_t value, bool negative = false) {
    std::string digits = std::to_string(value);
    // All digits of a whole number are before the point, so 1200 starts with point 4 and keeps it
    // when its zeros are trimmed.
    const int point = static_cast<int>(digits.size());
    return Trimmed({negative, std::move(digits), point});
}
Decimal ToDecimal(int64_t value) {
    // Negating as unsigned also works for the lowest int64_t, whose positive counterpart doesn't
    // fit in the signed type.
    return ToDecimal(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value), value < 0);
}

/// Parses the output of to_chars: d.dddde+XX
Decimal FromScientific(std::string_view text) {
    Decimal number;
    const size_t exponent = text.find('e');
    for (char c : text.substr(0, exponent))
        if (c == '-') number.negative = true;
        else if (c != '.') number.digits += c;
    // from_chars accepts a minus but not a plus, so only the plus is skipped.
    std::from_chars(text.data() + exponent + (text[exponent + 1] == '+' ? 2 : 1), text.data() + text.size(),
                    number.point);
    // The text has one digit before its point, while a Decimal has none: -1.25e+02 is 125 with
    // exponent 2 and point 3.
    number.point++;
    return Trimmed(std::move(number));
}

template <class T>
constexpr int SafeDigits = std::is_same_v<T, float> ? 7 : 15; // more digits would show rounding errors

/// Whole numbers are exact; fractions have the digits that a float or double reliably holds.
template <class T>
Decimal ToDecimal(T value) {
    // Keeps all digits of a whole float such as 16777216, which has more than the seven that
    // fractions get. From 1e15 up, whole values are rounded like fractions. The value must be
    // finite, as FromScientific needs an exponent.
    if (std::abs(value) < T(1e15) && value == std::trunc(value)) return ToDecimal(static_cast<int64_t>(value));
    char text[64];
    // Thirty decimals are far more than are kept, so the real rounding happens in Rounded. The
    // float nearest to 0.1 starts with 0.10000000149, and seven digits of that give 0.1 again.
    const auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, 30);
    return Rounded(FromScientific({text, end.ptr}), SafeDigits<T>); // to_chars would round halves to the even digit
}
template <class T>
Decimal Shortest(T value) {
    // Without a precision, to_chars writes the fewest digits that read back as the same value, so
    // nothing is rounded here.
    char text[64];
    return FromScientific({text, std::to_chars(text, text + sizeof text, value, std::chars_format::scientific).ptr});
}

std::string Signed(const Decimal& number, std::string text) { return number.negative ? "-" + text : text; }

std::string Fixed(const Decimal& exact, int decimals, bool thousands) {
    // The digits to keep are those before the point plus the decimals. Everything below uses
    // number.point, because a carry can change it: 9.99 with one decimal becomes 10.0.
    const Decimal number = Rounded(exact, exact.point + decimals);
    std::string text;
    // `place` counts the whole digits still to write, and at least one is written, so 0.05 gets
    // its leading zero. In 1234 the comma follows the 1, when place is 4.
    for (int place = std::max(number.point, 1); place > 0; place--) {
        text += number.At(number.point - place);
        if (thousands && place > 1 && place % 3 == 1) text += ',';
    }
    if (decimals > 0) text += '.';
    for (int i = 0; i < decimals; i++) text += number.At(number.point + i);
    return Signed(number, std::move(text));
}

// Writes digits without rounding them, so the caller must already have cut the number to decimals
// + 1 digits.
std::string Scientific(const Decimal& number, int decimals, char letter, int exponentDigits) {
    std::string text(1, number.At(0));
    if (decimals > 0) text += '.';
    for (int i = 1; i <= decimals; i++) text += number.At(i);
    // The power is one less than `point`, as one digit moves in front of the point. Zero has no
    // digits and gets power 0.
    const int power = number.digits.empty() ? 0 : number.point - 1;
    std::string exponent = std::to_string(std::abs(power));
    exponent.insert(0, static_cast<size_t>(std::max(exponentDigits - static_cast<int>(exponent.size()), 0)), '0');
    return Signed(number, text + letter + (power < 0 ? '-' : '+') + exponent);
}

/// Without an exponent if there are up to `places` digits before the point, or up to three zeros after it.
std::string General(const Decimal& number, int places, char letter = 'E') {
    // With 15 places, 1e15 has point 16 and is written as 1E+15. 0.0001 has point -3 and stays as
    // it is, while 0.00001 becomes 1E-05.
    if (number.point > places || number.point < -3)
        return Scientific(number, std::max(static_cast<int>(number.digits.size()) - 1, 0), letter, 2);
    return Fixed(number, number.Decimals(), false);
}

// Custom patterns: "#,##0.0#;-0"

struct Token {
    char kind; // one of 0 # . , % ; or 'x' for plain text
    std::string_view text;
};

// Takes one token and moves `place` past it; `place` must be inside the pattern. Quotes and
// backslashes are dropped, and what they protect is plain text.
Token NextToken(std::string_view pattern, size_t& place) {
    const char c = pattern[place];
    if (c == '\'' || c == '"') {
        // A quote that isn't closed runs to the end. `place` then ends up one past the size, so
        // loops must test with < and not with !=.
        const size_t end = std::min(pattern.find(c, place + 1), pattern.size());
        const std::string_view quoted = pattern.substr(place + 1, end - place - 1);
        place = end + 1;
        return {'x', quoted};
    }
    if (c == '\\' && place + 1 < pattern.size()) {
        place += 2;
        return {'x', pattern.substr(place - 1, 1)};
    }
    return {std::string_view("0#.,%;").find(c) != std::string_view::npos ? c : 'x', pattern.substr(place++, 1)};
}

std::vector<std::string_view> Sections(std::string_view pattern) {
    std::vector<std::string_view> sections;
    size_t start = 0;
    // Going by tokens keeps a semicolon in quotes or after a backslash from splitting the pattern.
    // There is at least one section, even for an empty pattern.
    for (size_t place = 0; place < pattern.size();)
        if (NextToken(pattern, place).kind == ';') {
            sections.push_back(pattern.substr(start, place - 1 - start));
            start = place;
        }
    sections.push_back(pattern.substr(start));
    return sections;
}

/// The placeholders of a section: their number, how many are before the point, the first and last zero, and the scale.
struct Layout {
    // "#,##0.0#" has 6 places, 4 of them before the point, with the first zero at 3 and the last
    // at 4. The starting value of firstZero makes before - firstZero negative when there is no
    // zero, so no digit is forced.
    int places = 0, before = -1, firstZero = 1000, lastZero = -1, scale = 0;
    bool thousands = false;

    explicit Layout(std::string_view section) {
        int commas = 0;
        for (size_t place = 0; place < section.size();) {
            const char kind = NextToken(section, place).kind;
            if (kind == '0' || kind == '#') {
                // A comma turns out to be a separator only when another placeholder follows it.
                // Commas still pending at the point, or at the end of a section without one, scale
                // the number instead: "0,," divides by a million.
                if (commas) thousands = true;
                commas = 0;
                if (kind == '0') {
                    firstZero = std::min(firstZero, places);
                    lastZero = places;
                }
                places++;
            } else if (kind == ',') {
                commas += places > 0 && before < 0;
            } else if (kind == '.' && before < 0) {
                before = places;
                scale -= 3 * commas; // commas in front of the point divide by a thousand
                commas = 0;
            } else if (kind == '%') {
                scale += 2;
            }
        }
        if (before < 0) {
            before = places;
            scale -= 3 * commas;
        }
    }
};

std::string Patterned(const Decimal& exact, std::string_view pattern) {
    const auto sections = Sections(pattern);
    const auto choose = [&](const Decimal& number) {
        // The sections are for positive, negative and zero. One that is missing or empty is
        // replaced by the first.
        size_t section = number.digits.empty() ? 2 : number.negative ? 1 : 0;
        return section < sections.size() && !sections[section].empty() ? section : 0;
    };
    // Applies the scale of the section and rounds to as many decimals as it has placeholders after
    // the point.
    const auto scaled = [&](size_t section) {
        const Layout layout(sections[section]);
        Decimal number = exact;
        // Zero must keep point 0, or it would be laid out with whole digits.
        if (!number.digits.empty()) number.point += layout.scale;
        return Rounded(number, number.point + layout.places - layout.before);
    };
    size_t section = choose(exact);
    Decimal number = scaled(section);
    // if the number was rounded to zero, the section for zero is used
    if (number.digits.empty() && !exact.digits.empty()) {
        // With "0.0;(0.0);none", -0.04 starts in the second section, is rounded to zero there and
        // ends up as "none".
        section = choose(number);
        number = scaled(section);
    }
    const Layout layout(sections[section]);

    std::string text;
    // A section for negative numbers writes its own sign, so the minus is added only when the
    // first section is used.
    if (number.negative && section == 0) text = "-";
    // The first zero sets the least number of whole digits: for 5 in "000" it is 3, which gives
    // 005.
    int left = std::max(number.point, layout.before - layout.firstZero); // whole digits not yet written
    int placeholder = 0;
    bool afterPoint = false;
    // Writes whole digits until `downTo` are left. Places in front of the number's first digit
    // come out as zeros.
    const auto writeWhole = [&](int downTo) {
        for (; left > downTo; left--) {
            text += number.At(number.point - left);
            if (layout.thousands && left > 1 && left % 3 == 1) text += ',';
        }
    };
    for (size_t place = 0; place < sections[section].size();) {
        const Token token = NextToken(sections[section], place);
        if (token.kind == 'x' || token.kind == '%') {
            text += token.text;
        } else if (token.kind == '.' && !afterPoint) {
            // Writes the whole digits that no placeholder has taken, as in ".00", where 12.5 still
            // gives 12.50.
            writeWhole(0);
            afterPoint = true;
            // "0.##" shows 5 without a point, as there is neither a decimal nor a zero that
            // demands one.
            if (layout.lastZero >= layout.before || number.Decimals() > 0) text += '.';
        } else if (token.kind == '0' || token.kind == '#') {
            const int decimal = placeholder++ - layout.before;
            // Leaves one digit for each whole placeholder still to come, so the first one takes
            // all the surplus: 1234 in "0-00" becomes 12-34.
            if (decimal < 0) writeWhole(-decimal - 1);
            else if (placeholder <= layout.lastZero + 1 || decimal < number.Decimals())
                text += number.At(number.point + decimal);
        }
    }
    return text;
}

// Named formats.

std::string Refused(std::string_view format, std::string text) {
    PlatformLog::Warning("bad number format: " + std::string(format));
    return text;
}

/// For example "N2": the letter and the number of digits, or -1 if it has none.
struct NamedFormat {
    // Stays 0 if the format isn't a letter with up to two digits, and FormatDecimal then treats it
    // as a pattern. The letter is therefore set last, after the digits have been checked.
    char letter = 0;
    int digits = -1;
    explicit NamedFormat(std::string_view format) {
        if (format.empty() || format.size() > 3 || !std::isalpha(static_cast<unsigned char>(format[0]))) return;
        if (format.size() > 1) {
            const auto end = std::from_chars(format.data() + 1, format.data() + format.size(), digits);
            if (end.ptr != format.data() + format.size() || digits < 0) return;
        }
        letter = format[0];
    }
    int DigitsOr(int usual) const { return digits < 0 ? usual : digits; }
};

// `usual` is the number's text without a format, for cases that ask for no layout or can't be met.
std::string FormatDecimal(const Decimal& number, std::string_view format, const NamedFormat& named, std::string usual) {
    switch (named.letter) {
    case 'N': case 'n': return Fixed(number, named.DigitsOr(2), true);
    case 'F': case 'f': return Fixed(number, named.DigitsOr(2), false);
    case 'E': case 'e': {
        const int decimals = named.DigitsOr(6);
        // One digit more than the decimals is kept, for the one before the point: 1234.5 with "E2"
        // gives 1.23E+003.
        return Scientific(Rounded(number, decimals + 1), decimals, named.letter, 3);
    }
    case 'P': case 'p': {
        Decimal percent = number;
        // Moving the point by two multiplies by a hundred without any rounding, so 0.256 gives
        // 25.60 %.
        if (!percent.digits.empty()) percent.point += 2;
        return Fixed(percent, named.DigitsOr(2), true) + " %";
    }
    case 'G': case 'g':
        if (named.digits <= 0) return usual;
        // The digits serve as the limit for whole places too: 1234.5 with "G3" has four and
        // becomes 1.23E+03.
        return General(Rounded(number, named.digits), named.digits, named.letter == 'g' ? 'e' : 'E');
    case 0: return format.empty() ? usual : Patterned(number, format);
    // A single unknown letter is refused rather than printed as a pattern. D and X get here only
    // for fractions, as FormatWhole handles them first.
    default: return Refused(format, std::move(usual));
    }
}

std::string FormatWhole(const Decimal& number, uint64_t bits, std::string_view format, std::string usual) {
    const NamedFormat named(format);
    const auto padded = [&](std::string text) {
        const int missing = named.DigitsOr(0) - static_cast<int>(text.size());
        return text.insert(0, static_cast<size_t>(std::max(missing, 0)), '0');
    };
    if (named.letter == 'D' || named.letter == 'd')
        return Signed(number, padded(number.negative ? usual.substr(1) : usual));
    if (named.letter == 'X' || named.letter == 'x') {
        // Sixteen characters hold all 64 bits. `bits` is unsigned, so no sign is written.
        char text[16];
        std::string hex(text, std::to_chars(text, text + sizeof text, bits, 16).ptr);
        if (named.letter == 'X')
            std::ranges::transform(hex, hex.begin(), [](char c) { return c >= 'a' ? char(c - 32) : c; });
        return padded(std::move(hex));
    }
    return FormatDecimal(number, format, named, std::move(usual));
}

template <class T>
std::string FormatFraction(T value, std::string_view format) {
    if (!std::isfinite(value)) return TextOf(value);
    // This must come before NamedFormat, which would read R as a letter that FormatDecimal
    // refuses.
    if (format == "R" || format == "r") return General(Shortest(value), 15);
    return FormatDecimal(ToDecimal(value), format, NamedFormat(format), TextOf(value));
}

template <class T>
std::string TextOfFraction(T value) {
    // These values have no digits, so they must be caught before ToDecimal.
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    return General(ToDecimal(value), 15);
}

} // namespace

std::string FormatNumber(int64_t value, std::string_view format, int bytes) {
    // Cuts the sign extension down to the size of the original type, so that -1 from 2 bytes is
    // FFFF in hexadecimal. `bytes` must be 1 to 8, as 0 would shift by the full 64 bits.
    const uint64_t bits = static_cast<uint64_t>(value) & (~uint64_t{0} >> (64 - 8 * bytes));
    return FormatWhole(ToDecimal(value), bits, format, TextOf(value));
}
std::string FormatNumber(uint64_t value, std::string_view format) {
    return FormatWhole(ToDecimal(value), value, format, TextOf(value));
}
std::string FormatNumber(double value, std::string_view format) { return FormatFraction(value, format); }
std::string FormatNumber(float value, std::string_view format) { return FormatFraction(value, format); }

std::string TextOf(bool value) { return value ? "True" : "False"; }
std::string TextOf(int64_t value) { return std::to_string(value); }
std::string TextOf(uint64_t value) { return std::to_string(value); }
std::string TextOf(float value) { return TextOfFraction(value); }
std::string TextOf(double value) { return TextOfFraction(value); }
std::string TextOf(char32_t character) { return Text::FromCode(character); }

std::string FormatText(std::string_view text, std::span<const FormatArgument> arguments) {
    // A text that can't be filled is returned as it is, braces included.
    std::optional<std::string> filled = TryFormatText(text, arguments);
    return filled ? std::move(*filled) : std::string(text);
}

namespace {

/// The text between braces: "index[,width][:format]".
struct Item {
    // A negative width aligns to the left. The index can be negative here too; TryFormatText
    // checks its range.
    int index = 0, width = 0;
    std::string_view format;

    static std::optional<Item> Read(std::string_view text) {
        Item item;
        // The format is split off first, because it can have commas of its own: in "0,8:#,##0"
        // only the 8 is a width.
        if (const size_t colon = text.find(':'); colon != std::string_view::npos) {
            item.format = text.substr(colon + 1);
            text = text.substr(0, colon);
        }
        const size_t comma = text.find(',');
        if (comma != std::string_view::npos && !ReadNumber(text.substr(comma + 1), item.width)) return {};
        if (!ReadNumber(text.substr(0, comma), item.index)) return {};
        return item;
    }
    static bool ReadNumber(std::string_view digits, int& value) {
        while (!digits.empty() && digits.front() == ' ') digits.remove_prefix(1);
        while (!digits.empty() && digits.back() == ' ') digits.remove_suffix(1);
        const auto read = std::from_chars(digits.data(), digits.data() + digits.size(), value);
        // The whole text must be a number, so "1x" and an empty text both fail.
        return read.ec == std::errc() && read.ptr == digits.data() + digits.size();
    }
};

// Limits the padding that a text can ask for. A wider item makes the whole text fail.
constexpr int WidestItem = 10000;

} // namespace

std::optional<std::string> TryFormatText(std::string_view text, std::span<const FormatArgument> arguments) {
    const auto refused = [&] {
        PlatformLog::Warning("bad format text: " + std::string(text));
        return std::nullopt;
    };
    std::string result;
    result.reserve(text.size() + 16);
    for (size_t place = 0; place < text.size(); place++) {
        const char c = text[place];
        if (c != '{' && c != '}') {
            result += c;
            continue;
        }
        // A doubled brace stands for one, so {{0}} gives {0}. This must be tested before a brace
        // is taken as the start of an item.
        if (place + 1 < text.size() && text[place + 1] == c) {
            result += c;
            place++;
            continue;
        }
        // The first closing brace ends the item, so a format can't contain one.
        const size_t end = text.find('}', place);
        if (c == '}' || end == std::string_view::npos) return refused();

        const auto item = Item::Read(text.substr(place + 1, end - place - 1));
        // The width is widened before std::abs, as the lowest int has no positive counterpart.
        if (!item || item->index < 0 || item->index >= static_cast<int>(arguments.size()) ||
            std::abs(int64_t{item->width}) > WidestItem)
            return refused();

        std::string value = arguments[static_cast<size_t>(item->index)].Text(item->format);
        // The width is compared with Text::Length and not with the number of bytes. With {0,5}, 42
        // gets three spaces in front; with {0,-5} they come after it.
        const int missing = item->width ? std::abs(item->width) - Text::Length(value) : 0;
        if (missing > 0) value.insert(item->width > 0 ? 0 : value.size(), static_cast<size_t>(missing), ' ');
        result += value;
        // The loop's own step then skips the closing brace.
        place = end;
    }
    return result;
}
