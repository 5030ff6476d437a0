#include "features/housing/windows/HouseDescUI.h"

#include "features/housing/HousingIcons.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/windows/HousingSlots.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/helpers/CustomArea.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/slots/SkinProfileSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(HouseDescUI);

void HouseDescUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("sideTab", sideTab);
    f("contents", contents);
    f("ownerName", ownerName);
    f("decoPoint", decoPoint);
    f("decoEffectDesc", decoEffectDesc);
    f("houseLevel", houseLevel);
    f("placedFurnitureCount", placedFurnitureCount);
    f("placedPetCount", placedPetCount);
    f("floorPetExp", floorPetExp);
    f("houseSkinName", houseSkinName);
    f("houseSkinDesc", houseSkinDesc);
    f("backgroundSkinName", backgroundSkinName);
    f("backgroundSkinDesc", backgroundSkinDesc);
    f("likePointIcon", likePointIcon);
    f("decoIcon", decoIcon);
    f("houseSkinSlotPos", houseSkinSlotPos);
    f("backgroundSlotPos", backgroundSlotPos);
    f("decoGuage", decoGuage);
    f("decoDescGauge", decoDescGauge);
    f("decoDescPoint", decoDescPoint);
    f("decoDescRoot", decoDescRoot);
    f("beforeOptions", beforeOptions);
    f("afterOptions", afterOptions);
    f("floorButtons", floorButtons);
    f("furnitureScrollArea", furnitureScrollArea);
    f("petScrollArea", petScrollArea);
    f("furnitureEmptyNotice", furnitureEmptyNotice);
    f("petEmptyNotice", petEmptyNotice);
    f("furnitureDescRoot", furnitureDescRoot);
    f("furnitureSlotPos", furnitureSlotPos);
    f("furnitureName", furnitureName);
    f("furnitureType", furnitureType);
    f("furnitureDecoPoint", furnitureDecoPoint);
    f("skinTab", skinTab);
    f("skinScroll", skinScroll);
    f("skinSlotPos", skinSlotPos);
    f("selectedSkinName", selectedSkinName);
    f("selectedSkinState", selectedSkinState);
    f("selectedSkinDesc", selectedSkinDesc);
    f("applyButton", applyButton);
    f("tabMenuHighlight", tabMenuHighlight);
    f("contentsInfoHighlight", contentsInfoHighlight);
    f("contentsSkinHighlight", contentsSkinHighlight);
    f("furnitureListHighlight", furnitureListHighlight);
    f("petListHighlight", petListHighlight);
    f("skinTabMenuHighlight", skinTabMenuHighlight);
    f("skinListHighlight", skinListHighlight);
    f("applyHighlight", applyHighlight);
    f.Action("OpenDecoDesc", &HouseDescUI::OpenDecoDescShower);
    f.Action("CloseDecoDesc", &HouseDescUI::CloseDecoDescShower);
    f.Action("HideFurniture", &HouseDescUI::HideFurniture);
}

void HouseDescUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::HousingDetail, false);
}

void HouseDescUI::SetScreen(const OpenRequest&) {
    house = GameScene_House::Shown();
    houseSkinSlot = SlotAt(houseSkinSlotPos);
    backgroundSkinSlot = SlotAt(backgroundSlotPos);
    furnitureSlot = SlotAt(furnitureSlotPos);
    profileSlot = SlotAt(skinSlotPos);
    sideTab->OnChange.Add(this, [this](auto&& group) { ShowTab(group->SelectedIndex()); });
    sideTab->ToggleBtns().at(2)->Object().SetActive(house->isMyHouse());
    for (int i = 0; i < std::ssize(floorButtons); i++) {
        floorButtons[i]->SetActive(i < house->FloorCount());
        floorButtons[i]->Init(this, [this, i] { SelectFloor(i); });
    }
    skinTab->OnChange.Add(this, [this](auto&&) { OnSkinContentsTabClicked(); });
    applyButton->Init(this, &HouseDescUI::OnApplyButtonClicked);
    CloseDecoDescShower();
    ShowTab(0);
}

void HouseDescUI::OnDestroy() {
    for (Slots* slots : {&showingFurnitureSlotList, &showingPetSlotList, &showingSkinSlotList}) ReleaseSlots(*slots);
    OrvaneUIWindow::OnDestroy();
}

bool HouseDescUI::OnClickBackBtn() {
    if (decoDescRoot->ActiveSelf()) CloseDecoDescShower();
    else Close();
    return false;
}

void HouseDescUI::ShowTab(int index) {
    for (int i = 0; i < std::ssize(contents); i++) contents[i]->SetActive(i == index);
    index == 0 ? ShowContentsInfo() : index == 1 ? ShowContentsFloor() : ShowContentsSkin();
}

// Deco points.

static std::string Points(int points) {
    return FilledText(ValueTexts::Points, {{ReplacingValueType::POINT, Format("{0:n0}", points)}});
}

/// Shows the progress from one option to the next.
static void ShowPoints(CustomUIProgressBar& bar, int from, int now, int to) {
    bar.SetValue(ShareOf(now - from, to - from));
    bar.tMesh->SetText(to != 0 ? Format("{0}/{1}", now, to) : "0/0");
}

/// One line for each option of the house; for missing options, the line is the placeholder.
static std::string OptionLines(const HouseOptionData* option, const char* placeholder) {
    const auto ids = option ? option->GetOptionIDs() : std::vector<int>();
    std::string lines;
    for (size_t i = 0; i < 3; i++)
        lines += (i > 0 ? "\n" : "") +
                 (i < ids.size() ? OptionDataManager::Instance()->GetOptionData(ids[i])->GetOptionString(false)
                                 : placeholder);
    return lines;
}

static void ShowLook(CommonSlot& slot, CustomTextMesh& name, CustomTextMesh& desc, const auto* look) {
    if (!look) return;
    slot.Init(std::make_shared<SkinProfileSlot>(std::make_shared<SkinListSlot>(*look)));
    name.SetText(cText::GetText(look->name_id));
    desc.SetText(cText::GetText(look->desc_id));
}

void HouseDescUI::ShowContentsInfo() {
    const HouseGradeData& grade = *house->houseGradeData;
    const int points = house->HousingDecoPoint;
    const HouseOptionData* next = nullptr;
    const HouseOptionData* now = HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(points, &next);
    ownerName->SetText(CustomTextMesh::StripSymbols(house->OwnerFullName()));
    HousingIcons::ShowLikes(*likePointIcon, house->houseData().likePoint);
    decoPoint->SetText(Points(points));
    if (next) ShowPoints(*decoGuage, now->furni_point, points, next->furni_point);
    else ShowPoints(*decoGuage, 0, points, now ? now->furni_point : 0);
    decoEffectDesc->SetText(OptionLines(now, "-"));
    houseLevel->SetText(Format("LV.{0}", house->houseData().houseGrade));
    const int room = grade.house_1st_furni_limit + grade.house_2st_furni_limit + grade.house_3st_furni_limit;
    placedFurnitureCount->SetText(Format("{0}/{1}", house->GetPlacedFurniNodeList().size(), room));
    placedPetCount->SetText(Format("{0}/{1}", house->GetPlacedPetNodeList().size(), grade.house_pet_limit));
    floorPetExp->SetText(grade.GetEXPText());
    ShowLook(*houseSkinSlot, *houseSkinName, *houseSkinDesc, house->houseData().GetHouseThemeData());
    ShowLook(*backgroundSkinSlot, *backgroundSkinName, *backgroundSkinDesc,
             HousingDataManager::Instance()->GetHouseBGDataByID(house->houseData().bg));
}

void HouseDescUI::OpenDecoDescShower() {
    const HouseOptionData* next = nullptr;
    const HouseOptionData* now =
        HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(house->HousingDecoPoint, &next);
    if (!now) return;
    decoDescRoot->SetActive(true);
    HousingIcons::ShowOption(*decoIcon, now->house_opt_id);
    decoDescPoint->SetText(Points(house->HousingDecoPoint));
    ShowPoints(*decoDescGauge, now->furni_point, house->HousingDecoPoint, next ? next->furni_point : 0);
    beforeOptions->SetText(OptionLines(now, ""));
    afterOptions->SetText(OptionLines(next, ""));
}
