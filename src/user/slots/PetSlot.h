#pragma once
#include "engine/SceneObject.h"

#include <functional>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
struct PetGameData;

/// Shows a kind of pet with its grade, skill level and name. Created from Constants::PetSlotTemplate; parts missing in
/// a template are ignored.
class PetSlot : public Component {
public:
    using OnTouch = std::function<void(const PetGameData*)>;

    Ref<Kit2dSprite> Icon, Grade;
    Ref<CustomTextMesh> Enchant, Lv, Name;
    Ref<SceneObject> Select, BlackMask;
    Ref<Kit2dSlicedSprite> SlotBackground, spriteEmptySlot, spriteContainer;
    OnTouch TouchAction;

    void Init(const PetGameData* data, OnTouch onTouch = {}); // null hides everything
    const PetGameData* Data() const { return petBookData; }
    bool IsSelect() const { return isSelected; }
    void SetSelect(bool on);
    void SetActivateSelectObj(bool isOn) { SetSelect(isOn); }
    void Show(); // draws the current pet again
    void Reset();
    void Hide();
    void SetBackGroundSprite(bool on);
    void SetGradeSprite(bool on);
    void OnClickItem();

    void NameFields(Fields& f) override;

private:
    const PetGameData* petBookData = nullptr;
    bool isSelected = false;
};
