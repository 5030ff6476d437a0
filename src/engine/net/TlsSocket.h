#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

struct pollfd;
struct ssl_ctx_st;
struct ssl_st;

/// Nothing more can pass; what() says why.
struct ConnectionLost : std::runtime_error { using runtime_error::runtime_error; };

/// One end of a TLS connection over TCP. It never blocks, and belongs to the thread that made it. In each turn, first
/// receive, then send, then wait.
class TlsSocket {
public:
    using Context = std::shared_ptr<ssl_ctx_st>;
    /// For clients: the peer's certificate must come from this authority (a PEM file; empty: those the system trusts).
    static Context ClientContext(const std::string& authorityFile);
    /// For servers: the own certificate with its chain, and its key (PEM files).
    static Context ServerContext(const std::string& certificateFile, const std::string& keyFile);

    /// Takes over a connected TCP socket. A client names the host that the peer's certificate must be valid for.
    TlsSocket(int socket, const Context& context, const std::string& host);
    TlsSocket(int socket, const Context& context);
    ~TlsSocket();
    TlsSocket(const TlsSocket&) = delete;

    /// Appends some of what has arrived; false: nothing there now. Throws ConnectionLost at the end.
    bool Receive(std::vector<uint8_t>& bytes);
    /// Sends and removes as much from the front as passes now.
    void Send(std::vector<uint8_t>& bytes);
    /// Tells the peer that nothing more will be sent.
    void Finish();

    /// What to wait for before the next turn.
    pollfd Awaited() const;

private:
    bool Passed(int result);
    int socket;
    ssl_st* tls;
    bool awaitsRoom = false; // the last call stopped because the socket took no more
};
