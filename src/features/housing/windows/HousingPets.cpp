/*
 * Gathers the pets of all the account's heroes into one list and filters it by element for the pet
 * windows' tabs. Both functions work on their own copies of the list, so the account's data stays
 * unchanged, though the pets themselves are shared.
 */
#include "features/housing/windows/HousingPets.h"

#include "ground/core/ValueSets.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/cText.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharSimpleInfo.h"

std::vector<std::shared_ptr<UserPetData>> AllPetsOfAccount() {
    const auto account = AccountDataManager::Instance();
    AccountPetInfo& own = account->AccountPet();
    AccountPetInfo::Pets all = own.UserPetList;
    const auto add = [&](const AccountPetInfo::Pets& equipped) {
        all.insert(all.end(), equipped.begin(), equipped.end());
    };
    add(own.CurrentUserPetEquipDataList());
    // The current hero's pets were added above, so that hero is skipped to avoid duplicates.
    for (const auto& character : account->OwnCharterList())
        if (!IsOwnCharacter(character->cid)) add(own.GetEquipPetListByCID(character->cid));
    // PetsUnderTab dereferences each pet, so empty entries must go.
    std::erase(all, nullptr);
    return all;
}

std::vector<std::shared_ptr<UserPetData>> PetsUnderTab(std::vector<std::shared_ptr<UserPetData>> pets, int tab) {
    using enum AttributeType;
    static constexpr AttributeType elements[] = {FIRE, WATER, WIND, EARTH, DARK};
    // Tab 0 keeps everything; tab 2 reads elements[1] and keeps WATER.
    if (tab > 0)
        std::erase_if(pets, [=](const auto& pet) { return pet->m_PetData()->m_eAttributeType() != elements[tab - 1]; });
    return pets;
}

std::vector<std::string> PetTabNames() {
    std::vector<std::string> names;
    // Six names: one for tab 0 and five for the elements.
    for (int text = 106061; text <= 106066; text++) names.push_back(cText::GetText(text));
    return names;
}
