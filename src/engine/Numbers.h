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
Number rules of the game's code. Whole numbers wrap around on overflow (the tree is compiled for that). A float or
double becomes a whole number through ToInt, which is defined for every value.
*/

/// Cuts the decimals off. NaN and what doesn't fit give the smallest int.
template <class Int = int, class Float>
requires std::is_floating_point_v<Float>
constexpr Int ToInt(Float value) {
    constexpr Float end = -static_cast<Float>(std::numeric_limits<Int>::min()); // one more than the largest
    if constexpr (std::is_signed_v<Int>)
        return value >= -end && value < end ? static_cast<Int>(value) : std::numeric_limits<Int>::min();
    else return static_cast<Int>(ToInt<int64_t>(value));
}

/// To a number of decimals, halves to the even neighbour.
inline double Round(double value, int decimals = 0) {
    const double scale = std::pow(10.0, decimals);
    const double rounded = std::nearbyint(value * scale) / scale;
    return std::isfinite(rounded) ? rounded : value;
}
/// Up to a number of decimals, reckoned with the seven digits that a float surely holds: 1.1 stays 1.1.
float DecimalCeiling(float value, int decimals);

inline int RoundToInt(float value) { return ToInt(std::nearbyint(value)); }
inline int RoundUpToInt(float value) { return ToInt(std::ceil(value)); }
inline int FloorToInt(float value) { return ToInt(std::floor(value)); }

/// Reads a number, with blanks around it and a sign before it: false, and 0, where the text is anything else or the
/// number doesn't fit.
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

/// The same, but throws ArgumentError.
template <class T = int>
T Parse(std::string_view text) {
    T value;
    if (!TryParse(text, value)) ThrowNotANumber(text);
    return value;
}

/// The game's random numbers. Tests fix them with SetSeed.
namespace Random {

void SetSeed(uint64_t seed);
uint64_t Next();

int Range(int from, int end);      // from..end-1; `from` where there is nothing between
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
