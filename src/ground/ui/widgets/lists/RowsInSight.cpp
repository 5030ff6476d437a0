#include "ground/ui/widgets/lists/RowsInSight.h"

#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(RowsInSight);

void RowsInSight::OnWake() { list = Object().Get<Kit2dUIScrollableArea>(); }

// Checks every frame: a refilled list may look the same, but its rows can be other objects in another order.
void RowsInSight::OnLateFrame() {
    constexpr float margin = 10; // in units; more than the height of a row
    SceneObject& container = *list->contentContainer;
    const float at = container.LocalPosition().y, length = list->VisibleAreaLength();
    rows.resize(static_cast<size_t>(container.ChildCount()));
    for (size_t i = 0; i < rows.size(); i++) {
        auto& [row, content] = rows[i];
        if (const auto now = container.Child(static_cast<int>(i)); now != row || !content) {
            row = now;
            content = now->Find("Content");
        }
        const float below = -row->LocalPosition().y - at; // distance from the upper edge of the visible area
        if (content) content->SetActive(below > -margin && below < length + margin);
    }
}
