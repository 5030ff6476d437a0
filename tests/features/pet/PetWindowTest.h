#pragma once
#include "features/pet/window/Pet_InventoryUI.h"
#include "features/pet/window/Pet_Inventory_InfoUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "game/Window.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/requests/Window_Pet_Inventory.h"

/// A player with pets, and the pets' window.
class PetWindowTest : public FieldTest {
protected:
    using Pet = std::shared_ptr<UserPetData>;
    using FieldTest::FieldTest;

    /// The pets in `worn` are with the character, the others in the bag.
    void Enter(std::vector<int> worn, std::vector<int> free, std::function<void(::User&)> more = {}) {
        Join({.level = level, .gold = gold, .more = [=](::User& user, OwnedCharacter& own) {
                  Belongings& all = Belongings::Of(user);
                  uint8_t position = 0;
                  for (const int kind : worn) {
                      OwnedPet& pet = all.GivePet(user.world, kind);
                      pet.cid = own.cid;
                      pet.position = ++position;
                  }
                  for (const int kind : free) all.GivePet(user.world, kind);
                  if (more) more(user);
              }});
        OrvaneUIManager::Instance()->g_bCanLoad = true; // as if the download was complete
        Wait(4);                                        // until the map's name has disappeared
        Window_Pet_Inventory::Open(0);
        Wait(0.5);
        window = As<PetUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_PET));
        page = window->InventoryUI();
    }
    static AccountPetInfo& Pets() { return AccountDataManager::Instance()->AccountPet(); }
    static std::vector<int> Kinds(const std::vector<Pet>& pets) {
        std::vector<int> kinds;
        for (const Pet& pet : pets) kinds.push_back(pet->m_nId);
        return kinds;
    }
    Pet Listed(int kind) {
        for (const Pet& pet : page->listUI->Shown())
            if (pet->m_nId == kind) return pet;
        throw std::runtime_error("no such pet is listed");
    }
    void Choose(int kind) {
        Tap(page->listUI->GetItem(Listed(kind)));
        Wait(0.2);
    }
    void ExpectTheSameOnTheServer() {
        OnServer([](::User& user) {
            for (const OwnedPet& pet : Belongings::Of(user).pets) {
                const Pet mirrored =
                    pet.cid ? Pets().GetEquipPetDataByPetSeq(pet.serial) : Pets().GetPetBySeq(pet.serial);
                ASSERT_TRUE(mirrored) << pet.id;
                EXPECT_EQ(std::pair(mirrored->m_nEquipCid, int{mirrored->m_nEquipIndex}),
                          std::pair(pet.cid, int{pet.position}));
            }
        });
    }

    int gold = 0; // the player's gold at the start
    int16_t level = 10;
    ::Ref<PetUI> window;
    ::Ref<Pet_InventoryUI> page;
};
