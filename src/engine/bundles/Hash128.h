#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// Identifies the version of a bundle.
struct Hash128 {
    std::array<uint8_t, 16> bytes{};

    /// Parses 32 hex digits; any other text gives all zeros.
    static Hash128 Parse(std::string_view text);
    std::string ToString() const;
    bool operator==(const Hash128&) const = default;
};
