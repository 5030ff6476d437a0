/*
 * Converts a bundle's version between bytes and hex text.
 */
#include "engine/bundles/Hash128.h"

#include "engine/Crypto.h"

#include <charconv>

Hash128 Hash128::Parse(std::string_view text) {
    Hash128 hash;
    if (text.size() != 32 || text.find_first_not_of("0123456789abcdefABCDEF") != text.npos) return hash;
    // Two digits make one byte: "0aff..." starts with 10 and 255.
    for (size_t i = 0; i < 16; i++) std::from_chars(text.data() + 2 * i, text.data() + 2 * i + 2, hash.bytes[i], 16);
    return hash;
}

std::string Hash128::ToString() const { return Crypto::ToHex(bytes); }
