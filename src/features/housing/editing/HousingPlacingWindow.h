#pragma once
#include "features/housing/editing/HousingEditingWindow.h"
#include "features/housing/editing/HousingInventoryDrawer.h"
#include "features/housing/editing/NodeMover.h"

class CommonButton;

/*
Base class for editing windows that place things. At first, the player looks around with the drawer open. When a thing
is selected in the drawer or moved, it follows the finger or the view, over a grid, until the player places it, sends it
back to the inventory, or cancels.
*/
class HousingPlacingWindow : public HousingEditingWindow {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;
    void OnFrame() override;

protected:
    enum State : int { Placed, Placing, EXPGettable }; // each state has its own buttons in the popup

    virtual std::vector<std::string> TabNames() const = 0;
    virtual void RefreshInventory() = 0;
    virtual Nodes PlacedNodes() const = 0;
    virtual void OnSlotClicked(const CommonSlot::Showable& slot) = 0;
    // the layer for placingNode; None if it doesn't fit where it is now
    virtual HousingLayerType ChooseLayer() const = 0;
    virtual void Repaint() = 0;                       // updates the grid and everything that depends on it
    virtual float PopupDistance() const = 0;
    virtual void StartLookingMode();
    void StopEditing() override;

    void GoTo(const Ref<FObject>& node); // moves the view to `node`, and shows its popup there
    void StartPlacing(Ref<FObject> node, bool isMoved);
    void UpdatePlacing();
    void EndPlacing();   // leaves placingNode where it is
    void Discard();      // returns placingNode to the inventory
    void PutBack();      // returns placingNode to its old place, or to the inventory
    void CancelMoving(); // calls PutBack; then the player can look around again

    Ref<HousingInventoryDrawer> drawer;
    Ref<FObject> placingNode; // null while looking around
    bool isPlacedNodeMoving = false;

private:
    void MoveToCenter(int centerX, int floor);
    void Drag(FObject& node);
    void Settle(); // snaps to a nearby row if the piece fits there, since dragging isn't precise
    void ClosePopup();

    struct Place {
        XY cell;
        int floor = 0;
        HousingLayerType layer{};
    } last;
    Ref<FObject> registeredNode; // the thing whose popup appears when the camera has arrived
    Ref<CommonButton> placeButton;
    NodeMover nodeMover{[this](int side) {
        const bool active = std::exchange(screenControlUI->movingControlActivation, true);
        screenControlUI->MoveScreen(side < 0 ? HousingScreenControlUI::Direction::Left
                                             : HousingScreenControlUI::Direction::Right);
        screenControlUI->movingControlActivation = active;
    }};
};
