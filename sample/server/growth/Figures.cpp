#include "sample/server/growth/Figures.h"

#include "features/growth/CommonUtilJobs.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "sample/server/SampleTables.h"
#include "sample/server/events/MonsterBook.h"
#include "sample/server/events/Titles.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/marriage/Marriages.h"

using enum OptionType;

namespace {

/// What is worn and learned, by kind of option.
struct Gains {
    std::map<OptionType, int> sum;
    int minDamage = 0, maxDamage = 0, honed = 0, defence = 0;

    explicit Gains(const OwnedCharacter& character) {
        std::map<int, int> pieces;
        for (const OwnedItem& item : character.items) {
            if (item.position <= ITEM_POS::COS_INVEN) continue;
            Wear(item);
            const int set = KindOf(item).set_table_id, count = ++pieces[set];
            for (const SetTableData& bonus : SampleTable<&SetTableData::set_id>().All(set))
                if (bonus.set_count == count) Add(bonus.set_option_index);
        }
        if (const WornRing* ring = character.Kept<WornRing>(); ring && ring->id)
            for (const SetTableData& bonus :
                 SampleTable<&SetTableData::set_id>().All(SampleTable<&ItemData_DB::item_id>("ItemData").Find(ring->id)->set_table_id))
                if (bonus.SetType == 1 && bonus.set_count == ring->level) Add(bonus.set_option_index);
        const OwnedItem* weapon = character.Worn(ITEM_POS::WEAPON);
        if (const LearnedSkills* skills = character.Kept<LearnedSkills>())
            for (const auto& [place, row] : skills->learned)
                if (row->apply_flag == 0 ||
                    (row->apply_flag == 1 && weapon && KindOf(*weapon).item_type == row->value_extra))
                    Add(row->option_id);
    }

private:
    void Wear(const OwnedItem& item) {
        constexpr int lastWeapon = 12, lastArmour = 21;
        const ItemData_DB& kind = KindOf(item);
        const int honing = kind.grinding_add * item.grinding;
        const auto improved = [&](int base) { return base + static_cast<int>(0.1f * static_cast<float>(base * EnchantOf(item))); };
        if (kind.item_type <= lastWeapon) {
            minDamage += improved(kind.item_value_min);
            maxDamage += improved(kind.item_value_max);
            honed += honing;
        } else if (kind.item_type <= lastArmour) {
            defence += improved(kind.item_value_min) + honing;
        }
        for (const OwnedItem::Option& option : item.options) Add(option.id, option.roll);
    }
    void Add(int optionId, int roll = 0) {
        const OptionData* option = SampleTable<&OptionData::option_id>().Find(optionId);
        if (!option) return;
        const auto type = static_cast<OptionType>(option->option_type);
        if (option->option_unit == 0 || type == CRTCAL_PER || type == CRTCAL_DMG) // those are points either way
            sum[type] += option->option_default_value + roll * option->option_value_rate;
    }
};

} // namespace

Figures::Figures(const OwnedCharacter& character) {
    const CharStatusData& status = character.Status();
    Gains gains(character);
    const auto with = [&](int base, OptionType type) {
        return base + gains.sum[type] + BonusOf(character, type) + TitleBonus(character, type) +
               MonsterBookBonus(character, type);
    };
    const int strength = with(status.str, STR), intelligence = with(status.inte, INT), dexterity = with(status.dex, DEX);
    const JobBaseType family = CommonUtil::GetJobBaseType(JobBaseType{character.job});
    const int mainStat = family == JobBaseType::WIZARD     ? intelligence
                         : family == JobBaseType::EXPLORER ? dexterity
                                                           : strength;
    const float strong = static_cast<float>(mainStat) * 0.003f + 1;
    const auto blow = [&](float damage) { return static_cast<int>((static_cast<float>(gains.honed) + damage) * strong); };
    const int least = with(with(gains.minDamage, MIN_ATK), BAS_ATK), most = with(with(gains.maxDamage, MAX_ATK), BAS_ATK);

    hp = with(status.hp, MAX_HP) + strength * 10;
    minDamage = blow(static_cast<float>(least));
    maxDamage = blow(static_cast<float>(most));
    attack = blow(static_cast<float>(least + most) * 0.5f);
    defence = with(gains.defence, DFN) + strength * 2;
    magicDefence = with(0, MAG_DFN) + intelligence * 2;
    criticalChance = with(status.cri_per, CRTCAL_PER) + with(status.luck, LUK) / 8;
    criticalDamage = with(status.cri_damage_per, CRTCAL_DMG) + intelligence / 8;
}

int OwnedCharacter::MaxHp() const { return Figures(*this).hp; }
