/*
 * Switches between looking around and placing one piece by swapping the callbacks of the screen
 * control. StartPlacing ties a node to dragging and to the view, and moves made while placing lead
 * to UpdatePlacing, which asks the derived window whether the piece fits. PutBack or Discard
 * decides what becomes of an unplaced node; EndPlacing merely forgets it, so it has to come
 * afterwards.
 */
#include "features/housing/editing/HousingPlacingWindow.h"

#include "features/housing/placement/IFurnitureShower.h"
#include "game/Window.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"

using ToggleType = HousingScreenControlUI::ToggleType;

static constexpr int PlaceText = 262416, NoPlaceText = 262417;
static constexpr int MiddleRow = 16;

void HousingPlacingWindow::NameFields(Fields& f) {
    HousingEditingWindow::NameFields(f);
    f("drawer", drawer);
    f("placeButton", placeButton);
    f.Action("ClosePopup", &HousingPlacingWindow::ClosePopup);
}

void HousingPlacingWindow::OnWake() {
    HousingEditingWindow::OnWake();
    drawer->Init(house->FloorCount(), TabNames());
    popup->StayLeftOf(drawer->Handle());
    drawer->onChanged.Add(this, [this] { RefreshInventory(); });
    drawer->onSlotClicked = Bound(this, [this](const CommonSlot::Showable& slot) {
        if (!placingNode && !isTouchingPerforming && guard.IsOpen()) OnSlotClicked(slot);
    });
    // The arrows give way to the open drawer. While a piece is being placed, they stay as
    // StartPlacing set them.
    drawer->uiToggle->onBeforeToggleStart.Add(this, [this](Ref<MyUIToggle> toggle) {
        if (screenControlUI && !placingNode)
            screenControlUI->SetActiveUI(ToggleType::CameraMover, !toggle->IsOn(), false);
    });
}

void HousingPlacingWindow::OnFrame() { nodeMover.Update(); }

// Looking around.

void HousingPlacingWindow::StartLookingMode() {
    EndPlacing();
    registeredNode = nullptr;
    screenControlUI->onScreenXChanged = Bound(this, [this](int, bool) { popup->Hide(); });
    screenControlUI->onScreenYChanged = Bound(this, [this](int) { popup->Hide(); });
    screenControlUI->onReachedToDest = Bound(this, [this] {
        // Taken out on arrival, so that a later camera movement doesn't open the popup again.
        const auto node = std::exchange(registeredNode, nullptr);
        if (node && !isTouchingPerforming) ShowPopup(*node);
    });
    screenControlUI->onLayerVisibilityToggled = nullptr;
    screenControlUI->SetActiveUI(ToggleType::CameraMover, false, true);
    screenControlUI->UpdateFloorInfo();
    drawer->SelectTab(0);
    RefreshInventory();
    drawer->Open();
}

// A target still waiting for the camera is forgotten even if this call then returns early. A piece
// at column 10 with width 4 centres the view on column 12.
void HousingPlacingWindow::GoTo(const Ref<FObject>& node) {
    registeredNode = nullptr;
    if (!node || node == popup->Node()) return;
    popup->Hide();
    drawer->uiToggle->SetValueWithBlending(false); // the piece may be behind the drawer
    screenControlUI->MoveScreen(node->Cell().x + node->physicsComp->Width() / 2, node->Floor());
    registeredNode = node;
}

// Placing.

void HousingPlacingWindow::StartPlacing(Ref<FObject> node, bool isMoved) {
    StopListening();
    popup->Hide();
    placingNode = node;
    isPlacedNodeMoving = isMoved;
    // Noted before the piece can move, because PutBack needs the original place.
    last = {node->Cell(), node->Floor(), node->Layer()};
    if (isMoved) node->physicsComp->PutOutNode();

    drawer->PutAway();
    screenControlUI->SetActiveUI(ToggleType::CameraMover, true, true);
    screenControlUI->movingControlActivation = true;
    screenControlUI->onReachedToDest = nullptr;
    screenControlUI->onScreenXChanged = Bound(this, [this](int centerX, bool byButton) {
        // Scrolling at the edge during a drag reports byButton as false, so it doesn't pull the
        // piece to the centre.
        if (byButton) MoveToCenter(centerX, placingNode->Floor());
    });
    screenControlUI->onScreenYChanged = Bound(this, [this](int floor) {
        if (!isTouchingPerforming) MoveToCenter(screenControlUI->CenterX(), floor);
    });
    node->shower->SetPlacingRenderOrder(IFurnitureShower::PlacingOrder);
    node->shower->onTouchDown = Bound(this, [this](FObject& touched) { Drag(touched); });
    node->shower->onTouchRelease = Bound(this, [this](FObject& touched) {
        // A release without a drag is ignored.
        if (!std::exchange(isTouchingPerforming, false)) return;
        screenControlUI->movingControlActivation = true;
        nodeMover.Update(); // a fast drag may have continued since the last frame
        nodeMover.Finish();
        Settle();
        popup->Show(touched, Placing, PopupDistance());
    });
    house->stageBatcher->SetDarkenEffectEnabled(true);
    popup->Show(*node, Placing, PopupDistance());
    UpdatePlacing();
}

void HousingPlacingWindow::Drag(FObject& node) {
    if (std::exchange(isTouchingPerforming, true)) return;
    // Locks the view during the drag; the callback of nodeMover unlocks it just for its own scroll
    // steps.
    screenControlUI->movingControlActivation = false;
    popup->Show(node, Placing, PopupDistance());
    nodeMover.Start(node, [this](FObject&) {
        popup->Hide();
        UpdatePlacing();
    });
}

void HousingPlacingWindow::Settle() {
    const XY cell = placingNode->Cell();
    // Nearest rows come first, each counted from the original cell: from row 10 it tries 10, 11,
    // 9, 12 and 8. If none fits, the piece returns to row 10.
    for (const int rows : {0, 1, -1, 2, -2}) {
        placingNode->MoveTo({cell.x, cell.y + rows});
        if (ChooseLayer() != HousingLayerType::None) return UpdatePlacing();
    }
    placingNode->MoveTo(cell);
}

void HousingPlacingWindow::MoveToCenter(int centerX, int floor) {
    popup->Hide();
    const PlacingPhysics2D& placing = *placingNode->physicsComp;
    // The cell is a corner of the piece, so half its size is subtracted. With centre 20, width 4
    // and height 6, it moves to column 18, row 13.
    placingNode->MoveTo({centerX - placing.Width() / 2, MiddleRow - placing.Height() / 2}, floor, placingNode->Layer());
    UpdatePlacing();
}

// Has to follow a change of position, since the button's text and block depend on ChooseLayer for
// the current cell.
void HousingPlacingWindow::UpdatePlacing() {
    const bool fits = ChooseLayer() != HousingLayerType::None;
    placeButton->SetText(fits ? PlaceText : NoPlaceText);
    placeButton->SetBlock(!fits);
    Repaint();
}

void HousingPlacingWindow::EndPlacing() {
    nodeMover.Finish();
    isTouchingPerforming = false;
    // The callbacks are removed while the node is still known; otherwise touching it later would
    // start a drag.
    if (placingNode) placingNode->shower->onTouchDown = placingNode->shower->onTouchRelease = nullptr;
    placingNode = nullptr;
    if (popup) popup->Hide();
    if (!house) return;
    house->GetGridShower().Hide();
    if (house->stageBatcher) house->stageBatcher->SetDarkenEffectEnabled(false);
}

void HousingPlacingWindow::Discard() {
    // The member is cleared before the object is destroyed, so nothing called from there finds it
    // as placingNode.
    if (placingNode) std::exchange(placingNode, nullptr)->DestroyObj();
}

void HousingPlacingWindow::PutBack() {
    // A piece that is already in the house needs no return, which lets StopEditing call this in
    // either mode.
    if (!placingNode || placingNode->physicsComp->IsPlaced()) return;
    if (!isPlacedNodeMoving) return Discard();
    // Position and layer are restored before the node is put in, so it is entered at its old
    // place.
    placingNode->MoveTo(last.cell, last.floor, last.layer);
    placingNode->physicsComp->PutInNode();
}

void HousingPlacingWindow::CancelMoving() {
    if (!placingNode || !guard.IsOpen()) return;
    PutBack();
    StartLookingMode();
}

void HousingPlacingWindow::ClosePopup() { placingNode ? CancelMoving() : popup->Hide(); }

void HousingPlacingWindow::StopEditing() {
    // Comes before EndPlacing, which would lose the reference to the piece.
    if (house) PutBack();
    EndPlacing();
    HousingEditingWindow::StopEditing();
}
