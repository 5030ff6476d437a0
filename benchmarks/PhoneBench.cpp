// Checks the limits of a phone, in a client that runs as a separate process: pictures may take at most 60 MB in town,
// and those of closed windows are freed. After the title, the main thread decodes no picture over 1 MB. The next map
// has the town's tiles, which aren't decoded again.
#include <benchmark/benchmark.h>
#include <cstdio>
#include <filesystem>
#include <map>
#include <string>

static void APhoneOnItsWayToTown(benchmark::State& state) {
    const std::string folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    for (auto _ : state) {
        FILE* phone =
            popen(("LP_NUM_THREADS=0 " + folder + "/sample-server " + folder + "/phone --veteran").c_str(), "r");
        std::map<std::string, double> figures;
        char name[128];
        for (double value; phone && std::fscanf(phone, " %127[^\n]", name) == 1;) {
            const std::string line = name;
            const size_t space = line.rfind(' ');
            value = std::atof(line.c_str() + space);
            state.counters[line.substr(0, space)] = figures[line.substr(0, space)] = value;
        }
        const struct {
            const char* name;
            double most;
        } limits[] = {{"pictures in town, MB", 60},
                      {"pictures left by closed windows, MB", 2}, // their files stay until the next map
                      {"tiles decoded again", 0},
                      {"largest picture decoded on the main thread, MB", 1}};
        std::string faults = !phone || pclose(phone) != 0 ? "the client failed; " : "";
        for (const auto& [limited, most] : limits)
            if (!figures.contains(limited) || figures[limited] > most) faults += std::string(limited) + "; ";
        if (!faults.empty()) state.SkipWithError(faults.c_str());
    }
}
BENCHMARK(APhoneOnItsWayToTown)->Iterations(1)->Unit(benchmark::kSecond);
