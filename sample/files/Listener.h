#pragma once

/// A TCP socket that accepts connections on loopback, without blocking.
class Listener {
public:
    explicit Listener(int port); // if 0 or already in use, a free port is chosen
    ~Listener();
    Listener(const Listener&) = delete;
    int Port() const { return port; }
    int Accept() const; // a connected socket; negative if no client is waiting
    int File() const { return file; }

private:
    int file, port;
};
