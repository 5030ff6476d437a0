#pragma once

/// A TCP socket that takes connections on loopback, without waiting for them.
class Listener {
public:
    explicit Listener(int port); // if that is taken, or 0: any free one
    ~Listener();
    Listener(const Listener&) = delete;
    int Port() const { return port; }
    int Accept() const; // a connected socket; negative: no one is there
    int File() const { return file; }

private:
    int file, port;
};
