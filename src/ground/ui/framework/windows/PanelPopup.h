#pragma once
#include "engine/Fields.h"
#include "ground/ui/framework/windows/IPanel.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// A popup that can dock as such a panel. Its cross takes along what is docked to it.
class PanelPopup : public OrvaneUIPopup, public IPanel {
public:
    void SetCloseEvent(std::function<void()> afterClose) override { closeEvent = std::move(afterClose); }
    void OnClickCloseButton() {
        const auto afterClose = closeEvent; // which may be what destroys it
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
