#pragma once
#include "features/housing/editing/HousingEditing.h"
#include "features/housing/editing/HousingNodePopup.h"
#include "features/housing/editing/HousingScreenControlUI.h"
#include "ground/net/RequestGuard.h"

/// A window in which the owner arranges the house. It has the view's controls beside it, and a popup for what was
/// chosen by a tap.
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

    virtual void StartToShow() = 0;            // the account's furniture is known
    virtual void TryCloseUI() { Close(); }     // the player wants to
    virtual void ShowPopup(FObject& node) = 0; // it was tapped
    virtual void FillPopup(FObject& node) = 0; // it is about to show
    virtual void StopEditing();                // the window closes, or the house has gone

    /// From now on these can be chosen, and no others: by a tap, or as soon as they are touched.
    void ListenToTaps(Nodes nodes, bool onTouch);
    void StopListening();
    void HidePopup() { popup->Hide(); }
    void ShowLayersOf(const Nodes& furniture); // their layers can be hidden
    static void Say(const std::string& text);
    static void Say(int text);
    static void Say(int text, int reason); // the reason smaller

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
