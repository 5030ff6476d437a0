#pragma once
#include "features/housing/editing/HousingEditing.h"
#include "features/housing/editing/HousingNodePopup.h"
#include "features/housing/editing/HousingScreenControlUI.h"
#include "ground/net/RequestGuard.h"

/// Base class for windows in which the owner arranges the house, with controls for the view, and a popup for the thing
/// that the player taps.
class HousingEditingWindow : public OrvaneUIControl {
public:
    void OnWake() override;
    void SetScreen(const OpenRequest&) override;
    void Close() override;
    void OnDestroy() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

protected:
    using Nodes = GameScene_House::Nodes;

    virtual void StartToShow() = 0;            // called when the account's furniture has loaded
    virtual void TryCloseUI() { Close(); }     // called when the player wants to close the window
    virtual void ShowPopup(FObject& node) = 0; // called when the player has tapped `node`
    virtual void FillPopup(FObject& node) = 0; // called before the popup appears
    virtual void StopEditing();                // called when the window closes or the house is gone

    /// Lets the player select only these objects: by tapping them, or already on touch-down if `onTouch`.
    void ListenToTaps(Nodes nodes, bool onTouch);
    void StopListening();
    void HidePopup() { popup->Hide(); }
    void ShowLayersOf(const Nodes& furniture); // offers buttons to hide these layers
    static void Say(const std::string& text);
    static void Say(int text);
    static void Say(int text, int reason); // shows the reason in smaller text

    Ref<GameScene_House> house;
    Ref<HousingScreenControlUI> screenControlUI;
    Ref<HousingNodePopup> popup;
    RequestGuard guard;
    bool isTouchingPerforming = false;

private:
    void OnNodeTouchRelease(FObject& node);
    std::unique_ptr<HousingEditing> editing;
    Nodes placedNodeList;
    Ref<FObject> touchStartedNode;
    double touchStartTime = 0;
};
