#include "engine/Numbers.h"

#include "engine/Errors.h"
#include "engine/PerRun.h"

#include <mutex>

void ThrowNotANumber(std::string_view text) { throw ArgumentError("not a number: " + std::string(text), "text"); }

float DecimalCeiling(float value, int decimals) {
    if (!std::isfinite(value)) return value;
    char text[32]; // d.dddddde+XX: seven digits and a power of ten
    const char* end = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, 6).ptr;
    const std::string_view digits(text, static_cast<size_t>(end - text));
    const size_t e = digits.find('e');
    std::string whole(digits.substr(0, e));
    whole.erase(whole.find('.'), 1);
    const int power = Parse(digits.substr(e + 1)) - 6 + decimals;
    if (power >= 0) return value; // the value has no more decimals than wanted
    int64_t number = Parse<int64_t>(whole);
    const int64_t divisor = static_cast<int64_t>(std::pow(10, std::min(-power, 18)));
    number = number / divisor + (number > 0 && number % divisor != 0);
    return static_cast<float>(static_cast<double>(number) / std::pow(10, decimals));
}

namespace Random {
namespace {

std::mutex randomLock; // table loaders use random numbers on their own threads
PerRun<std::optional<std::mt19937_64>> source;

} // namespace

void SetSeed(uint64_t seed) {
    std::lock_guard guard(randomLock);
    source->emplace(seed);
}

uint64_t Next() {
    std::lock_guard guard(randomLock);
    if (!*source) source->emplace(std::random_device()() | uint64_t{std::random_device()()} << 32);
    return (**source)();
}

int Range(int from, int end) {
    if (end <= from) return from;
    const uint64_t count = static_cast<uint64_t>(int64_t{end} - from);
    return static_cast<int>(from + static_cast<int64_t>(Next() % count)); // 64 bits: almost no modulo bias
}
float Value() { return static_cast<float>(static_cast<double>(Next() >> 11) / ((1LL << 53) - 1)); }
float Range(float from, float to) { return from + (to - from) * Value(); }

} // namespace Random
