#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

/// The default text of a value in the fixed culture: shortest float that reads back, "True"/"False", a name for an
/// enumeration that has an EnumName.
std::string TextOf(bool value);
std::string TextOf(int64_t value);
std::string TextOf(uint64_t value);
std::string TextOf(float value);
std::string TextOf(double value);
inline std::string TextOf(std::string_view value) { return std::string(value); }
inline std::string TextOf(const std::string& value) { return value; }
inline std::string TextOf(const char* value) { return value ? value : ""; }

template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
std::string TextOf(T value) {
    if constexpr (std::is_signed_v<T>) return TextOf(static_cast<int64_t>(value));
    else return TextOf(static_cast<uint64_t>(value));
}

/// An enumeration shows its member's name where its header declares `std::string_view EnumName(E)`, else its number.
template <class E>
    requires std::is_enum_v<E>
std::string TextOf(E value) {
    if constexpr (requires { EnumName(value); })
        if (const std::string_view name = EnumName(value); !name.empty()) return std::string(name);
    return TextOf(+static_cast<std::underlying_type_t<E>>(value));
}
