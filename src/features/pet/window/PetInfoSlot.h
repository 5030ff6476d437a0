#pragma once
#include "engine/SceneObject.h"

#include <functional>
#include <memory>

class CustomTextMesh;
class Kit2dSprite;
class UserPetData;

/// One of a hero's pet slots, with the equipped pet as an animated model.
class PetInfoSlot : public Component {
public:
    using Pet = std::shared_ptr<UserPetData>;

    std::function<void(const Pet&)> OnTouchSlot; // passes null if the slot is empty

    void Show(const Pet& pet, int index); // each slot turns its pet a little further
    void PointAt(bool isWanted);          // an arrow shows that a pet can be placed here
    void SetMark(bool isSet, bool isCombo);
    bool IsPointedAt() const { return pointingArrow->ActiveSelf(); }
    Ref<SceneObject> petModel() const { return _petGO; }
    Ref<SceneObject> setMarkGO, comboMarkGO;

    void NameFields(Fields& f) override;

private:
    void LoadModel(int index);
    void TouchSlot();

    Pet currPet;
    Ref<SceneObject> displayGO, modelHolder, pointingArrow, _petGO;
    Ref<CustomTextMesh> Level, Name;
    Ref<Kit2dSprite> Grade, Attr;
    float markHeights[2] = {0, 0}; // heights of the two marks in the template
};
