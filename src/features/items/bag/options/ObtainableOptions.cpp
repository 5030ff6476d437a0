#include "features/items/bag/options/ObtainableOptions.h"

#include "engine/Format.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"

// An option that requires a weapon refers to another option, which it grants.
static const OptionGameData& Given(const OptionGameData& option) {
    const bool isOuter = option.optionType == OptionType::EXEC_OPTION_ITEM_EQUIP;
    return isOuter ? *BuffDataManager::Instance()->GetOptionData(option.optionDefaultValue) : option;
}

std::string OptionDetailSlotData::Name() const {
    const OptionGameData& option = *optionGameData;
    if (option.optionType == OptionType::WEAPON_DAMAGE) return option.GetOptionString(false);
    if (&Given(option) == &option) return option.desc;
    const std::string weapon = Constants::GetWeaponTypeName(WeaponType(option.optionValueExtra));
    return TryFormat(option.desc, weapon, Given(option).desc).value_or(option.desc);
}

std::string OptionDetailSlotData::Min() const { return Given(*optionGameData).GetValueString(0); }
std::string OptionDetailSlotData::Max() const {
    return Given(*optionGameData).GetValueString(optionGameData->optionRandMax);
}

ObtainableOptions::ObtainableOptions(const ItemGameData& item) : totalOptionCount(item.m_nItemRandOptionCount) {
    for (const auto& row : BuffDataManager::Instance()->GetItemRandOptionGroup(item.m_nItemRandOptionId)) {
        if (!row.IsFixed()) {
            optionList.push_back({row.OptionData(), false});
            continue;
        }
        fixedOptionCount++;
        for (const auto& candidate : row.GetAdditionalRandOptionList()) {
            fixedOptionTableCount++;
            optionList.push_back({candidate.OptionData(), true});
        }
    }
}
