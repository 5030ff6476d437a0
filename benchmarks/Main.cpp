#include "benchmarks/Limit.h"
#include "engine/Log.h"
#include "engine/draw/MixedCall.h"
#include "tests/support/ground/LoggedErrors.h"

#include <benchmark/benchmark.h>
#include <gtest/gtest.h>
#include <iostream>
#include <set>
#include <unistd.h>

static std::vector<Limit>& Limits() {
    static std::vector<Limit> all;
    return all;
}
Limit::Limit(std::string benchmark, double most, std::string other)
    : benchmark(std::move(benchmark)), most(most), other(std::move(other)) {
    Limits().push_back(*this);
}

// The test fixtures declare errors that they allow. Here all errors are only printed.
void AllowError(std::string) {}
void ExpectError(std::string) {}
std::vector<std::string> LoggedErrors::Take() { return {}; }
std::vector<std::string> LoggedErrors::Peek() { return {}; }

namespace {

/// Whether the benchmark called SkipWithError. The member that tells has another name in newer versions of the library.
template <class Run>
bool HasFailed(const Run& run) {
    if constexpr (requires { run.skipped; }) return run.skipped;
    else return run.error_occurred;
}

/// Prints the results, and keeps only the newest result of each benchmark: the processor's speed may change, so results
/// can only be compared if they were measured right after each other.
class Report : public benchmark::ConsoleReporter {
public:
    Report() : ConsoleReporter(isatty(STDOUT_FILENO) ? OO_Color : OO_None) {}
    bool ReportContext(const Context& context) override {
        return std::exchange(hasBegun, true) || ConsoleReporter::ReportContext(context);
    }
    void ReportRuns(const std::vector<Run>& runs) override {
        ConsoleReporter::ReportRuns(runs);
        for (const Run& run : runs) {
            const auto& [name, args, _1, _2, _3, _4, timeType, _5] = run.run_name;
            if (HasFailed(run)) failed.insert(run.run_name.str());
            else failed.erase(run.run_name.str());
            if (HasFailed(run) || run.run_type == Run::RT_Aggregate) continue;
            const double seconds = timeType.empty() ? run.cpu_accumulated_time : run.real_accumulated_time;
            microseconds[args.empty() ? name : name + '/' + args] = seconds * 1e6 / static_cast<double>(run.iterations);
        }
    }
    bool Ran(const std::string& name) const { return microseconds.contains(name); }
    /// Returns the time relative to the limit's other benchmark, or in microseconds if it has none.
    double Taken(const Limit& limit) const {
        if (!Ran(limit.benchmark) || (!limit.other.empty() && !Ran(limit.other))) return INFINITY;
        return microseconds.at(limit.benchmark) / (limit.other.empty() ? 1 : microseconds.at(limit.other));
    }
    std::set<std::string> failed; // the benchmarks whose last run called SkipWithError

private:
    bool hasBegun = false;
    std::map<std::string, double> microseconds;
};

constexpr int MostRepeats = 4;

/// Repeats both benchmarks before it reports a missed limit, as other processes may have interrupted them.
bool Holds(const Limit& limit, Report& report) {
    const std::string both = "^(" + limit.benchmark + (limit.other.empty() ? "" : "|" + limit.other) + ")(/|$)";
    for (int tries = 0; tries < MostRepeats && report.Taken(limit) > limit.most; tries++)
        benchmark::RunSpecifiedBenchmarks(&report, both);
    const double taken = report.Taken(limit);
    std::cout << limit.benchmark << (taken > limit.most ? " MISSES its limit: " : ": ") << taken
              << (limit.other.empty() ? " us" : " times " + limit.other) << ", at most " << limit.most << '\n';
    return taken <= limit.most;
}

/// Repeats the benchmarks that called SkipWithError: the processor's speed may have changed while they compared times.
/// Returns whether all succeed in the end.
bool RepeatFailed(Report& report) {
    for (int tries = 0; tries < MostRepeats; tries++)
        for (const std::string& name : std::set(report.failed))
            benchmark::RunSpecifiedBenchmarks(&report, "^" + name + "$");
    for (const std::string& name : report.failed) std::cout << name << " FAILS: see its errors above\n";
    return report.failed.empty();
}

} // namespace

/// Shows only the errors of the game's log, to keep the results readable.
int main(int count, char** arguments) {
    PlatformLog::SetTestOutput([](LogKind kind, std::string_view text) {
        if (kind != LogKind::Warning && kind != LogKind::Information) std::cerr << text << '\n';
    });
    MixedCall::MixAlways(); // so that draw calls are counted as on a phone
    benchmark::Initialize(&count, arguments);
    Report report;
    if (benchmark::RunSpecifiedBenchmarks(&report) == 0) return 1;
    const bool ranAll = benchmark::GetBenchmarkFilter() == ".";
    bool holdsAll = true;
    for (const Limit& each : Limits())
        if (ranAll || report.Ran(each.benchmark) || report.Ran(each.other)) holdsAll &= Holds(each, report);
    const bool succeedsAll = RepeatFailed(report);
    // Also fails if a check of the test fixtures failed on the way into the field.
    return !holdsAll || !succeedsAll || testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed();
}
