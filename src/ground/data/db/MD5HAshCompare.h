#pragma once
#include "engine/Crypto.h"

/// Hashes of the database files, as 32 hexadecimal digits in upper case.
namespace MD5HAshCompare {

inline std::string ByteArrayToString(std::span<const uint8_t> digest) { return Crypto::ToHex(digest, true); }
inline std::string GetHash(std::span<const uint8_t> bytes) { return ByteArrayToString(Crypto::Md5(bytes)); }

} // namespace MD5HAshCompare
