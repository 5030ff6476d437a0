#include "engine/net/TlsSocket.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <signal.h>
#include <sys/socket.h>
#include <unistd.h>

static std::string LastError() {
    const unsigned long code = ERR_get_error();
    const char* reason = ERR_reason_error_string(code);
    return reason ? reason : "error " + std::to_string(code);
}

static TlsSocket::Context NewContext(const SSL_METHOD* method) {
    TlsSocket::Context context(SSL_CTX_new(method), SSL_CTX_free);
    SSL_CTX_set_min_proto_version(context.get(), TLS1_2_VERSION);
    // our protocols mark the end of a connection themselves
    SSL_CTX_set_options(context.get(), SSL_OP_IGNORE_UNEXPECTED_EOF);
    SSL_CTX_set_mode(context.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    return context;
}

TlsSocket::Context TlsSocket::ClientContext(const std::string& authorityFile) {
    Context context = NewContext(TLS_client_method());
    SSL_CTX_set_verify(context.get(), SSL_VERIFY_PEER, nullptr);
    const bool loaded = authorityFile.empty()
                            ? SSL_CTX_set_default_verify_paths(context.get())
                            : SSL_CTX_load_verify_locations(context.get(), authorityFile.c_str(), nullptr);
    if (!loaded) throw ConnectionLost("The trusted authority " + authorityFile + " can't be read: " + LastError());
    return context;
}

TlsSocket::Context TlsSocket::ServerContext(const std::string& certificateFile, const std::string& keyFile) {
    Context context = NewContext(TLS_server_method());
    if (SSL_CTX_use_certificate_chain_file(context.get(), certificateFile.c_str()) != 1 ||
        SSL_CTX_use_PrivateKey_file(context.get(), keyFile.c_str(), SSL_FILETYPE_PEM) != 1)
        throw ConnectionLost("The certificate " + certificateFile + " can't be used: " + LastError());
    return context;
}

TlsSocket::TlsSocket(int socket, const Context& context) : socket(socket), tls(SSL_new(context.get())) {
    // Writing to a closed connection should be an ordinary error and not end the process.
    sigset_t pipe;
    sigemptyset(&pipe);
    sigaddset(&pipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &pipe, nullptr);
    SSL_set_fd(tls, socket);
    SSL_set_accept_state(tls);
}

TlsSocket::TlsSocket(int socket, const Context& context, const std::string& host) : TlsSocket(socket, context) {
    SSL_set_connect_state(tls);
    if (X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(tls), host.c_str())) return;
    SSL_set1_host(tls, host.c_str());
    SSL_set_tlsext_host_name(tls, host.c_str());
}

TlsSocket::~TlsSocket() {
    SSL_free(tls);
    close(socket);
}

/// Whether a call succeeded; false if it has to wait.
bool TlsSocket::Passed(int result) {
    awaitsRoom = false;
    if (result > 0) return true;
    switch (SSL_get_error(tls, result)) {
    case SSL_ERROR_WANT_READ: return false;
    case SSL_ERROR_WANT_WRITE: awaitsRoom = true; return false;
    case SSL_ERROR_ZERO_RETURN: throw ConnectionLost("The other side ended the connection");
    case SSL_ERROR_SYSCALL: throw ConnectionLost(errno ? strerror(errno) : "The other side is gone");
    default:
        if (const long fault = SSL_get_verify_result(tls); fault != X509_V_OK)
            throw ConnectionLost(std::string("The server's certificate was refused: ") +
                                 X509_verify_cert_error_string(fault));
        throw ConnectionLost("TLS failed: " + LastError());
    }
}

bool TlsSocket::Receive(std::vector<uint8_t>& bytes) {
    constexpr size_t record = 16 * 1024;
    const size_t before = bytes.size();
    bytes.resize(before + record);
    ERR_clear_error();
    errno = 0;
    const int count = SSL_read(tls, bytes.data() + before, record);
    bytes.resize(before + static_cast<size_t>(std::max(count, 0)));
    return Passed(count);
}

void TlsSocket::Send(std::vector<uint8_t>& bytes) {
    size_t sent = 0;
    while (sent < bytes.size()) {
        ERR_clear_error();
        errno = 0;
        const int count = SSL_write(tls, bytes.data() + sent, static_cast<int>(bytes.size() - sent));
        if (!Passed(count)) break;
        sent += static_cast<size_t>(count);
    }
    bytes.erase(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(sent));
}

void TlsSocket::Finish() {
    if (SSL_is_init_finished(tls)) SSL_shutdown(tls);
    shutdown(socket, SHUT_WR);
}

pollfd TlsSocket::Awaited() const { return {socket, static_cast<short>(awaitsRoom ? POLLIN | POLLOUT : POLLIN), 0}; }
