/*
 * Compares the current house grade with the next one and adds a line for each benefit that
 * differs. SetScreen works out the differences, and AddLine turns each into a copy of the template
 * with an icon and a text. Without a shown house or a next grade the window closes at once.
 */
#include "features/housing/scene/GameScene_House.h"
#include "game/Window.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/FilledText.h"

/// Shows the benefits of the house's next grade. Opens before the grade changes.
class HousingHouseUpgradeResultUI : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;
    void SetScreen(const OpenRequest&) override;

private:
    void AddLine(const char* icon, const std::string& text);
    Ref<SceneObject> lines, lineTemplate;
};

COMPONENT(HousingHouseUpgradeResultUI);

static constexpr int WidthText = 263029, FurnitureText = 263030, PetsText = 263031, ExpText = 263032;

void HousingHouseUpgradeResultUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("lines", lines);
    f("lineTemplate", lineTemplate);
}

void HousingHouseUpgradeResultUI::AddLine(const char* icon, const std::string& text) {
    const auto line = Instantiate(lineTemplate, lines);
    // The copy is switched on explicitly, so the template itself can stay inactive in the window.
    line->SetActive(true);
    line->Find("Icon")->Get<Kit2dSprite>()->SetSprite(OrvaneUIManager::Instance()->HousingCollectionData(), icon);
    line->Find("Text")->Get<CustomTextMesh>()->SetText(text);
}

void HousingHouseUpgradeResultUI::SetScreen(const OpenRequest&) {
    const auto house = GameScene_House::Shown();
    const HouseGradeData* before = house ? house->houseGradeData : nullptr;
    const HouseGradeData* after =
        before ? HousingDataManager::Instance()->GetHouseGradeDataByGrade(before->house_grade + 1) : nullptr;
    if (!after) return Close();
    // Texts get the difference, not the new limit: going from 10 to 12 reports 2.
    if (const int wider = after->house_width_limit - before->house_width_limit; wider != 0)
        AddLine("housing_icon_82", FilledText(WidthText, {{ReplacingValueType::COUNT, wider}}));
    std::string floors;
    int more = 0;
    for (int floor = 0; floor < 3; floor++) {
        const int change = after->GetLimitFurnitureCount(floor) - before->GetLimitFurnitureCount(floor);
        more += change;
        // Floors count from 0 in the data and from 1 on screen. If the first and third floors
        // change, the string grows from "1 " to "1 / 3 ".
        if (change != 0) floors += (floors.empty() ? "" : "/ ") + std::to_string(floor + 1) + " ";
    }
    if (more != 0) AddLine("housing_icon_81", FilledText(FurnitureText, {{ReplacingValueType::FLOOR, floors}}));
    if (const int pets = after->house_pet_limit - before->house_pet_limit; pets != 0)
        AddLine("housing_icon_83", FilledText(PetsText, {{ReplacingValueType::COUNT, pets}}));
    // This line has no number in it, so any difference in the rate is enough to show it.
    if (after->pet_exp_per != before->pet_exp_per) AddLine("housing_icon_84", cText::GetText(ExpText));
}
