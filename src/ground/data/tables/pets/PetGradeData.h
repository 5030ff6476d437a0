#pragma once
#include "ground/data/db/Record.h"

/// The costs of improving a pet or item of a certain grade. A value with _2 is the second factor of the same price.
struct PetGradeData {
    int id;        // the grade used for pets and items
    int pet_grade; // the grade used for socket pieces
    int pet_enchant, pet_element_combine_price, pet_extreme_upgrade_price, pet_super_upgrade_price, pet_combine;
    int pet_unequip_rune_cash, pet_level_up_price, pet_level_up_price_2, pet_skill_upgrade_price;
    int item_upgrade_enchant, item_upgrade_enchant_2, item_upgrade_enchant_soul, item_upgrade_enchant_valkyrie;
    int item_enchant, item_enchant_2, item_enchant_soul, item_enchant_soul_2;
    int item_enchant_valkyrie, item_enchant_valkyrie_2;
    int unequip_puzzle_cash, item_rebirth;
    int item_grinding, item_grinding_2, item_grinding_soul, item_grinding_soul_2;
    int item_grinding_valkyrie, item_grinding_valkyrie_2;
    int item_costume_combine_elly;
    COLUMNS(id, pet_grade, pet_enchant, pet_element_combine_price, pet_extreme_upgrade_price, pet_super_upgrade_price,
            pet_combine, pet_unequip_rune_cash, pet_level_up_price, pet_level_up_price_2, pet_skill_upgrade_price,
            item_upgrade_enchant, item_upgrade_enchant_2, item_upgrade_enchant_soul, item_upgrade_enchant_valkyrie,
            item_enchant, item_enchant_2, item_enchant_soul, item_enchant_soul_2, item_enchant_valkyrie,
            item_enchant_valkyrie_2, unequip_puzzle_cash, item_rebirth, item_grinding, item_grinding_2,
            item_grinding_soul, item_grinding_soul_2, item_grinding_valkyrie, item_grinding_valkyrie_2,
            item_costume_combine_elly)
};
