#include "data/tables/items/ItemRandOptionData.h"

#include "data/tables/items/OptionDataManager.h"

const OptionGameData* ItemRandOptionData::OptionData() const {
    return OrvaneDataManager::optionDataManager->GetOptionData(option_id);
}
