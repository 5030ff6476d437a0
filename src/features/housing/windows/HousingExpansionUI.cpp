#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/scene/HouseResizing.h"
#include "game/Window.h"
#include "ground/data/tables/housing/HouseGradeData.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/house/HousingTexts.h"

/// Lets the owner make a floor wider or narrower, or add a floor.
class HousingExpansionUI : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest&) override;

private:
    using Change = HouseResizing::Change;
    enum Tab : int { WidthChanging, CountExpansion };
    static constexpr Change Options[] = {Change::Widen, Change::Narrow}; // in the order of the buttons

    void OnTabChanged(int index);
    void ShowWidthChangeUI();
    void ShowFloorCountExpansionUI();
    void OnFloorRadioButtonClick(int index);
    void OnOptionRadioButtonClick(int index);
    void Offer(std::optional<Change> wanted, int gold);
    void OnOkButtonClick();

    Ref<Kit2dUIToggleButtonGroup> tab;
    Ref<SceneObject> widthRoot, countRoot, floorCheck, optionCheck;
    std::vector<Ref<CommonButton>> floorButtons, optionButtons;
    Ref<CustomTextMesh> goodsDesc;
    Ref<PriceButton> okButton;

    Ref<GameScene_House> house;
    int floor = 0, price = 0;
    std::optional<Change> change; // the change to make when the player taps OK
    RequestGuard guard;
};

COMPONENT(HousingExpansionUI);

// FloorTexts: for a second and a third floor
static constexpr int MostFloorsText = 262179, GradeTooLowText = 240093, FloorTexts[] = {240006, 240048};
static constexpr int MostFloors = 3;

void HousingExpansionUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("tab", tab);
    f("widthRoot", widthRoot);
    f("countRoot", countRoot);
    f("floorCheck", floorCheck);
    f("optionCheck", optionCheck);
    f("floorButtons", floorButtons);
    f("optionButtons", optionButtons);
    f("goodsDesc", goodsDesc);
    f("okButton", okButton);
}

void HousingExpansionUI::OnWake() {
    tab->OnChange.Add(this, [this](auto&& group) { OnTabChanged(group->SelectedIndex()); });
    for (int i = 0; i < std::ssize(floorButtons); i++)
        floorButtons[i]->Init(this, [this, i] { OnFloorRadioButtonClick(i); });
    for (int i = 0; i < std::ssize(optionButtons); i++)
        optionButtons[i]->Init(this, [this, i] { OnOptionRadioButtonClick(i); });
    okButton->Init(this, &HousingExpansionUI::OnOkButtonClick);
    Follow(this, [] { return OwnData().Gold(); }, [this] { Offer(change, price); });
}

void HousingExpansionUI::SetScreen(const OpenRequest&) {
    house = GameScene_House::Shown();
    ShowWidthChangeUI();
}

void HousingExpansionUI::OnTabChanged(int index) {
    if (!house) return; // called while the tabs are being initialised
    index == CountExpansion ? ShowFloorCountExpansionUI() : ShowWidthChangeUI();
}

void HousingExpansionUI::Offer(std::optional<Change> wanted, int gold) {
    change = wanted;
    price = gold;
    okButton->SetPrice(PayType::ELLY, price);
    okButton->SetBlockDisplay(!change || OwnData().Gold() < price);
}

// Width of a floor.

void HousingExpansionUI::ShowWidthChangeUI() {
    change = {};
    widthRoot->SetActive(true);
    countRoot->SetActive(false);
    for (int i = 0; i < std::ssize(floorButtons); i++) floorButtons[i]->SetActive(i < house->FloorCount());
    OnFloorRadioButtonClick(0);
}

/// Makes the mark a child of the button, since the layout may still move the button.
static void Mark(const Ref<SceneObject>& check, const CommonButton& button) {
    check->SetActive(true);
    check->SetParent(&button.Object(), false);
    check->SetLocalPosition({0, 0, -3});
}

void HousingExpansionUI::OnFloorRadioButtonClick(int index) {
    if (!guard.IsOpen()) return;
    floor = index;
    Mark(floorCheck, *floorButtons[floor]);
    change = {};
    optionCheck->SetActive(false);
    for (int i = 0; i < std::ssize(Options); i++) {
        const bool possible = !HouseResizing::Refusal(Options[i], floor);
        optionButtons[i]->SetBlockDisplay(!possible);
        if (possible && !change) OnOptionRadioButtonClick(i);
    }
    Offer(change, HouseResizing::Price(Change::Widen));
}

void HousingExpansionUI::OnOptionRadioButtonClick(int index) {
    if (!guard.IsOpen()) return;
    if (const int reason = HouseResizing::Refusal(Options[index], floor)) return OrvaneUIManager::YesPopup(reason);
    change = Options[index];
    Mark(optionCheck, *optionButtons[index]);
}

// Adding a floor.

void HousingExpansionUI::ShowFloorCountExpansionUI() {
    const int floors = house->FloorCount();
    if (floors >= MostFloors || floors >= house->houseGradeData->GetLimitFloorCount()) {
        OrvaneUIManager::YesPopup(floors >= MostFloors ? MostFloorsText : GradeTooLowText);
        return tab->SetSelectedIndex(WidthChanging);
    }
    widthRoot->SetActive(false);
    countRoot->SetActive(true);
    goodsDesc->SetText(cText::GetText(FloorTexts[floors - 1]));
    Offer(Change::AddFloor, HouseResizing::Price(Change::AddFloor));
}

void HousingExpansionUI::OnOkButtonClick() {
    if (OwnData().Gold() < price) return OrvaneUIManager::YesPopup(HousingTexts::TooLittleGold);
    if (change)
        HouseCommands::OnReuqestHouseExtend(guard, *change, floor, [this](const RequestGuard::Answer& answer) {
            if (answer) Close();
        });
}
