#pragma once
#include <csignal>
#include <sys/resource.h>

/// Simulates a full disk: while it exists, no file of this process can grow beyond `bytes`.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes) {
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit limit{bytes, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &before);
        std::signal(SIGXFSZ, handler);
    }

private:
    rlimit before;
    void (*handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};
