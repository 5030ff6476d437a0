#include "engine/net/TcpConnect.h"

#include "engine/net/TlsSocket.h"
#include "engine/net/Wake.h"

#include <atomic>
#include <cerrno>
#include <cstring>
#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <thread>
#include <unistd.h>

namespace {

struct Lookup {
    addrinfo* addresses = nullptr;
    std::atomic<int> result = EAI_NONAME;
    Wake done;
    ~Lookup() {
        if (addresses) freeaddrinfo(addresses);
    }
    void Run(const std::string& host, int port, int flags) {
        addrinfo wanted{};
        wanted.ai_flags = AI_NUMERICSERV | flags;
        wanted.ai_socktype = SOCK_STREAM;
        result = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &addresses);
        done.Set();
    }
};

/// Waits for `file`; returns false as soon as `stop` is set.
bool Await(int file, short events, const Wake& stop) {
    pollfd awaited[] = {{file, events, 0}, {stop.File(), POLLIN, 0}};
    while (poll(awaited, 2, -1) < 0 && errno == EINTR) {}
    return !awaited[1].revents;
}

} // namespace

int TcpConnect(const std::string& host, int port, const Wake& stop) {
    auto lookup = std::make_shared<Lookup>();
    lookup->Run(host, port, AI_NUMERICHOST);
    if (lookup->result == EAI_NONAME) {
        // A DNS lookup can't be cancelled, so it runs on a thread that nobody waits for.
        lookup = std::make_shared<Lookup>();
        std::thread([lookup, host, port] { lookup->Run(host, port, AI_ADDRCONFIG); }).detach();
        if (!Await(lookup->done.File(), POLLIN, stop)) return -1;
    }
    if (lookup->result)
        throw ConnectionLost("The address of " + host + " isn't found: " + gai_strerror(lookup->result));

    int error = 0;
    for (const addrinfo* address = lookup->addresses; address; address = address->ai_next) {
        const int file = socket(address->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        if (file < 0) {
            error = errno;
            continue;
        }
        const int on = 1;
        setsockopt(file, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
        error = connect(file, address->ai_addr, address->ai_addrlen) ? errno : 0;
        if (error == EINPROGRESS) {
            if (!Await(file, POLLOUT, stop)) {
                close(file);
                return -1;
            }
            socklen_t size = sizeof(error);
            getsockopt(file, SOL_SOCKET, SO_ERROR, &error, &size);
        }
        if (!error) return file;
        close(file);
    }
    throw ConnectionLost(std::string("No connection: ") + strerror(error));
}
