#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

/// A window that fills the screen.
class OrvaneUIWindow : public OrvaneUIControl {
public:
    void Init(const OpenRequest& data, bool) override { OrvaneUIControl::Init(data, true); }
    void ShowUI() override {
        DeactivateIntentionally = false;
        OrvaneUIControl::ShowUI();
    }
    void HideUI() override {
        DeactivateIntentionally = true;
        OrvaneUIControl::HideUI();
    }
};

/// A part of a window's view that can be shown, hidden and refreshed separately.
class OrvaneUIViewParts : public Component {
public:
    Ref<OrvaneUIControl> rootUI;
    virtual void Show() { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }
    virtual void Refresh() = 0;
};
