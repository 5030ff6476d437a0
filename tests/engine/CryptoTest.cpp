#include "engine/Crypto.h"

#include <gtest/gtest.h>

namespace {

using Crypto::Aes;

Bytes Hex(std::string_view text) {
    Bytes bytes;
    for (size_t i = 0; i < text.size(); i += 2)
        bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
    return bytes;
}

TEST(CryptoTest, KnownValues) {
    const Bytes plain = Hex("6bc1bee22e409f96e93d7e117393172a");
    Aes aes{Hex("2b7e151628aed2a6abf7158809cf4f3c"), {}, CipherMode::ECB, PaddingMode::None};
    EXPECT_EQ(Crypto::ToHex(aes.Encrypt(plain)), "3ad77bb40d7a3660a89ecaf32466ef97");
    aes.mode = CipherMode::CBC;
    aes.iv = Hex("000102030405060708090a0b0c0d0e0f");
    EXPECT_EQ(Crypto::ToHex(aes.Encrypt(plain)), "7649abac8119b246cee98e9b12e9197d");
    EXPECT_EQ(Crypto::ToHex(Crypto::Md5(BytesOf("abc"))), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(CryptoTest, DecryptingRestoresTheTextInEveryModeAndPadding) {
    for (const size_t keySize : {16, 24, 32})
        for (int mode = 1; mode <= 5; mode++)
            for (int padding = 2; padding <= 5; padding++)
                for (const size_t length : {16, 21, 33}) {
                    const Aes aes{Crypto::RandomBytes(keySize), Crypto::RandomBytes(16), CipherMode(mode),
                                  PaddingMode(padding)};
                    const Bytes plain(length, 'x');
                    Bytes back = aes.Decrypt(aes.Encrypt(plain));
                    if (aes.padding == PaddingMode::Zeros) back.resize(length);
                    EXPECT_EQ(back, plain) << "mode " << mode << " padding " << padding;
                }
}

TEST(CryptoTest, InvalidInputThrows) {
    const Aes aes{Bytes(16), Bytes(16)};
    EXPECT_THROW(aes.Decrypt(Bytes(15)), CryptoError);
    EXPECT_THROW(aes.Decrypt({}), CryptoError);
    EXPECT_THROW(aes.Decrypt(Bytes(16, 9)), CryptoError);
    EXPECT_THROW((Aes{Bytes(15), Bytes(16)}.Encrypt({})), CryptoError);
    EXPECT_THROW((Aes{Bytes(16), {}}.Encrypt({})), CryptoError);
}

TEST(CryptoTest, Base64) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}};
    for (const auto& [text, packed] : cases) EXPECT_EQ(Crypto::ToBase64(BytesOf(text)), packed);
}

} // namespace
