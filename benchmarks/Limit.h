#pragma once
#include <string>

/// The longest time that a benchmark may take: `most` times as long as `other`, or `most` microseconds if there is no
/// other. ./bench fails if it takes longer.
///     BENCHMARK(Scrolling)->Arg(100)->Arg(10'000);
///     static const Limit scrolling{"Scrolling/10000", 2, "Scrolling/100"};
/// A benchmark that compares times itself calls SkipWithError. ./bench then repeats it, and fails if the error remains.
struct Limit {
    Limit(std::string benchmark, double most, std::string other = "");
    std::string benchmark;
    double most;
    std::string other;
};
