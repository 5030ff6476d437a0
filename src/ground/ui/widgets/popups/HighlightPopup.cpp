#include "ground/ui/widgets/popups/HighlightPopup.h"

#include "engine/SceneObject.h"

COMPONENT(HighlightPopup);

void HighlightPopup::SetScreen(const OpenRequest& data) {
    UnHighlight(); // releases the earlier target if the window is reused
    uiData.emplace(RequestAs<CommonPopup_Highlight>(data));
    Highlight();
}

void HighlightPopup::Close() {
    const PopupAction closed = isHighlighted ? uiData->OnCloseAction : PopupAction();
    UnHighlight();
    OrvaneUIPopup::Close();
    if (closed) closed();
}

void HighlightPopup::Highlight() {
    if (!std::exchange(isHighlighted, true)) MoveTarget(-uiData->depth);
}

void HighlightPopup::UnHighlight() {
    if (std::exchange(isHighlighted, false)) MoveTarget(uiData->depth);
}

void HighlightPopup::MoveTarget(float z) {
    if (const auto target = uiData->trTarget) target->SetLocalPosition(target->LocalPosition() + Vector3{0, 0, z});
}
