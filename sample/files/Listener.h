#pragma once

/// A TCP socket that accepts connections on loopback, without blocking.
class Listener {
public:
    explicit Listener(int port); // 0, or already in use: any free one
    ~Listener();
    Listener(const Listener&) = delete;
    int Port() const { return port; }
    int Accept() const; // a connected socket; negative if no client is waiting
    int File() const { return file; }

private:
    int file, port;
};
