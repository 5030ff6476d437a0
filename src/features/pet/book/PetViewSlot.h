#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

class CustomTextMesh;
class Kit2dSprite;
class UserPetData;

/// Shows an owned pet as an animated model, with its level, name, skill level, grade and element.
class PetViewSlot : public Component {
public:
    using Pet = std::shared_ptr<UserPetData>;

    Ref<CustomTextMesh> Level, Name, EnchantCount;
    Ref<Kit2dSprite> Grade, SkillBack, SkillIcon, Attr;
    Ref<SceneObject> Enchant, NameCenter, baseEffect, ViewSlot;   // ViewSlot: parent of the model
    Ref<SceneObject> Details;                                     // parent of everything except the model
    Signal<const std::string&, const Pet&> TouchPetViewSlotEvent; // also passes the slot's name

    void Show(Pet data); // null shows an empty slot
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
