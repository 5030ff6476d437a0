/*
 * Mounts a bundle of numbered notes that exist only in memory, loads the whole group once, then
 * times single loads by name. Numbered provides the file names and one fixed text, so no disk is
 * involved. The limit at the end compares the two sizes.
 */
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/bundles/AssetBundle.h"
#include "ground/data/bundles/BundlePatchManager.h"

#include <benchmark/benchmark.h>

// Loads an asset by name, from a few and from many: both should take the same time.

namespace {

struct Numbered final : FileSet {
    explicit Numbered(int64_t count) : FileSet(By::Name) {
        for (int64_t i = 0; i < count; i++) Add("notes/Note_" + std::to_string(100000 + i) + ".txt");
    }
    std::shared_ptr<const std::string> Read(size_t) const override { return std::make_shared<std::string>("a note"); }
};

void LoadByName(benchmark::State& state) {
    Engine engine;
    const auto manager = BundlePatchManager::Instance();
    manager->AssetBundle_Add(AssetBundle::Mount("Public/ICON", std::make_shared<Numbered>(state.range())),
                             "Public/ICON");
    manager->ResourcesLoadAll<TextResource>(AssetBundleGroupName::PublicIcon);
    std::vector<std::string> names;
    // Spreads 100 names over the whole bundle: with 10,000 files it takes every hundredth, from
    // 100000 to 109900.
    for (int64_t i = 0; i < 100; i++) names.push_back("note_" + std::to_string(100000 + i * state.range() / 100));
    size_t next = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            manager->ResourcesLoad<TextResource>(AssetBundleGroupName::PublicIcon, names[next++ % 100]));
}
BENCHMARK(LoadByName)->Arg(100)->Arg(10'000);
const Limit names{"LoadByName/10000", 2, "LoadByName/100"};

} // namespace
