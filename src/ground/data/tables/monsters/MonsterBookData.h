#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/items/OptionType.h"

enum class MonsterBookOptionType : int {
    Str = 1, Int = 2, Dex = 3, Luk = 4, Hp = 5, MinAtt = 6, MaxAtt = 7, Att = 8, SkillAtt = 9, PhyDef = 10, MagDef = 11,
    Accuracy = 12, Dodge = 13, CriPoint = 14, CriDamage = 15, MoveSpeed = 16,
};

/// An entry of the monster book. After each successful registration, each value whose name ends in `_add` is added to
/// the one that ends in `_default`.
struct MonsterBookData {
    int book_id, monster_id;
    int map_index; // where the monster lives
    int map_type;  // the town under which the entry is listed
    int need_item_id, item_count_default, item_count_add;
    int use_dia_default, use_dia_add;
    int prob_default, prob_add; // in thousandths
    int monster_option_type, option_value_default, option_value_add;
    int sucess_max;
    ALL_COLUMNS(book_id, monster_id, map_index, map_type, need_item_id, item_count_default, item_count_add,
                use_dia_default, use_dia_add, prob_default, prob_add, monster_option_type, option_value_default,
                option_value_add, sucess_max)

    // The values after `count` registrations.
    int Cards(int count) const { return item_count_default + item_count_add * count; }
    int Dia(int count) const { return use_dia_default + use_dia_add * count; }
    int Chance(int count) const { return prob_default + prob_add * count; }                      // in thousandths
    int Bonus(int count) const { return option_value_default + option_value_add * (count - 1); } // count > 0

    MonsterBookOptionType m_eMonsterBookOptionType() const {
        return static_cast<MonsterBookOptionType>(monster_option_type);
    }
    OptionType m_eOptionType() const;
    OptionType StatOption() const; // the stat that the bonus actually increases
    std::string m_strOptionName() const;
};
