#pragma once
#include <filesystem>
#include <string>
#include <vector>

/// A folder through which simulated phones on one machine hear each other. A phone's message is heard until it says
/// something else, goes silent or ends: each file is locked, and a crash releases the lock.
class SharedAir {
public:
    explicit SharedAir(std::filesystem::path folder);
    ~SharedAir() { Say(""); }
    SharedAir(const SharedAir&) = delete;
    SharedAir& operator=(const SharedAir&) = delete;

    void Say(const std::string& text);      // empty: go silent
    std::vector<std::string> Heard() const; // from all other phones

private:
    const std::filesystem::path folder, own;
    int lock = -1;
};
