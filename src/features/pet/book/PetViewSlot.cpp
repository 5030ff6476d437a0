/*
 * Shows one owned pet in a slot: its model under ViewSlot and its texts and icons under Details.
 * Show with a pet replaces the model and the data, while Show without arguments and Hide switch
 * the visibility of what is already there. Refresh reads the stored pet, so it runs only when
 * there is one.
 */
#include "features/pet/book/PetViewSlot.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/pets/PetManager.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/pets/UserPetData.h"

COMPONENT(PetViewSlot);

void PetViewSlot::NameFields(Fields& f) {
    f("Level", Level);
    f("Name", Name);
    f("EnchantCount", EnchantCount);
    f("Grade", Grade);
    f("SkillBack", SkillBack);
    f("SkillIcon", SkillIcon);
    f("Attr", Attr);
    f("Enchant", Enchant);
    f("NameCenter", NameCenter);
    f("baseEffect", baseEffect);
    f("ViewSlot", ViewSlot);
    f("Details", Details);
    f.Action("OnTouch", &PetViewSlot::OnTouch);
}

void PetViewSlot::Show(Pet data) {
    Object().SetActive(true);
    currentData = data;
    // Removes the previous pet's model even if the new data is null, so an empty slot keeps no old
    // model.
    DestroyNow(petGO);
    ViewSlot->SetActive(data != nullptr);
    Details->SetActive(data != nullptr);
    // Refresh dereferences the pet, so an empty slot has to stop here.
    if (!data) return;
    petGO = PetManager::ShowInSlot(data->m_nId, ViewSlot, 150);
    if (petGO) petGO->SetLocalPosition({0, 2.7f, -15});
    Refresh();
}

void PetViewSlot::Show() {
    ViewSlot->SetActive(currentData != nullptr);
    baseEffect->SetActive(true);
}

// Keeps the pet and its model, so Show() can bring them back without loading.
void PetViewSlot::Hide() {
    ViewSlot->SetActive(false);
    baseEffect->SetActive(false);
}

void PetViewSlot::Refresh() {
    const PetGameData* kind = currentData->m_PetData();
    Level->SetText(std::to_string(currentData->m_nLevel()));
    Name->SetText(currentData->GetName());
    // Has to follow the name's SetText, because the position depends on the width of the new text.
    PlaceName();
    Grade->SetSprite("icon_g_" + std::to_string(PetDataManager::Instance()->GetPetGrade(currentData->m_nId)));

    const AttributeType element = kind ? kind->m_eAttributeType() : AttributeType{};
    // A pet without table data has element 0, which is below WATER, so the element's sprites are
    // left as they are.
    if (element < AttributeType::WATER || element > AttributeType::DARK) return;
    // The pictures for water and fire are swapped against their element numbers; the others use
    // the number itself.
    const int picture = element == AttributeType::WATER  ? 2
                        : element == AttributeType::FIRE ? 1
                                                         : static_cast<int>(element);
    Attr->SetSprite(Constants::GetAttributeSpriteName(element));
    SkillBack->SetSprite("skillBack_" + std::to_string(picture));
    SkillIcon->SetSprite("skill_" + std::to_string(picture));
}

static void MoveTo(SceneObject& part, float x) { part.SetPosition({x, part.Position().y, part.Position().z}); }

/// Centres the name together with the skill level's mark, if there is one.
void PetViewSlot::PlaceName() {
    constexpr float mark = 1.34f + 0.25f, gap = 0.5f;
    const int skillLevel = PetDataManager::GetEnchantCount(currentData->m_nSkillId);
    const float width = Name->GetTextWidth();
    // With the centre at x = 10 and a text width of 4, a pet without a skill level gets its name
    // at 8. With one, 1.59 more is taken off: the name moves to 6.41 and the mark to 6.41 + 4 +
    // 0.5 = 10.91.
    const float left = NameCenter->Position().x - width / 2 - (skillLevel > 0 ? mark : 0);
    MoveTo(Name->Object(), left);
    Enchant->SetActive(skillLevel > 0);
    if (skillLevel < 1) return;
    EnchantCount->SetText(std::to_string(skillLevel));
    MoveTo(*Enchant, left + width + gap);
}
