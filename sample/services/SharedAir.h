#pragma once
#include <filesystem>
#include <string>
#include <vector>

/// A folder through which phones on one machine hear each other. What a phone says is heard until it says something
/// else, falls silent, or ends: the file is locked, and a crash opens the lock.
class SharedAir {
public:
    explicit SharedAir(std::filesystem::path folder);
    ~SharedAir() { Say(""); }
    SharedAir(const SharedAir&) = delete;
    SharedAir& operator=(const SharedAir&) = delete;

    void Say(const std::string& text);      // nothing: it falls silent
    std::vector<std::string> Heard() const; // from all others

private:
    const std::filesystem::path folder, own;
    int lock = -1;
};
