#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// Tells a bundle's version.
struct Hash128 {
    std::array<uint8_t, 16> bytes{};

    /// From 32 hex digits; all zero from any other text.
    static Hash128 Parse(std::string_view text);
    std::string ToString() const;
    bool operator==(const Hash128&) const = default;
};
