#pragma once
#include "engine/PerRun.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

/*
Converts values to texts, in every language with "." before decimals and "," between thousands.

    Format("{0} has {1:n0} gold", name, gold)
    FormatNumber(speed, "F2")
    TextOf(value)                 // what "{0}" shows

Number formats, in upper or lower case: N2 (thousands), F2, D4 (leading zeros), X8, P1 (percent), G, R (reads back
exactly) and E3; the number of digits can be left out. Custom patterns: "#,##0.0#", "000", "0.00%", "plus;minus;zero",
'quoted' and \escaped. Halves are rounded away from zero. Dates and time spans have their own patterns (DateTime.h).
An invalid format is logged, and the text is shown unchanged.
*/

std::string FormatNumber(int64_t value, std::string_view format, int bytes = 8);
std::string FormatNumber(uint64_t value, std::string_view format);
std::string FormatNumber(double value, std::string_view format);
std::string FormatNumber(float value, std::string_view format);

template <class T>
concept WholeNumber = std::is_integral_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char> &&
                      !std::is_same_v<T, char16_t> && !std::is_same_v<T, char32_t>;

template <WholeNumber T>
std::string FormatNumber(T value, std::string_view format) {
    if constexpr (std::is_signed_v<T>) return FormatNumber(static_cast<int64_t>(value), format, sizeof(T));
    else return FormatNumber(static_cast<uint64_t>(value), format);
}

/// The default text of a value: a float with 7 digits and a double with 15, without trailing zeros; "True" or "False";
/// the name of an enumerator if its type has an EnumName; empty for a null pointer.
std::string TextOf(bool value);
std::string TextOf(int64_t value);
std::string TextOf(uint64_t value);
std::string TextOf(float value);
std::string TextOf(double value);
std::string TextOf(char32_t character);
inline std::string TextOf(char character) { return std::string(1, character); }
inline std::string TextOf(char16_t character) { return TextOf(static_cast<char32_t>(character)); }
inline std::string TextOf(std::string_view value) { return std::string(value); }
inline std::string TextOf(const std::string& value) { return value; }
inline std::string TextOf(const char* value) { return value ? value : ""; }

template <WholeNumber T>
std::string TextOf(T value) {
    if constexpr (std::is_signed_v<T>) return TextOf(static_cast<int64_t>(value));
    else return TextOf(static_cast<uint64_t>(value));
}

/// The enumerator's name if its header declares `std::string_view EnumName(E)`, else its number.
template <class E>
requires std::is_enum_v<E> std::string TextOf(E value) {
    if constexpr (requires { EnumName(value); })
        if (const std::string_view name = EnumName(value); !name.empty()) return std::string(name);
    return TextOf(+static_cast<std::underlying_type_t<E>>(value));
}

/// An argument of Format: a number, anything with a TextOf or a ToString, or a pointer to one of these.
class FormatArgument {
public:
    template <class T>
    FormatArgument(const T& value) : value(&value), write(&Write<T>) {}
    template <class T, int Span>
    FormatArgument(const PerSpan<T, Span>& value) : FormatArgument(*value) {}
    std::string Text(std::string_view format) const { return write(value, format); }

private:
    template <class T>
    static std::string Write(const void* pointer, std::string_view format) {
        return TextIn(*static_cast<const T*>(pointer), format);
    }
    template <class T>
    static std::string TextIn(const T& value, std::string_view format) {
        if constexpr (std::is_arithmetic_v<T>) {
            if constexpr (requires { FormatNumber(value, format); })
                if (!format.empty()) return FormatNumber(value, format);
            return TextOf(value);
        } else if constexpr (std::is_enum_v<T>) {
            return format.empty() ? TextOf(value) : TextIn(static_cast<std::underlying_type_t<T>>(value), format);
        } else if constexpr (requires { value.ToString(format); }) {
            return value.ToString(format);
        } else if constexpr (requires { value.ToString(); }) {
            return value.ToString();
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            return TextOf(value);
        } else if constexpr (requires { value ? *value : *value; }) {
            return value ? TextIn(*value, format) : std::string();
        } else {
            return TextOf(value);
        }
    }
    const void* value;
    std::string (*write)(const void*, std::string_view);
};

std::optional<std::string> TryFormatText(std::string_view text, std::span<const FormatArgument> arguments);
std::string FormatText(std::string_view text, std::span<const FormatArgument> arguments);

/// Replaces "{0}", "{1:n0}", "{2,8}" (right-aligned to 8 characters) and "{2,-8}" (left-aligned) with the arguments.
/// "{{" and "}}" stand for single braces.
template <class... Args>
std::string Format(std::string_view text, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) return FormatText(text, {});
    else {
        const FormatArgument list[] = {args...};
        return FormatText(text, list);
    }
}

/// Like Format, but returns nullopt if the text's placeholders don't match the arguments.
template <class... Args>
std::optional<std::string> TryFormat(std::string_view text, const Args&... args) {
    const FormatArgument list[] = {args...};
    return TryFormatText(text, list);
}
