#include "features/housing/editing/HousingFurniturePlacingUI.h"

#include "engine/Clock.h"
#include "features/housing/editing/EditingModeGridShower.h"
#include "features/housing/placement/GameFurnitureShower.h"
#include "game/Window.h"
#include "game/duel/PvPManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HouseGradeData.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "user/account/Balance.h"
#include "user/house/FurnitureInvenData.h"
#include "user/house/HousingTexts.h"
#include "user/slots/BasicFurniture.h"

#include <numbers>

COMPONENT(HousingFurniturePlacingUI);

using UsingType = FurnitureInvenData::UsingType;
using ToggleType = HousingScreenControlUI::ToggleType;

static constexpr int FullText = 240059, NoPutTexts[] = {240066, 240057, 240058},
                     NoChooseTexts[] = {240056, 240057, 240058}; // indexed by floor
static constexpr int CarriesText = 262526, UpgradingText = 240071, NoTakingText = 240068, TakeDownFirstText = 240070,
                     LeaveText = 264101;
static constexpr int PlacedText = 262419, PlacingText = 262420, AtLastLevelText = 263339;
static constexpr int MostRoomText = 260826;
static constexpr eFurnitureLayer PlacingTabs[] = {eFurnitureLayer::Rug, eFurnitureLayer::Wall, eFurnitureLayer::Curtain,
                                                  eFurnitureLayer::Floor, eFurnitureLayer::Ceiling}; // from tab 1 on
enum Line : int { LayerLine, DecoPointLine, StatusLine };

void HousingFurniturePlacingUI::NameFields(Fields& f) {
    HousingPlacingWindow::NameFields(f);
    f("invenCount", invenCount);
    f("remainTimeIcon", remainTimeIcon);
    f.Action("Move", &HousingFurniturePlacingUI::MoveFurniture);
    f.Action("Place", &HousingFurniturePlacingUI::PlaceFurniture);
    f.Action("TakeBack", &HousingFurniturePlacingUI::GetFurnitureToInven);
    f.Action("ExpandInventory", &HousingFurniturePlacingUI::OpenInvenExpansionUI);
}

std::vector<std::string> HousingFurniturePlacingUI::TabNames() const {
    std::vector<std::string> names;
    for (const int text : {261032, 262185, 262186, 262183, 262184, 262182}) names.push_back(cText::GetText(text));
    return names;
}

void HousingFurniturePlacingUI::StartToShow() {
    for (const auto& pet : house->GetPlacedPetNodeList()) pet->shower->SetTouchable(false);
    RefreshFurnitureCount();
    StartLookingMode();
    // A duel closes all windows, so save the layout first.
    PvPManager::Instance()->OnMyDuelReadyToStart.Add(this, [this] { TryCloseUI(); });
}

void HousingFurniturePlacingUI::StartLookingMode() {
    if (placingNode) placingNode->shower->SetHighlightColor({1, 1, 1, 1});
    HousingPlacingWindow::StartLookingMode();
    screenControlUI->SetActiveUI(ToggleType::CloseButton, true, false);
    screenControlUI->ShowFloorInfo();
    ShowLayersOf(PlacedNodes());
    ListenToTaps(PlacedNodes(), true);
}

// Closing saves the layout.

void HousingFurniturePlacingUI::TryCloseUI() {
    if (nowApplying) return;
    if (!placingNode && !OwnHouse().IsInvenDataListReceived()) return Close();
    PutBack();
    EndPlacing();
    nowApplying = true;
    house->ApplyFurniturePlacing(Bound(this, [this](int, int) { Close(); }));
}

bool HousingFurniturePlacingUI::OnClickBackBtn() {
    if (!placingNode) return HousingEditingWindow::OnClickBackBtn();
    OrvaneUIManager::YesNoPopup(cText::GetText(LeaveText), Bound(this, [this] { CancelMoving(); }));
    return false;
}

// List.

void HousingFurniturePlacingUI::RefreshInventory() {
    FurnitureInven pieces = *OwnHouse().furnitureInvenDataList;
    std::erase_if(pieces, [this](const auto& piece) {
        const auto node = house->GetNodeOfFurniture(piece->seq);
        const bool isElsewhere =
            drawer->Floor() != -1 && !(node && piece->IsPlaced() && node->Floor() == drawer->Floor());
        return isElsewhere ||
               (drawer->Tab() > 0 && eFurnitureLayer{piece->furniData->furni_layer} != PlacingTabs[drawer->Tab() - 1]);
    });
    if (drawer->IsSorted())
        std::ranges::stable_sort(pieces, std::greater(), [](const auto& piece) {
            return std::tuple(piece->furniData->furni_grade, piece->furniData->furni_level,
                              piece->furniData->furni_point);
        });
    std::vector<CommonSlot::Showable> slots;
    for (const auto& piece : pieces) slots.push_back(std::make_shared<BasicFurniture>(piece, true, true));
    drawer->SetSlotList(slots);
}

bool HousingFurniturePlacingUI::IsFloorFull(int floor) const {
    return std::ranges::count_if(PlacedNodes(), [=](const auto& node) { return node->Floor() == floor; }) ==
           house->houseGradeData->GetLimitFurnitureCount(floor);
}

bool HousingFurniturePlacingUI::HasInvalidFurniture() const {
    return std::ranges::any_of(PlacedNodes(), [](const auto& node) { return !node->physicsComp->IsValid; });
}

void HousingFurniturePlacingUI::OnSlotClicked(const CommonSlot::Showable& slot) {
    const auto piece = std::static_pointer_cast<BasicFurniture>(slot)->invenData;
    if (piece->usingType != UsingType::None) return GoTo(house->GetNodeOfFurniture(piece->seq));
    const int floor = screenControlUI->CurFloor();
    if (IsFloorFull(floor)) return Say(NoChooseTexts[floor], FullText);
    if (HasInvalidFurniture()) return;
    StartPlacing(FObjectSystem::Instance()->CreateFurniture(piece->seq, *piece->furniData, piece->appearanceID,
                                                            {screenControlUI->CenterX(), 16}, floor,
                                                            HousingLayerType::None, true),
                 false);
    screenControlUI->SetActiveUI(ToggleType::CloseButton, false, false);
    screenControlUI->onLayerVisibilityToggled = Bound(this, [this] { UpdatePlacing(); });
}

// Popup.

void HousingFurniturePlacingUI::FillPopup(FObject& node) {
    const auto piece = house->FindFurniture(node.seq);
    if (!piece) return;
    const FurniData& kind = *piece->furniData;
    popup->SetContent(std::make_shared<BasicFurniture>(kind, false, true), kind.furni_name());
    popup->SetLine(LayerLine, FurnitureLayerName(kind));
    popup->SetLine(DecoPointLine, std::to_string(kind.furni_point));
    const auto timer = house->GetFurnitureUpgradeTimer(node.seq);
    const bool isUpgrading = piece->IsUpgrading() && timer;
    remainTimeIcon->SetActive(isUpgrading);
    if (isUpgrading)
        return popup->Follow(timer->onTimeChanged, timer->RemainTime(), [this](int left) { ShowTime(left); });
    popup->SetLine(StatusLine, cText::GetText(kind.next_furni_id == 0 ? AtLastLevelText
                                              : piece->IsPlaced()     ? PlacedText
                                                                      : PlacingText));
}

void HousingFurniturePlacingUI::ShowTime(int left) {
    popup->SetLine(StatusLine, "       " + HousingTexts::MinutesLeft(left));
}

void HousingFurniturePlacingUI::MoveFurniture() {
    const auto node = popup->Node();
    if (!node || HasInvalidFurniture()) return;
    if (!node->physicsComp->IsUnplaceable()) return Say(CarriesText);
    if (const auto timer = house->GetFurnitureUpgradeTimer(node->seq); timer && timer->IsUpgrading)
        return Say(UpgradingText);
    StartPlacing(node, true);
    screenControlUI->SetActiveUI(ToggleType::CloseButton, false, false);
    screenControlUI->onLayerVisibilityToggled = Bound(this, [this] { UpdatePlacing(); });
}

void HousingFurniturePlacingUI::GetFurnitureToInven() {
    const auto node = popup->Node();
    if (!node) return;
    if (placingNode) {
        Discard();
        return StartLookingMode();
    }
    if (const auto timer = house->GetFurnitureUpgradeTimer(node->seq); timer && timer->IsUpgrading)
        return Say(NoTakingText, UpgradingText);
    if (!node->physicsComp->IsUnplaceable()) return Say(NoTakingText, TakeDownFirstText);
    popup->Hide();
    node->physicsComp->PutOutNode();
    node->shower->onTouchDown = node->shower->onTouchRelease = nullptr;
    node->DestroyObj();
    screenControlUI->UpdateFloorInfo();
    ShowLayersOf(PlacedNodes());
    RefreshInventory();
}

// Placing.

HousingLayerType HousingFurniturePlacingUI::ChooseLayer() const {
    return EditingModeGridShower::ChooseLayer(*placingNode->physicsComp,
                                              [this](auto layer) { return screenControlUI->IsLayerShown(layer); });
}

void HousingFurniturePlacingUI::Repaint() {
    const auto piece = house->FindFurniture(placingNode->seq);
    const bool fits = ChooseLayer() != HousingLayerType::None;
    screenControlUI->ShowHousingPointInfo(house->HousingDecoPoint, fits && piece ? piece->furniData->furni_point : 0);
    EditingModeGridShower::UpdateGrid(*house, *placingNode,
                                      [this](auto layer) { return screenControlUI->IsLayerShown(layer); });
}

void HousingFurniturePlacingUI::PlaceFurniture() {
    if (!placingNode) return;
    const int floor = placingNode->Floor();
    if (IsFloorFull(floor)) return Say(NoPutTexts[floor], FullText);
    const HousingLayerType layer = ChooseLayer();
    if (layer == HousingLayerType::None) return;
    placingNode->MoveTo(floor, layer);
    placingNode->physicsComp->PutInNode();
    As<GameFurnitureShower>(placingNode->shower)->ShowPlacingEffect();
    StartLookingMode();
}

void HousingFurniturePlacingUI::OnFrame() {
    HousingPlacingWindow::OnFrame();
    if (!house || !OwnHouse().IsInvenDataListReceived()) return;
    time += Clock::DeltaTime();
    const float pulse = std::cos(time * std::numbers::pi_v<float> * 4 / 3) * 0.25f + 0.75f;
    if (placingNode) return placingNode->shower->SetHighlightColor({1, pulse, pulse, 1});
    for (const auto& node : PlacedNodes())
        if (!node->physicsComp->IsValid) node->shower->SetHighlightColor({pulse, pulse, pulse, 1});
}

// Buying more space.

void HousingFurniturePlacingUI::RefreshFurnitureCount() {
    invenCount->SetText(Format("{0}/{1}", OwnHouse().furnitureInvenDataList->size(), OwnHouse().InvenCount()));
}

void HousingFurniturePlacingUI::OpenInvenExpansionUI() {
    if (OwnHouse().InvenCount() >= BasisType::FURNI_INVEN_MAX_SLOT->GetInt()) return Say(MostRoomText);
    if (!expansion.IsOpen()) return;
    const int price = BasisType::FURNI_INVEN_EXPAND_DIA->GetInt();
    const auto agreed = [this, price] {
        const auto account = AccountDataManager::Instance();
        if (account->Dia() < price) return OrvaneUIManager::YesPopup(PurchaseTexts::DiamondsLack);
        const auto expanded = [price](const Record&) {
            DeductPrice(PayType::DIA, price);
            OwnHouse().furniture_inven_count += BasisType::FURNI_EXPAND_INCREAD_SLOT->GetInt();
        };
        expansion.Ask(Protocol::REQUEST_FURNI_INVEN_EXPAND, Keys({{"1", price}}), expanded,
                      [this](const RequestGuard::Answer& answer) {
                          if (answer) RefreshFurnitureCount();
                      });
    };
    AskWithPrice(PurchaseTexts::BuyRoom, price, PayType::DIA, Bound(this, agreed));
}
