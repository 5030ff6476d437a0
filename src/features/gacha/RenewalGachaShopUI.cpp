#include "features/gacha/RenewalGachaShopUI.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"

RenewalGachaShopUI::Targets RenewalGachaShopUI::GetPetTargets(const std::vector<int>& ids) {
    Targets targets;
    for (const int id : ids)
        if (const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(id)) targets.emplace_back(*pet, false, false);
    return targets;
}

RenewalGachaShopUI::Targets RenewalGachaShopUI::GetItemTargets(const std::vector<int>& ids) {
    Targets targets;
    for (const int id : ids)
        if (const ItemGameData* item = OrvaneDataManager::itemDataManager->GetItemData(id))
            targets.emplace_back(*item, 1, false, false, false);
    return targets;
}
