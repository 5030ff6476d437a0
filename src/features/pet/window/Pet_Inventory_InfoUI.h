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

/// The pets that one of the account's characters wears. It also asks where a pet is to be worn.
class Pet_Inventory_InfoUI : public Component {
public:
    using Pet = std::shared_ptr<UserPetData>;

    Ref<Pet_InventoryUI> inventoryUI;
    std::vector<Ref<PetInfoSlot>> petInfoSlot; // by position

    void Show(const Pet& toPlace); // with a pet it waits for the player to choose a position
    int Cid() const;
    JobBaseType Job() const;
    bool IsBeingDeleted() const; // the player has asked for that

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    const DCharSimpleInfo* Character() const; // null: the playing one, which the list lacks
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

    int currCharIndex = -1; // -1: the playing one, until it is found
    Pet equipPositionSelectPet;
    Ref<Kit2dSprite> jobMark;
    Ref<CustomTextMesh> level, characterName;
    Ref<SceneObject> numberSlotHolder, numberTemplateGO, placeHint;
    std::vector<Ref<SceneObject>> numberSlotList;
};
