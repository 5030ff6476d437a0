#pragma once
#include <string>

/// What a benchmark may take: so many times as long as another, or without one so many microseconds. ./bench fails if
/// it takes more.
///     BENCHMARK(Scrolling)->Arg(100)->Arg(10'000);
///     static const Limit scrolling{"Scrolling/10000", 1.2, "Scrolling/100"};
/// A benchmark that compares by itself calls SkipWithError, which fails it too.
struct Limit {
    Limit(std::string benchmark, double most, std::string other = "");
    std::string benchmark;
    double most;
    std::string other;
};
