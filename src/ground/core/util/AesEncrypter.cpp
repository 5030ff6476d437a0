#include "ground/core/util/AesEncrypter.h"

#include "engine/Errors.h"
#include "ground/core/Debugs.h"

#include <charconv>

AesEncrypter::AesEncrypter(std::string_view key) { SetKey(key); }

AesEncrypter::AesEncrypter(std::string_view key, std::string_view iv) {
    SetKey(key);
    if (iv.empty()) throw ArgumentError("The initial vector cis not null.", "initialVector");
    SetIV(iv);
    rijndael.mode = CipherMode::CBC;
}

void AesEncrypter::MakeKey(bool useIV) {
    rijndael.key = Crypto::RandomBytes(16);
    if (useIV) rijndael.iv = Crypto::RandomBytes(16);
}

void AesEncrypter::SetKey(std::string_view hex) {
    if (hex.empty()) throw ArgumentError("The key is not null.", "key");
    Bytes key = hex2Byte(hex);
    if (key.size() != 16 && key.size() != 24 && key.size() != 32)
        throw CryptoError("an AES key has 16, 24 or 32 bytes");
    rijndael.key = std::move(key);
}

void AesEncrypter::SetIV(std::string_view hex) {
    if (hex.empty()) throw ArgumentError("The initial vector is not null.", "initialVector");
    Bytes iv = hex2Byte(hex);
    if (iv.size() != 16) throw CryptoError("an AES initial vector has 16 bytes");
    rijndael.iv = std::move(iv);
}

Bytes AesEncrypter::encrypt(std::span<const uint8_t> content) const {
    try {
        return rijndael.Encrypt(content);
    } catch (const CryptoError&) {
        throw ArgumentError("text is not a valid string!(Encrypt)", "text");
    }
}

Bytes AesEncrypter::decrypt(std::span<const uint8_t> content) const {
    try {
        return rijndael.Decrypt(content);
    } catch (const CryptoError& error) {
        Debugs::LogError(error.what());
        throw ArgumentError("text is not a valid string!(Decrypt)", "text");
    }
}

Bytes AesEncrypter::hex2Byte(std::string_view hex) {
    Bytes bytes(hex.size() / 2);
    for (size_t i = 0; i < bytes.size(); i++) {
        const char* digits = hex.data() + 2 * i;
        if (std::from_chars(digits, digits + 2, bytes[i], 16).ptr != digits + 2)
            throw ArgumentError("hex is not a valid hex number!", "hex");
    }
    return bytes;
}
