#pragma once
#include <charconv>
#include <cmath>
#include <cstdint>
#include <limits>
#include <random>
#include <string>
#include <string_view>
#include <type_traits>

/*
How the game's code treats numbers: integers wrap around on overflow (a compiler option makes sure of that). Use ToInt
to convert a float or double to an integer, as it is defined for every value.
*/

/// Drops the fraction. NaN and values that don't fit give the smallest int.
template <class Int = int, class Float>
requires std::is_floating_point_v<Float>
constexpr Int ToInt(Float value) {
    constexpr Float end = -static_cast<Float>(std::numeric_limits<Int>::min()); // the largest value + 1
    if constexpr (std::is_signed_v<Int>)
        return value >= -end && value < end ? static_cast<Int>(value) : std::numeric_limits<Int>::min();
    else return static_cast<Int>(ToInt<int64_t>(value));
}

/// Rounds to a number of decimals, and halves to the even neighbour.
inline double Round(double value, int decimals = 0) {
    const double scale = std::pow(10.0, decimals);
    const double rounded = std::nearbyint(value * scale) / scale;
    return std::isfinite(rounded) ? rounded : value;
}
/// Rounds up to a number of decimals. Only the seven digits that a float reliably holds count, so 1.1 stays 1.1.
float DecimalCeiling(float value, int decimals);

inline int RoundToInt(float value) { return ToInt(std::nearbyint(value)); }
inline int RoundUpToInt(float value) { return ToInt(std::ceil(value)); }
inline int FloorToInt(float value) { return ToInt(std::floor(value)); }

/// Parses a number, which may have a sign and blanks around it. Returns false and sets 0 if the text is anything else
/// or the number doesn't fit.
template <class T>
requires(std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) bool TryParse(std::string_view text, T& value) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    value = 0;
    const size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return false;
    text = text.substr(first, text.find_last_not_of(blanks) + 1 - first);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    const auto read = std::from_chars(text.data(), text.data() + text.size(), value);
    if (read.ec == std::errc() && read.ptr == text.data() + text.size()) return true;
    value = 0;
    return false;
}
[[noreturn]] void ThrowNotANumber(std::string_view text);

/// Parses a number like TryParse, but throws ArgumentError if that fails.
template <class T = int>
T Parse(std::string_view text) {
    T value;
    if (!TryParse(text, value)) ThrowNotANumber(text);
    return value;
}

/// The game's random numbers. Tests call SetSeed to get the same ones each time.
namespace Random {

void SetSeed(uint64_t seed);
uint64_t Next();

int Range(int from, int end);      // from..end-1; `from` if that range is empty
float Range(float from, float to); // both ends included
float Value();                     // 0..1, both included

/// For the standard library's shuffles and distributions.
struct Source {
    using result_type = uint64_t;
    static constexpr uint64_t min() { return 0; }
    static constexpr uint64_t max() { return ~uint64_t{0}; }
    uint64_t operator()() const { return Next(); }
};

} // namespace Random
