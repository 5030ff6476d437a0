#pragma once
#include "engine/Fields.h"
#include "ground/ui/framework/windows/IPanel.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// A popup that can be docked as an IPanel. Its close button also closes popups docked to it.
class PanelPopup : public OrvaneUIPopup, public IPanel {
public:
    void SetCloseEvent(std::function<void()> afterClose) override { closeEvent = std::move(afterClose); }
    void OnClickCloseButton() {
        const auto afterClose = closeEvent; // copied, as the call may destroy this popup
        ClosePanel();
        if (afterClose) afterClose();
    }
    bool OnClickBackBtn() override {
        OnClickCloseButton();
        return true;
    }
    void NameFields(Fields& f) override {
        OrvaneUIPopup::NameFields(f);
        f.Action("OnClickCloseButton", &PanelPopup::OnClickCloseButton);
    }

private:
    std::function<void()> closeEvent;
};
