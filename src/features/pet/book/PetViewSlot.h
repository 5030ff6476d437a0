#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

class CustomTextMesh;
class Kit2dSprite;
class UserPetData;

/// An owned pet as a model that moves, with its level, name, skill level, grade and element.
class PetViewSlot : public Component {
public:
    using Pet = std::shared_ptr<UserPetData>;

    Ref<CustomTextMesh> Level, Name, EnchantCount;
    Ref<Kit2dSprite> Grade, SkillBack, SkillIcon, Attr;
    Ref<SceneObject> Enchant, NameCenter, baseEffect, ViewSlot;   // the last one holds the model
    Ref<SceneObject> Details;                                     // all that tells of the pet
    Signal<const std::string&, const Pet&> TouchPetViewSlotEvent; // with the slot's name

    void Show(Pet data); // null: an empty place
    void Show();
    void Hide();

    void NameFields(Fields& f) override;

private:
    void Refresh();
    void PlaceName();
    void OnTouch() { TouchPetViewSlotEvent(Object().name, currentData); }

    Pet currentData;
    Ref<SceneObject> petGO;
};
