#include "engine/device/Files.h"

#include "engine/Log.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <sstream>
#include <unistd.h>

std::string ReadFile(const std::string& path) {
    std::ifstream stream(path, std::ios::binary);
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

static bool WriteThrough(const std::string& path, std::string_view bytes) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool good = true;
    while (good && !bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
        else good = errno == EINTR;
    }
    good = good && fsync(file) == 0;
    return close(file) == 0 && good;
}

bool WriteFile(const std::string& path, std::string_view bytes) {
    const std::string beside = path + ".new";
    if (WriteThrough(beside, bytes) && std::rename(beside.c_str(), path.c_str()) == 0) return true;
    PlatformLog::Error("can't write " + path + ": " + std::strerror(errno));
    unlink(beside.c_str());
    return false;
}
