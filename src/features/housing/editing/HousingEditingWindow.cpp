#include "features/housing/editing/HousingEditingWindow.h"

#include "engine/Clock.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/Notices.h"

static constexpr float clickJudgeTime = 1; // a longer press isn't a tap

void HousingEditingWindow::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("popup", popup);
    f.Action("HidePopup", &HousingEditingWindow::HidePopup);
}

void HousingEditingWindow::OnWake() {
    house = GameScene_House::Shown();
    editing = std::make_unique<HousingEditing>();
    popup->Init([this] { FillPopup(*popup->Node()); });
}

void HousingEditingWindow::SetScreen(const OpenRequest&) {
    screenControlUI =
        As<HousingScreenControlUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_SCREENCONTROL_UI));
    screenControlUI->onCloseButtonClicked = Bound(this, [this] { TryCloseUI(); });
    house->GetHousingInven(Bound(this, [this](FurnitureInven&) {
        if (editing) StartToShow();
    }));
}

void HousingEditingWindow::StopEditing() {
    if (!editing) return;
    StopListening();
    popup->Hide();
    if (screenControlUI) screenControlUI->Close();
    editing = nullptr;
    if (house && !house->isMyHouse()) Debugs::LogError("남의 집에서 감히 가구를 건드렸습니다.");
}

void HousingEditingWindow::Close() {
    StopEditing();
    OrvaneUIControl::Close();
}

void HousingEditingWindow::OnDestroy() {
    StopEditing();
    OrvaneUIControl::OnDestroy();
}

bool HousingEditingWindow::OnClickBackBtn() {
    TryCloseUI();
    return false;
}

// Taps.

void HousingEditingWindow::ListenToTaps(Nodes nodes, bool onTouch) {
    StopListening();
    placedNodeList = std::move(nodes);
    screenControlUI->movingControlActivation = true;
    for (const auto& node : placedNodeList) {
        node->shower->onTouchDown = Bound(this, [this, onTouch](FObject& touched) {
            if (onTouch) return ShowPopup(touched);
            if (isTouchingPerforming) return;
            isTouchingPerforming = true;
            touchStartedNode = &touched;
            touchStartTime = Clock::RealTime();
            screenControlUI->movingControlActivation = false;
        });
        node->shower->onTouchRelease = Bound(this, [this](FObject& touched) { OnNodeTouchRelease(touched); });
    }
}

void HousingEditingWindow::OnNodeTouchRelease(FObject& node) {
    if (!std::exchange(isTouchingPerforming, false)) return;
    screenControlUI->movingControlActivation = true;
    if (&node == touchStartedNode.Get() && &node != popup->Node().Get() &&
        Clock::RealTime() - touchStartTime <= clickJudgeTime)
        ShowPopup(node);
}

void HousingEditingWindow::StopListening() {
    for (const auto& node : std::exchange(placedNodeList, {}))
        if (node) node->shower->onTouchDown = node->shower->onTouchRelease = nullptr;
    isTouchingPerforming = false;
}

void HousingEditingWindow::ShowLayersOf(const Nodes& furniture) {
    std::vector<eFurnitureLayer> layers;
    for (const auto& node : furniture)
        if (!std::ranges::count(layers, node->physicsComp->furnitureLayer))
            layers.push_back(node->physicsComp->furnitureLayer);
    screenControlUI->SetShowingLayerList(layers);
}

// Error messages.

void HousingEditingWindow::Say(const std::string& text) { TellInField(text); }
void HousingEditingWindow::Say(int text) { Say(cText::GetText(text)); }
void HousingEditingWindow::Say(int text, int reason) {
    Say(Format("{0} [f28]({1})[/f]", cText::GetText(text), cText::GetText(reason)));
}
