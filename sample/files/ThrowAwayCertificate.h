#pragma once
#include <cstdio>
#include <filesystem>
#include <memory>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <stdexcept>
#include <string>
#include <unistd.h>

/// A self-signed certificate for 127.0.0.1 and its key, in files that are deleted along with this object.
struct ThrowAwayCertificate {
    std::string certificate = NewFile("certificate");
    std::string key = NewFile("key");

    /// So long that the certificate stays valid even if the machine's clock is changed during the game. Not longer,
    /// because certificates can't contain dates before 1900.
    static constexpr long HalfCentury = 50L * 365 * 24 * 3600; // seconds
    explicit ThrowAwayCertificate(long validIn = -HalfCentury) {
        std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> pair(EVP_EC_gen("P-256"), EVP_PKEY_free);
        std::unique_ptr<X509, decltype(&X509_free)> made(X509_new(), X509_free);
        X509_set_version(made.get(), 2);
        X509_gmtime_adj(X509_getm_notBefore(made.get()), validIn);
        X509_gmtime_adj(X509_getm_notAfter(made.get()), 2 * HalfCentury);
        X509_set_pubkey(made.get(), pair.get());
        X509_NAME* name = X509_get_subject_name(made.get());
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("Test"), -1, -1, 0);
        X509_set_issuer_name(made.get(), name);
        X509_EXTENSION* address = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(made.get(), address, -1);
        X509_EXTENSION_free(address);
        X509_sign(made.get(), pair.get(), EVP_sha256());

        Write(certificate, [&](FILE* file) { PEM_write_X509(file, made.get()); });
        Write(key, [&](FILE* file) { PEM_write_PrivateKey(file, pair.get(), nullptr, nullptr, 0, nullptr, nullptr); });
    }
    ThrowAwayCertificate(const ThrowAwayCertificate&) = delete;
    ~ThrowAwayCertificate() {
        std::remove(certificate.c_str());
        std::remove(key.c_str());
    }

private:
    /// Creates a file that only its owner can read, and returns its path.
    static std::string NewFile(const std::string& name) {
        const char* forTests = std::getenv("TEST_TMPDIR");
        std::string path = (forTests ? forTests : std::filesystem::temp_directory_path()) / (name + "-XXXXXX");
        const int file = mkstemp(path.data());
        if (file < 0) throw std::runtime_error("Can't make " + path);
        close(file);
        return path;
    }
    template <class F>
    static void Write(const std::string& path, F write) {
        FILE* file = std::fopen(path.c_str(), "w");
        write(file);
        std::fclose(file);
    }
};
