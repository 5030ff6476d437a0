/*
 * Checks AES encryption and decryption through hex text, since keys, vectors and expected cipher
 * blocks are written as hex. The known-answer cases fix the first cipher block with and without an
 * initialisation vector, and the round trips then show that decryption undoes encryption. Refused
 * input is compared as one string, which Refusal builds from the exception.
 */
#include "ground/core/util/AesEncrypter.h"

#include "engine/Errors.h"
#include "engine/Log.h"

#include <gtest/gtest.h>

namespace {

const std::string key = "2b7e151628aed2a6abf7158809cf4f3c", iv = "000102030405060708090a0b0c0d0e0f";

// Turns the outcome into text so that one comparison covers both the argument and the message. An
// exception of another type isn't caught here and fails the test.
template <class Action>
std::string Refusal(Action action) {
    try {
        action();
        return "none";
    } catch (const ArgumentError& error) {
        return error.argument + ": " + error.what();
    } catch (const CryptoError&) {
        return "cipher";
    }
}

TEST(AesEncrypterTest, Hexadecimal) {
    EXPECT_EQ(AesEncrypter::byte2Hex(Bytes{0x0A, 0xFF}), "0AFF");
    EXPECT_EQ(AesEncrypter::hex2Byte("0aFf"), (Bytes{0x0A, 0xFF}));
    // A last digit without a partner is dropped.
    EXPECT_EQ(AesEncrypter::hex2Byte("0AF"), Bytes{0x0A});
    for (const char* text : {"0g", "-1", " 1", "1 "})
        EXPECT_EQ(Refusal([&] { AesEncrypter::hex2Byte(text); }), "hex: hex is not a valid hex number!");
}

TEST(AesEncrypterTest, EncryptsWithOrWithoutAnInitialisationVector) {
    const AesEncrypter ecb(key), cbc(key, iv);
    EXPECT_EQ(ecb.Key(), "2B7E151628AED2A6ABF7158809CF4F3C");
    const Bytes plain = AesEncrypter::hex2Byte("6bc1bee22e409f96e93d7e117393172a");
    // Only 32 hex digits, one 16-byte block, are compared, because padding adds a block: 16 bytes
    // give 32, and an empty input still gives 16.
    EXPECT_EQ(AesEncrypter::byte2Hex(ecb.encrypt(plain)).substr(0, 32), "3AD77BB40D7A3660A89ECAF32466EF97");
    EXPECT_EQ(AesEncrypter::byte2Hex(cbc.encrypt(plain)).substr(0, 32), "7649ABAC8119B246CEE98E9B12E9197D");
    EXPECT_EQ(ecb.encrypt(plain).size(), 32u);
    EXPECT_EQ(ecb.encrypt({}).size(), 16u);
    EXPECT_EQ(cbc.decrypt(cbc.encrypt(plain)), plain);
    const AesEncrypter random(true), other(false);
    EXPECT_NE(random.Key(), other.Key());
    EXPECT_EQ(random.IV().size(), 32u);
    EXPECT_EQ(random.decrypt(random.encrypt(plain)), plain);
}

TEST(AesEncrypterTest, Refusals) {
    AesEncrypter aes(key);
    EXPECT_EQ(Refusal([] { AesEncrypter("", ""); }), "key: The key is not null.");
    EXPECT_EQ(Refusal([] { AesEncrypter(key, ""); }), "initialVector: The initial vector cis not null.");
    EXPECT_EQ(Refusal([&] { aes.SetIV(""); }), "initialVector: The initial vector is not null.");
    EXPECT_EQ(Refusal([&] { aes.SetKey("00"); }), "cipher");
    std::string logged;
    PlatformLog::SetReceiver([&](LogKind, std::string_view text) { logged = text; });
    EXPECT_EQ(Refusal([&] { aes.decrypt(Bytes(15)); }), "text: text is not a valid string!(Decrypt)");
    EXPECT_FALSE(logged.empty());
    // The receiver refers to a local string, so it has to be removed before the test ends.
    PlatformLog::SetReceiver(nullptr);
    aes.SetiAesCipherMode(9);
    EXPECT_EQ(Refusal([&] { aes.encrypt(Bytes(15)); }), "text: text is not a valid string!(Encrypt)");
}

} // namespace
