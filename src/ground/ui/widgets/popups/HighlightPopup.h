#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

#include <optional>

/// Shows an object of another window in front of this popup's dark background until the player goes back.
class HighlightPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void Close() override;

private:
    void Highlight();
    void UnHighlight();
    void MoveTarget(float z);

    std::optional<CommonPopup_Highlight> uiData;
    bool isHighlighted = false;
};
