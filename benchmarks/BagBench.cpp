#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/net/GSObject.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "sample/files/SampleData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

#include <benchmark/benchmark.h>

// Reads a bag as when joining a map. A bag of 2,000 items may take at most 25 times as long as one of 100.

static void ReadBag(benchmark::State& state) {
    Engine engine;
    CustomConfig::LoadDefault();
    SampleData::Load();
    // items that stack: for each, the bag first searches for its stack
    const auto rows = ItemDataManager::Instance()->GetEtcItemList();
    std::vector<std::shared_ptr<GSObject>> records;
    for (int64_t serial = 0; serial < state.range(0); serial++) {
        const auto core = std::make_shared<ByteArray>();
        core->WriteLong(serial);
        core->WriteInt(rows[serial % rows.size()]->m_nId);
        core->WriteShort(1);
        core->WriteByte(0);
        records.emplace_back(std::make_shared<GSObject>())->PutByteArray("0", core);
    }
    UserCharacterData character;
    for (auto _ : state) {
        character.CharItemInfo.Clear();
        for (const auto& record : records) character.CharItemInfo.TakeItem(std::make_shared<UserItemData>(record));
    }
}
BENCHMARK(ReadBag)->Arg(100)->Arg(2000)->Unit(benchmark::kMicrosecond);
static const Limit bag{"ReadBag/2000", 40, "ReadBag/100"};
