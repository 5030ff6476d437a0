#pragma once

/// Names of the size units, indexed by the power of 1000 or 1024.
namespace Constants::ByteSupport {

inline constexpr const char* DecimalPrefixes[] = {
    "byte", "kilobyte", "megabyte", "gigabyte", "terabyte", "petabyte", "exabyte"};
inline constexpr const char* DecimalPrefixSymbols[] = {
    "B", "kB", "MB", "GB", "TB", "PB", "EB"};
inline constexpr const char* BinaryPrefixes[] = {
    "byte", "kibibyte", "mebibyte", "gibibyte", "tebibyte", "pebibyte", "exbibyte"};
inline constexpr const char* BinaryPrefixSymbols[] = {
    "B", "KiB", "MiB", "GiB", "TiB", "PiB", "EiB"};
inline constexpr int MaxExponent = 6;
inline constexpr int MinExponential = 0;

} // namespace Constants::ByteSupport
