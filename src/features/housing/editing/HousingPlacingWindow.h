#pragma once
#include "features/housing/editing/HousingEditingWindow.h"
#include "features/housing/editing/HousingInventoryDrawer.h"
#include "features/housing/editing/NodeMover.h"

class CommonButton;

/*
An editing window that places things. It looks on, with its drawer open, until something is chosen there or moved; then
that follows the finger or the view, over a grid, until it is put down, sent back, or goes where it was.
*/
class HousingPlacingWindow : public HousingEditingWindow {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;
    void OnFrame() override;

protected:
    enum State : int { Placed, Placing, EXPGettable }; // the popup's groups of buttons

    virtual std::vector<std::string> TabNames() const = 0;
    virtual void RefreshInventory() = 0;
    virtual Nodes PlacedNodes() const = 0;
    virtual void OnSlotClicked(const CommonSlot::Showable& slot) = 0;
    virtual HousingLayerType ChooseLayer() const = 0; // for what is being placed; None: it doesn't fit
    virtual void Repaint() = 0;                       // the grid, and what else follows it
    virtual float PopupDistance() const = 0;
    virtual void StartLookingMode();
    void StopEditing() override;

    void GoTo(const Ref<FObject>& node); // and show its popup there
    void StartPlacing(Ref<FObject> node, bool isMoved);
    void UpdatePlacing();
    void EndPlacing();   // it stays as it is
    void Discard();      // it goes back into the inventory
    void PutBack();      // where it was, or into the inventory
    void CancelMoving(); // the same, then looks on

    Ref<HousingInventoryDrawer> drawer;
    Ref<FObject> placingNode; // absent while looking
    bool isPlacedNodeMoving = false;

private:
    void MoveToCenter(int centerX, int floor);
    void Drag(FObject& node);
    void Settle(); // what is let go just beside a row that it fits into drops into it: a finger is no ruler
    void ClosePopup();

    struct Place {
        XY cell;
        int floor = 0;
        HousingLayerType layer{};
    } last;
    Ref<FObject> registeredNode; // its popup shows when the view arrives
    Ref<CommonButton> placeButton;
    NodeMover nodeMover{[this](int side) {
        const bool active = std::exchange(screenControlUI->movingControlActivation, true);
        screenControlUI->MoveScreen(side < 0 ? HousingScreenControlUI::Direction::Left
                                             : HousingScreenControlUI::Direction::Right);
        screenControlUI->movingControlActivation = active;
    }};
};
