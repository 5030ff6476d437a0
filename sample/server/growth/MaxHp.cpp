/*
 * Sums a character's maximum health afresh on each call and stores nothing. Strength from the
 * status, bonuses and options is turned into health at one fixed rate. Item, set, skill and title
 * options all go through the same helper, so the loops only have to add its results.
 */
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "sample/server/SampleTables.h"
#include "sample/server/events/Titles.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/growth/LearnedSkills.h"

static constexpr int HpOfStrength = 10;

// Unknown ids, options with a nonzero unit and types other than MAX_HP and STR give 0. With
// default 5, rate 2 and roll 3 the value is 11, which means 11 health for MAX_HP or 110 for STR.
static int HpOf(int optionId, int roll = 0) {
    const OptionData* option = SampleTable<&OptionData::option_id>().Find(optionId);
    if (!option || option->option_unit != 0) return 0;
    const int value = option->option_default_value + roll * option->option_value_rate;
    const auto type = static_cast<OptionType>(option->option_type);
    return type == OptionType::MAX_HP ? value : type == OptionType::STR ? value * HpOfStrength : 0;
}

// Of level, worn items and title, passive skills, board and health; the client counts pets and books too.
int OwnedCharacter::MaxHp() const {
    int most = Status().hp + BonusOf(*this, OptionType::MAX_HP);
    most += (Status().str + BonusOf(*this, OptionType::STR)) * HpOfStrength;
    std::map<int, int> pieces;
    for (const OwnedItem& item : items) {
        if (item.position <= ITEM_POS::COS_INVEN) continue;
        for (const OwnedItem::Option& option : item.options) most += HpOf(option.id, option.roll);
        const int set = SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id)->set_table_id;
        // A bonus is added when the running count reaches it. With bonuses at 2 and 4, four pieces
        // pass both, so the lower one stays in the sum.
        const int count = ++pieces[set];
        for (const SetTableData& bonus : SampleTable<&SetTableData::set_id>().All(set))
            if (bonus.set_count == count) most += HpOf(bonus.set_option_index);
    }
    if (const LearnedSkills* skills = Kept<LearnedSkills>())
        for (const auto& [place, row] : skills->learned)
            if (row->apply_flag == 0) most += HpOf(row->option_id);
    for (const OptionData* option : TitleOptions(*this)) most += HpOf(option->option_id);
    return most;
}
