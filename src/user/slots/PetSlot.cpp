/*
 * Draws a kind of pet into whichever parts the template has. Init stores the pet and the touch
 * action and calls Show, which redraws everything from petBookData and isSelected, or hides the
 * parts when there is no pet. The helpers at the top skip missing parts, so the methods can name a
 * part without checking it.
 */
#include "user/slots/PetSlot.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(PetSlot);

static void SetActive(const Ref<SceneObject>& part, bool on) {
    if (part) part->SetActive(on);
}
// For components this switches the object they sit on. A SceneObject reference prefers the plain
// overload above.
template <class Part>
static void SetActive(const Ref<Part>& part, bool on) {
    if (part) part->Object().SetActive(on);
}
static void ShowSprite(const Ref<Kit2dSprite>& part, const std::string& name) {
    if (!part) return;
    SetActive(part, true);
    part->SetSprite(name);
}
static void ShowLine(const Ref<CustomTextMesh>& part, const std::string& text) {
    if (!part) return;
    // An empty text hides the line, so callers pass "" for nothing to show.
    SetActive(part, !text.empty());
    part->SetText(text);
}

void PetSlot::NameFields(Fields& f) {
    f.Optional("Icon", Icon);
    f.Optional("Grade", Grade);
    f.Optional("Enchant", Enchant);
    f.Optional("Lv", Lv);
    f.Optional("Name", Name);
    f.Optional("Select", Select);
    f.Optional("BlackMask", BlackMask);
    f.Optional("SlotBackground", SlotBackground);
    f.Optional("spriteEmptySlot", spriteEmptySlot);
    f.Optional("spriteContainer", spriteContainer);
    f.Action("OnClickItem", &PetSlot::OnClickItem);
}

void PetSlot::Init(const PetGameData* data, OnTouch onTouch) {
    petBookData = data;
    isSelected = false;
    TouchAction = std::move(onTouch);
    Show();
}

// Keeps the pet and draws nothing; a selection mark already on screen stays until the next Show.
void PetSlot::Reset() {
    isSelected = false;
    TouchAction = nullptr;
}

void PetSlot::SetSelect(bool on) {
    isSelected = on;
    Show();
}

void PetSlot::Show() {
    if (!petBookData) return Hide();
    const PetGameData& pet = *petBookData;
    // Frame names count from 0 and badge names from the grade itself: grade 3 gives
    // "Window_11_2_Grade" here and "icon_g_3" below.
    ShowSprite(SlotBackground, "Window_11_" + std::to_string(pet.m_nGrade - 1) + "_Grade");
    if (const auto icons = OrvaneUIManager::Instance()->PetCollectionData();
        Icon && icons && pet.m_MobData && icons->IsValidSpriteId(pet.m_MobData->IconIndex)) {
        Icon->SetSprite(icons, pet.m_MobData->IconIndex);
        SetActive(Icon, true);
    }
    ShowLine(Lv, "");
    const int skillLevel = PetDataManager::GetEnchantCount(pet.m_nSkill_Id);
    ShowLine(Enchant, skillLevel < 1 ? "" : "+" + std::to_string(skillLevel));
    ShowSprite(Grade, "icon_g_" + std::to_string(pet.m_nGrade));
    SetActive(Select, isSelected);
    SetActive(BlackMask, isSelected);
    ShowLine(Name, pet.m_strName);
}

void PetSlot::Hide() {
    SetActive(Icon, false);
    SetActive(Grade, false);
    SetActive(SlotBackground, false);
    SetActive(Enchant, false);
    SetActive(Name, false);
    SetActive(Select, false);
    SetActive(BlackMask, false);
}

void PetSlot::SetBackGroundSprite(bool on) {
    // Changes the alpha and not the active state, which belongs to Show and Hide.
    if (SlotBackground) SlotBackground->SetAlpha(on ? 1 : 0);
    SetActive(spriteEmptySlot, on);
    SetActive(spriteContainer, on);
}

// Show turns the badge on again, so switch it off after Init, SetSelect or Show.
void PetSlot::SetGradeSprite(bool on) { SetActive(Grade, on && petBookData); }

void PetSlot::OnClickItem() {
    if (petBookData && TouchAction) TouchAction(petBookData);
}
