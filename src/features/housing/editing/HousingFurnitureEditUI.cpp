#include "features/housing/editing/HousingFurnitureEditUI.h"

#include "features/housing/placement/IFurnitureShower.h"
#include "features/housing/scene/HouseWorkReplies.h"
#include "features/housing/windows/HousingUpgradeRequests.h"
#include "game/Window.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/house/FurnitureInvenData.h"
#include "user/house/HousingTexts.h"
#include "user/slots/BasicFurniture.h"

COMPONENT(HousingFurnitureEditUI);

static constexpr int LastLevelText = 240130, GainText = 262422;
enum FurnitureLine : int { Layer, DecoPoint, Description, TimeLeft };

void HousingFurnitureEditUI::NameFields(Fields& f) {
    HousingEditingWindow::NameFields(f);
    f.Action("Upgrade", &HousingFurnitureEditUI::StartFurnitureUpgrade);
    f.Action("FinishEarly", &HousingFurnitureEditUI::FinishEarlyFurnitureUpgrade);
    f.Action("Finish", &HousingFurnitureEditUI::FinishFurnitureUpgrade);
}

void HousingFurnitureEditUI::StartToShow() {
    for (const auto& pet : house->GetPlacedPetNodeList()) pet->shower->SetTouchable(false);
    screenControlUI->onScreenXChanged = Bound(this, [this](int, bool) { popup->Hide(); });
    screenControlUI->onScreenYChanged = Bound(this, [this](int) { popup->Hide(); });
    ShowLayersOf(house->GetPlacedFurniNodeList());
    ListenToTaps(house->GetPlacedFurniNodeList(), false);
}

void HousingFurnitureEditUI::ShowPopup(FObject& node) {
    const auto timer = house->GetFurnitureUpgradeTimer(node.seq);
    const FurniState state = !timer || !timer->IsUpgrading ? FurniState::NotUpgrading
                             : timer->RemainTime() > 0     ? FurniState::Upgrading
                                                           : FurniState::Upgraded;
    popup->Show(node, static_cast<int>(state), 0.7f);
}

void HousingFurnitureEditUI::FillPopup(FObject& node) {
    const auto piece = house->FindFurniture(node.seq);
    if (!piece) return;
    const FurniData& kind = *piece->furniData;
    const FurniData* next = HousingDataManager::Instance()->GetFurniDataByID(kind.next_furni_id);
    popup->SetContent(std::make_shared<BasicFurniture>(piece, piece->IsUpgrading(), true), kind.furni_name());
    popup->SetLine(Layer, FurnitureLayerName(kind));
    popup->SetLine(DecoPoint, DecoPointsText(kind));
    popup->SetLine(Description, next ? Format(cText::GetText(GainText), next->furni_point - kind.furni_point)
                                     : Format("({0})", cText::GetText(LastLevelText)));
    const auto timer = house->GetFurnitureUpgradeTimer(node.seq);
    if (FurniState{popup->State()} == FurniState::Upgrading)
        popup->Follow(timer->onTimeChanged, timer->RemainTime(), [this](int left) { SetTime(left); });
}

void HousingFurnitureEditUI::SetTime(int left) {
    if (left <= 0) return popup->SetState(static_cast<int>(FurniState::Upgraded));
    popup->SetLine(TimeLeft, Format("{0:00}:{1:00}:{2:00}", left / 3600, left / 60 % 60, left % 60));
}

void HousingFurnitureEditUI::StartFurnitureUpgrade() {
    const auto node = popup->Node();
    const auto piece = node ? house->FindFurniture(node->seq) : nullptr;
    if (!piece) return;
    popup->Hide();
    if (piece->furniData->next_furni_id == 0) return Say(HousingTexts::HighestGrade);
    const auto request = std::make_shared<GamePopup_HousingUpgradeUI>();
    request->furnitureData = piece;
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_FURNITURE_UPGRADE, request);
}

void HousingFurnitureEditUI::FinishEarlyFurnitureUpgrade() {
    const auto node = popup->Node();
    if (!node) return;
    const auto request = std::make_shared<GamePopup_FurnitureUpgradeProgressUI>();
    request->furnitureSeq = node->seq;
    popup->Hide();
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_FURNITURE_UPGRADE_PROGRESS, request);
}

void HousingFurnitureEditUI::FinishFurnitureUpgrade() {
    const auto node = popup->Node();
    if (!node) return;
    const auto taken = [seq = node->seq](const Record& reply) { HouseWorkReplies::TakeUpgradedFurniture(seq, reply); };
    guard.Ask(Protocol::REQUEST_UPGRADE_FURNI_COMPLETE, Keys({{"1", node->seq}, {"2", 0}}), taken,
              [this](const RequestGuard::Answer& answer) {
                  if (answer) popup->Hide();
              });
}
