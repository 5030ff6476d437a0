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

/// Ciphers and digests. What can't be done (a key of a wrong length, broken padding) throws CryptoError.
namespace Crypto {

/// AES with a key of 16, 24 or 32 bytes; the initial vector has 16 and isn't used in ECB.
struct Aes {
    Bytes key, iv;
    CipherMode mode = CipherMode::CBC;
    PaddingMode padding = PaddingMode::PKCS7;

    Bytes Encrypt(std::span<const uint8_t> plain) const;
    Bytes Decrypt(std::span<const uint8_t> cipher) const;
};

/// Encryption that also notices any change: only the same key of 32 bytes opens what it sealed.
Bytes Seal(const Bytes& key, std::span<const uint8_t> plain);
Bytes Unseal(const Bytes& key, std::span<const uint8_t> sealed);

Bytes Md5(std::span<const uint8_t> data);
Bytes Sha256(std::span<const uint8_t> data);

/// A digest of data that arrives in pieces: "MD5", "SHA1", "SHA256".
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

Bytes RandomBytes(size_t count); // fit for keys

} // namespace Crypto
