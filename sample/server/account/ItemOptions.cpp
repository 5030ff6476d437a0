#include "sample/server/account/ItemOptions.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/items/ItemRandOptionData.h"
#include "ground/data/tables/items/OptionData.h"
#include "sample/files/SampleTables.h"

#include <random>

static auto RowsOf(int group) { return SampleTable<&ItemRandOptionData::item_rand_option_id>().All(group); }

void GatherOptions(int group, std::vector<int16_t>& options) {
    for (const ItemRandOptionData& row : RowsOf(group)) {
        if (row.IsFixed()) GatherOptions(row.option_id, options);
        else options.push_back(static_cast<int16_t>(row.option_id));
    }
}

void ChooseOptions(OwnedItem& item) {
    const ItemData_DB& kind = KindOf(item);
    std::mt19937 dice(static_cast<uint32_t>(item.serial));
    const auto any = [&](int most) { return std::uniform_int_distribution(0, most)(dice); };
    const size_t count = std::min<size_t>(kind.item_rand_option_count, item.options.size());
    size_t chosen = 0;
    const auto chooseFrom = [&](std::vector<int16_t>& options) {
        if (options.empty() || chosen == count) return;
        const auto id = options.begin() + any(static_cast<int>(options.size()) - 1);
        const OptionData* option = SampleTable<&OptionData::option_id>().Find(*id);
        item.options[chosen++] = {*id, static_cast<uint8_t>(any(option->option_rand_value))};
        options.erase(id);
    };
    std::vector<int16_t> others;
    for (const ItemRandOptionData& row : RowsOf(kind.item_rand_option_id)) {
        if (!row.IsFixed()) {
            others.push_back(static_cast<int16_t>(row.option_id));
            continue;
        }
        std::vector<int16_t> group;
        GatherOptions(row.option_id, group);
        chooseFrom(group);
    }
    while (chosen < count && !others.empty()) chooseFrom(others);
}
