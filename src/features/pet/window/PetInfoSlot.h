#pragma once
#include "engine/SceneObject.h"

#include <functional>
#include <memory>

class CustomTextMesh;
class Kit2dSprite;
class UserPetData;

/// A position of a character's pets: the pet that it wears there, as a living model.
class PetInfoSlot : public Component {
public:
    using Pet = std::shared_ptr<UserPetData>;

    std::function<void(const Pet&)> OnTouchSlot; // null: the place is empty

    void Show(const Pet& pet, int index); // each position turns it a little further
    void PointAt(bool isWanted);          // an arrow says that a pet may go there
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
    float markHeights[2] = {0, 0}; // as the template has them
};
