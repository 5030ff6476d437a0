/*
 * Opens a listening TCP socket on loopback in the constructor, hands out waiting connections
 * without blocking, and closes the socket in the destructor.
 */
#include "sample/files/Listener.h"

#include <arpa/inet.h>
#include <cstring>
#include <stdexcept>
#include <string>
#include <unistd.h>
#include <utility>

Listener::Listener(int wanted) : file(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    const int on = 1;
    setsockopt(file, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(wanted));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    // If a wanted port such as 8080 can't be bound, the next statement sets it to 0 and binds
    // again, so the system picks one.
    bool isBound = bind(file, reinterpret_cast<sockaddr*>(&address), size) == 0;
    if (!isBound && std::exchange(address.sin_port, 0))
        isBound = bind(file, reinterpret_cast<sockaddr*>(&address), size) == 0;
    if (!isBound || listen(file, 64) || getsockname(file, reinterpret_cast<sockaddr*>(&address), &size)) {
        // Must come before close, which may change errno.
        const std::string reason = strerror(errno);
        close(file);
        throw std::runtime_error("The server can't listen: " + reason);
    }
    // getsockname has stored the real port here, even if 0 was bound.
    port = ntohs(address.sin_port);
}
Listener::~Listener() { close(file); }
int Listener::Accept() const { return accept4(file, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC); }
