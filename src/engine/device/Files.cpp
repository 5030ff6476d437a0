#include "engine/device/Files.h"

#include "engine/Log.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <unistd.h>

std::string ReadFile(const std::string& path) {
    std::error_code unreadable;
    const auto size = std::filesystem::file_size(path, unreadable);
    std::string bytes(unreadable ? 0 : size, '\0');
    std::ifstream stream(path, std::ios::binary);
    stream.read(bytes.data(), std::ssize(bytes));
    bytes.resize(static_cast<size_t>(stream.gcount()));
    return bytes;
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
