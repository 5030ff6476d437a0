#include "engine/Log.h"

#include <benchmark/benchmark.h>
#include <iostream>

/// Of the game's log only the errors show between the figures.
int main(int count, char** arguments) {
    PlatformLog::SetTestOutput([](LogKind kind, std::string_view text) {
        if (kind != LogKind::Warning && kind != LogKind::Information) std::cerr << text << '\n';
    });
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
