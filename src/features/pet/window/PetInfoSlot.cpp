/*
 * Fills a pet slot with the pet's model and details, and passes touches on together with the pet
 * on show. Show is the main entry: it stores the pet, removes the old model and lets LoadModel put
 * the new one into the holder. PointAt and SetMark switch the extra signs and don't depend on the
 * pet.
 */
#include "features/pet/window/PetInfoSlot.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/pets/PetManager.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/pets/UserPetData.h"

COMPONENT(PetInfoSlot);

void PetInfoSlot::NameFields(Fields& f) {
    f("displayGO", displayGO);
    f("modelHolder", modelHolder);
    f("pointingArrow", pointingArrow);
    f("Level", Level);
    f("Name", Name);
    f("Grade", Grade);
    f("Attr", Attr);
    f("setMarkGO", setMarkGO);
    f("comboMarkGO", comboMarkGO);
    f.Action("TouchSlot", &PetInfoSlot::TouchSlot);
}

void PetInfoSlot::Show(const Pet& pet, int index) {
    currPet = pet;
    displayGO->SetActive(pet != nullptr);
    // Comes before the null test, so that an emptied slot loses its model too and a new model
    // never joins an old one.
    DestroyNow(_petGO);
    if (!pet) return;
    LoadModel(index);
    const int skillLevel = pet->m_nFinalSkillLevel();
    std::string suffix = skillLevel > 0 ? " +" + std::to_string(skillLevel) : "";
    if (pet->isSkillEnhanced()) suffix = GameObjectUtils::ColorForm(suffix, Color{0, 1, 0, 1});
    Level->SetText("LV." + std::to_string(pet->m_nLevel()));
    Name->SetText(pet->GetName() + suffix);
    const PetGameData* kind = pet->m_PetData();
    // Without a table entry the grade is hidden and the method ends below, with level and name
    // already set.
    Grade->Object().SetActive(kind && kind->Tier != Tier::NONE);
    if (!kind) return;
    if (kind->Tier != Tier::NONE) Grade->SetSprite(kind->Tier->SpriteName);
    if (const auto sprite = Constants::GetSpriteNameByAttribute(kind->m_eAttributeType()); !sprite.empty())
        Attr->SetSprite(sprite);
}

void PetInfoSlot::LoadModel(int index) {
    // Each index adds 30 to the angle: 150, 180 and 210 for the first three slots. LoadModel reads
    // currPet, which must not be null.
    _petGO = PetManager::ShowInSlot(currPet->m_nId, modelHolder, static_cast<float>(index * 30 + 150));
    if (_petGO) _petGO->SetLocalPosition({0, 0, -15});
}

void PetInfoSlot::PointAt(bool isWanted) { pointingArrow->SetActive(isWanted); }

/// If only one of the two marks is shown, it uses the upper place.
void PetInfoSlot::SetMark(bool isSet, bool isCombo) {
    setMarkGO->SetActive(isSet);
    comboMarkGO->SetActive(isCombo);
    const auto put = [](SceneObject& mark, float y) {
        mark.SetLocalPosition({mark.LocalPosition().x, y, mark.LocalPosition().z});
    };
    // Equal heights mean that they haven't been read yet. They must be read before the combo mark
    // is first moved, or its original place would be lost.
    if (markHeights[0] == markHeights[1]) {
        markHeights[0] = setMarkGO->LocalPosition().y;
        markHeights[1] = comboMarkGO->LocalPosition().y;
    }
    // Just the combo mark moves: to its own height beside the set mark, or to the set mark's
    // height when alone.
    if (isCombo) put(*comboMarkGO, markHeights[isSet ? 1 : 0]);
}

void PetInfoSlot::TouchSlot() {
    if (OnTouchSlot) OnTouchSlot(currPet);
}
