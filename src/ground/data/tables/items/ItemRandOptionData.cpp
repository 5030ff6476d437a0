#include "ground/data/tables/items/ItemRandOptionData.h"

#include "ground/data/tables/skills/BuffDataManager.h"

const OptionGameData* ItemRandOptionData::OptionData() const {
    return BuffDataManager::Instance()->GetOptionData(option_id);
}

RowRange<ItemRandOptionData, int64_t> ItemRandOptionData::GetAdditionalRandOptionList() const {
    return BuffDataManager::Instance()->GetItemRandOptionGroup(option_id);
}

E_FIXED_TYPE ItemRandOptionData::GetFixedType() const {
    if (!IsFixed()) return E_FIXED_TYPE::Random;
    return GetAdditionalRandOptionList().size() > 1 ? E_FIXED_TYPE::FixedRandom : E_FIXED_TYPE::FixedSelect;
}
