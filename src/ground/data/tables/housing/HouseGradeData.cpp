#include "ground/data/tables/housing/HouseGradeData.h"

#include "ground/data/tables/AboveZero.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/TextReplacer.h"

std::string HouseGradeData::GetEXPText() const {
    return TextLocalizerExtensions::GetReplacer(ClientText::TEXT_167)
        .AddValue(ReplacingValueType::EXP, pet_exp_per)
        .Replace();
}

std::vector<int> HouseGradeData::GetUpgradeItemIDList() const {
    return AboveZero({upgrade_item_id_0, upgrade_item_id_1, upgrade_item_id_2});
}

std::vector<int> HouseGradeData::GetUpgradeItemCountList() const {
    std::vector<int> counts;
    if (upgrade_item_id_0 > 0) counts.push_back(upgrade_item_count_0);
    if (upgrade_item_id_1 > 0) counts.push_back(upgrade_item_count_1);
    if (upgrade_item_id_2 > 0) counts.push_back(upgrade_item_count_2);
    return counts;
}
