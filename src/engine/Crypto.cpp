#include "engine/Crypto.h"

#include <algorithm>
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace Crypto {
namespace {

constexpr size_t Block = 16;

template <auto Free>
struct Freed {
    template <class T>
    void operator()(T* object) const { Free(object); }
};
using Cipher = std::unique_ptr<EVP_CIPHER, Freed<EVP_CIPHER_free>>;
using CipherState = std::unique_ptr<EVP_CIPHER_CTX, Freed<EVP_CIPHER_CTX_free>>;

void Check(bool good, const char* message) {
    if (!good) throw CryptoError(message);
}

Bytes Transform(const Aes& aes, std::span<const uint8_t> data, bool encrypt) {
    Check(aes.key.size() == 16 || aes.key.size() == 24 || aes.key.size() == 32, "an AES key has 16, 24 or 32 bytes");
    const bool usesIv = aes.mode != CipherMode::ECB;
    Check(!usesIv || aes.iv.size() == Block, "an AES initial vector has 16 bytes");
    const char* mode = "";
    switch (aes.mode) {
    case CipherMode::CBC: mode = "-CBC"; break;
    case CipherMode::ECB: mode = "-ECB"; break;
    case CipherMode::OFB: mode = "-OFB"; break;
    case CipherMode::CFB: mode = "-CFB"; break;
    case CipherMode::CTS: mode = "-CBC-CTS"; break;
    }
    const Cipher cipher(
        EVP_CIPHER_fetch(nullptr, ("AES-" + std::to_string(aes.key.size() * 8) + mode).c_str(), nullptr));
    Check(cipher != nullptr, "no such cipher mode");

    const CipherState state(EVP_CIPHER_CTX_new());
    Bytes result(data.size() + Block);
    int size = 0, rest = 0;
    const bool done = EVP_CipherInit_ex2(state.get(), cipher.get(), aes.key.data(), usesIv ? aes.iv.data() : nullptr,
                                         encrypt, nullptr) &&
                      EVP_CIPHER_CTX_set_padding(state.get(), 0) &&
                      EVP_CipherUpdate(state.get(), result.data(), &size, data.data(), static_cast<int>(data.size())) &&
                      EVP_CipherFinal_ex(state.get(), result.data() + size, &rest);
    Check(done, encrypt ? "AES encryption failed" : "AES decryption failed");
    result.resize(static_cast<size_t>(size + rest));
    return result;
}

void Pad(Bytes& data, PaddingMode mode) {
    const size_t count = Block - data.size() % Block;
    if (mode == PaddingMode::None || (mode == PaddingMode::Zeros && count == Block)) return;
    Bytes padding = mode == PaddingMode::ISO10126 ? RandomBytes(count) : Bytes(count);
    if (mode == PaddingMode::PKCS7) std::ranges::fill(padding, static_cast<uint8_t>(count));
    if (mode != PaddingMode::Zeros) padding.back() = static_cast<uint8_t>(count);
    data.insert(data.end(), padding.begin(), padding.end());
}

/// Zeros aren't removed, as they may belong to the data.
void Unpad(Bytes& data, PaddingMode mode) {
    if (mode == PaddingMode::None || mode == PaddingMode::Zeros) return;
    const size_t count = data.empty() ? 0 : data.back();
    bool good = count >= 1 && count <= Block && data.size() % Block == 0;
    for (size_t i = 2; good && i <= count; i++) {
        const uint8_t byte = data[data.size() - i];
        if (mode == PaddingMode::PKCS7) good = byte == count;
        if (mode == PaddingMode::ANSIX923) good = byte == 0;
    }
    Check(good, "broken padding");
    data.resize(data.size() - count);
}

Bytes DigestOf(const char* name, std::span<const uint8_t> data) {
    Digest digest(name);
    digest.Add(data);
    return digest.Finish();
}

} // namespace

Bytes Aes::Encrypt(std::span<const uint8_t> plain) const {
    Bytes data(plain.begin(), plain.end());
    if (mode != CipherMode::CTS) Pad(data, padding);
    return Transform(*this, data, true);
}

Bytes Aes::Decrypt(std::span<const uint8_t> cipher) const {
    Bytes data = Transform(*this, cipher, false);
    if (mode != CipherMode::CTS) Unpad(data, padding);
    return data;
}

// Sealed data: 12 random bytes, the encrypted text, and a 16-byte authentication tag.
constexpr size_t NonceSize = 12, ProofSize = 16;

Bytes Seal(const Bytes& key, std::span<const uint8_t> plain) {
    Check(key.size() == 32, "a sealing key has 32 bytes");
    Bytes sealed = RandomBytes(NonceSize);
    sealed.resize(NonceSize + plain.size() + ProofSize);
    const CipherState state(EVP_CIPHER_CTX_new());
    int size = 0;
    const bool done =
        EVP_EncryptInit_ex(state.get(), EVP_aes_256_gcm(), nullptr, key.data(), sealed.data()) &&
        EVP_EncryptUpdate(state.get(), sealed.data() + NonceSize, &size, plain.data(),
                          static_cast<int>(plain.size())) &&
        EVP_EncryptFinal_ex(state.get(), sealed.data() + NonceSize + size, &size) &&
        EVP_CIPHER_CTX_ctrl(state.get(), EVP_CTRL_GCM_GET_TAG, ProofSize, sealed.data() + NonceSize + plain.size());
    Check(done, "sealing failed");
    return sealed;
}

Bytes Unseal(const Bytes& key, std::span<const uint8_t> sealed) {
    Check(key.size() == 32, "a sealing key has 32 bytes");
    Check(sealed.size() >= NonceSize + ProofSize, "the sealed data is cut off");
    Bytes plain(sealed.size() - NonceSize - ProofSize);
    Bytes proof(sealed.end() - ProofSize, sealed.end());
    const CipherState state(EVP_CIPHER_CTX_new());
    int size = 0;
    const bool done = EVP_DecryptInit_ex(state.get(), EVP_aes_256_gcm(), nullptr, key.data(), sealed.data()) &&
                      EVP_DecryptUpdate(state.get(), plain.data(), &size, sealed.data() + NonceSize,
                                        static_cast<int>(plain.size())) &&
                      EVP_CIPHER_CTX_ctrl(state.get(), EVP_CTRL_GCM_SET_TAG, ProofSize, proof.data()) &&
                      EVP_DecryptFinal_ex(state.get(), plain.data() + size, &size) > 0;
    Check(done, "the sealed data was changed, or the key is another one");
    return plain;
}

Bytes Md5(std::span<const uint8_t> data) { return DigestOf("MD5", data); }
Bytes Sha256(std::span<const uint8_t> data) { return DigestOf("SHA256", data); }

static EVP_MD_CTX* Context(void* state) { return static_cast<EVP_MD_CTX*>(state); }

Digest::Digest(const char* name) : state(EVP_MD_CTX_new()) {
    const EVP_MD* method = EVP_get_digestbyname(name);
    if (method && EVP_DigestInit_ex(Context(state), method, nullptr)) return;
    EVP_MD_CTX_free(Context(state));
    throw CryptoError(std::string("no such digest: ") + name);
}
Digest::~Digest() { EVP_MD_CTX_free(Context(state)); }
void Digest::Add(std::span<const uint8_t> data) {
    Check(EVP_DigestUpdate(Context(state), data.data(), data.size()), "digest failed");
}
Bytes Digest::Finish() {
    Bytes result(EVP_MAX_MD_SIZE);
    unsigned size = 0;
    Check(EVP_DigestFinal_ex(Context(state), result.data(), &size), "digest failed");
    result.resize(size);
    return result;
}

std::string ToHex(std::span<const uint8_t> data, bool upper) {
    const char* digits = upper ? "0123456789ABCDEF" : "0123456789abcdef";
    std::string text;
    text.reserve(data.size() * 2);
    for (uint8_t byte : data) text.append({digits[byte >> 4], digits[byte & 15]});
    return text;
}

std::string ToBase64(std::span<const uint8_t> data) {
    std::string text((data.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(static_cast<size_t>(
        EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), data.data(), static_cast<int>(data.size()))));
    return text;
}

Bytes RandomBytes(size_t count) {
    Bytes data(count);
    Check(RAND_bytes(data.data(), static_cast<int>(count)) == 1, "no random bytes");
    return data;
}

} // namespace Crypto
