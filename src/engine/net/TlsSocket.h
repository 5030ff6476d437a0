#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

struct pollfd;
struct ssl_ctx_st;
struct ssl_st;

/// The connection has ended; what() says why.
struct ConnectionLost : std::runtime_error { using runtime_error::runtime_error; };

/// One end of a TLS connection over TCP. It never blocks, and may only be used by the thread that created it. Repeat
/// these steps: receive, send, wait.
class TlsSocket {
public:
    using Context = std::shared_ptr<ssl_ctx_st>;
    /// For clients: the server's certificate must be signed by this authority (a PEM file; empty: those that the system
    /// trusts).
    static Context ClientContext(const std::string& authorityFile);
    /// For servers: their own certificate with its chain, and its key (PEM files).
    static Context ServerContext(const std::string& certificateFile, const std::string& keyFile);

    /// Takes over a connected TCP socket. A client passes the host for which the server's certificate must be valid.
    TlsSocket(int socket, const Context& context, const std::string& host);
    TlsSocket(int socket, const Context& context);
    ~TlsSocket();
    TlsSocket(const TlsSocket&) = delete;

    /// Appends some of the received bytes; false if there are none now. Throws ConnectionLost if the connection has
    /// ended.
    bool Receive(std::vector<uint8_t>& bytes);
    /// Sends as many bytes as possible now, and removes them from the front.
    void Send(std::vector<uint8_t>& bytes);
    /// Tells the peer that nothing more will be sent.
    void Finish();

    /// What to wait for before you receive and send again.
    pollfd Awaited() const;

private:
    bool Passed(int result);
    int socket;
    ssl_st* tls;
    bool awaitsRoom = false; // the last call stopped because the socket's send buffer was full
};
