#pragma once
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;

/// The bytes of a text.
inline std::span<const uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}
inline std::string TextFrom(std::span<const uint8_t> bytes) { return {bytes.begin(), bytes.end()}; }

enum class CipherMode : int { CBC = 1, ECB = 2, OFB = 3, CFB = 4, CTS = 5 };
enum class PaddingMode : int { None = 1, PKCS7 = 2, Zeros = 3, ANSIX923 = 4, ISO10126 = 5 };

struct CryptoError : std::runtime_error { using runtime_error::runtime_error; };

/// Ciphers and digests. Invalid input (a key of the wrong length, broken padding) throws CryptoError.
namespace Crypto {

/// AES with a key of 16, 24 or 32 bytes. The initialization vector has 16 bytes and isn't used in ECB mode.
struct Aes {
    Bytes key, iv;
    CipherMode mode = CipherMode::CBC;
    PaddingMode padding = PaddingMode::PKCS7;

    Bytes Encrypt(std::span<const uint8_t> plain) const;
    Bytes Decrypt(std::span<const uint8_t> cipher) const;
};

/// Authenticated encryption with a key of 32 bytes: Unseal fails if the key is wrong or the data was changed.
Bytes Seal(const Bytes& key, std::span<const uint8_t> plain);
Bytes Unseal(const Bytes& key, std::span<const uint8_t> sealed);

Bytes Md5(std::span<const uint8_t> data);
Bytes Sha256(std::span<const uint8_t> data);

/// Computes a digest of data that is added piece by piece: "MD5", "SHA1" or "SHA256".
class Digest {
public:
    explicit Digest(const char* name);
    ~Digest();
    Digest(const Digest&) = delete;
    void Add(std::span<const uint8_t> data);
    Bytes Finish();

private:
    void* state;
};

std::string ToHex(std::span<const uint8_t> data, bool upper = false);
std::string ToBase64(std::span<const uint8_t> data);

Bytes RandomBytes(size_t count); // secure enough for keys

} // namespace Crypto
