#include "engine/Numbers.h"

#include "engine/Errors.h"
#include "engine/PerRun.h"

#include <mutex>

void ThrowNotANumber(std::string_view text) { throw ArgumentError("not a number: " + std::string(text), "text"); }

namespace Random {
namespace {

std::mutex lock; // loaders draw from their own threads
PerRun<std::optional<std::mt19937_64>> source;

} // namespace

void SetSeed(uint64_t seed) {
    std::lock_guard guard(lock);
    source->emplace(seed);
}

uint64_t Next() {
    std::lock_guard guard(lock);
    if (!*source) source->emplace(std::random_device()() | uint64_t{std::random_device()()} << 32);
    return (**source)();
}

int Range(int from, int end) {
    if (end <= from) return from;
    const uint64_t count = static_cast<uint64_t>(int64_t{end} - from);
    return static_cast<int>(from + static_cast<int64_t>(Next() % count)); // 64 bits hide the unevenness
}
float Value() { return static_cast<float>(static_cast<double>(Next() >> 11) / ((1LL << 53) - 1)); }
float Range(float from, float to) { return from + (to - from) * Value(); }

} // namespace Random
