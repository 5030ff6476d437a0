#pragma once
#include "engine/Crypto.h"

#include <concepts>

/// AES with keys and initial vectors given as hexadecimal text, as the servers send them. Throws ArgumentError for an
/// invalid argument or if encrypting or decrypting fails, and CryptoError for a key or vector of the wrong length.
class AesEncrypter {
public:
    explicit AesEncrypter(std::same_as<bool> auto useIV) : AesEncrypter() { MakeKey(useIV); } // a random key, ECB
    explicit AesEncrypter(std::string_view key);                                              // ECB
    AesEncrypter(std::string_view key, std::string_view iv);                                  // CBC

    std::string Key() const { return byte2Hex(rijndael.key); }
    void SetKey(std::string_view hex);
    std::string IV() const { return byte2Hex(rijndael.iv); }
    void SetIV(std::string_view hex);

    CipherMode AesCipherMode() const { return rijndael.mode; }
    void SetAesCipherMode(CipherMode mode) { rijndael.mode = mode; }
    PaddingMode AesPaddingMode() const { return rijndael.padding; }
    void SetAesPaddingMode(PaddingMode padding) { rijndael.padding = padding; }
    int iAesCipherMode() const { return static_cast<int>(rijndael.mode); }
    void SetiAesCipherMode(int mode) { rijndael.mode = static_cast<CipherMode>(mode); }
    int iAesPaddingMode() const { return static_cast<int>(rijndael.padding); }
    void SetiAesPaddingMode(int padding) { rijndael.padding = static_cast<PaddingMode>(padding); }

    Bytes encrypt(std::span<const uint8_t> content) const;
    Bytes decrypt(std::span<const uint8_t> content) const;

    /// Two digits per byte, in upper or lower case. An odd last digit is ignored.
    static Bytes hex2Byte(std::string_view hex);
    static std::string byte2Hex(std::span<const uint8_t> bytes) { return Crypto::ToHex(bytes, true); }

private:
    AesEncrypter() = default;
    void MakeKey(bool useIV);
    Crypto::Aes rijndael{.mode = CipherMode::ECB};
};
