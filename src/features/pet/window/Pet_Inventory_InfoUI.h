#pragma once
#include "engine/SceneObject.h"
#include "ground/core/ValueSets.h"

#include <memory>
#include <vector>

class CustomTextMesh;
class Kit2dSprite;
class PetInfoSlot;
class Pet_InventoryUI;
class UserPetData;
struct DCharSimpleInfo;

/// The equipped pets of any of the account's heroes. Also lets the player choose the slot for a pet.
class Pet_Inventory_InfoUI : public Component {
public:
    using Pet = std::shared_ptr<UserPetData>;

    Ref<Pet_InventoryUI> inventoryUI;
    std::vector<Ref<PetInfoSlot>> petInfoSlot; // indexed by slot

    void Show(const Pet& toPlace); // if not null, waits for the player to choose a slot for this pet
    int Cid() const;
    JobBaseType Job() const;
    bool IsBeingDeleted() const; // the player has requested the hero's deletion

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    const DCharSimpleInfo* Character() const; // null for the current hero, who isn't in that list
    void Step(int by);
    void Previous() { Step(-1); }
    void Next() { Step(1); }
    void SetCharacterInfo();
    void SetCharNumber();
    void SetPetInfo();
    void SetMark();
    void TouchPetInfoSlot(int index, const Pet& worn);
    void Place(int index, const Pet& worn);
    void PressCloseButton();
    void OnClickSettings();

    int currCharIndex = -1; // -1: the current hero, before the index is known
    Pet equipPositionSelectPet;
    Ref<Kit2dSprite> jobMark;
    Ref<CustomTextMesh> level, characterName;
    Ref<SceneObject> numberSlotHolder, numberTemplateGO, placeHint;
    std::vector<Ref<SceneObject>> numberSlotList;
};
