#pragma once
#include <map>
#include <memory>
#include <mutex>
#include <string>

/// For tests, which run the app many times in one process: each file is parsed only once for all runs.
///     const std::shared_ptr<const Json> json = ReadOnce::Of<&Json::Parse>(file.bytes);
struct ReadOnce {
    static inline bool on = false;

    /// What `Read` returns for these bytes. The result must not depend on anything else.
    template <auto Read>
    static auto Of(const std::string& bytes) {
        using Result = std::shared_ptr<const decltype(Read(bytes))>;
        const auto read = [&]() -> Result { return std::make_shared<decltype(Read(bytes))>(Read(bytes)); };
        if (!on) return read();
        static std::recursive_mutex lock; // worker threads call this too
        static auto& known = *new std::map<std::string, Result>;
        std::lock_guard guard(lock);
        if (const auto found = known.find(bytes); found != known.end()) return found->second;
        return known.emplace(bytes, read()).first->second;
    }
};
