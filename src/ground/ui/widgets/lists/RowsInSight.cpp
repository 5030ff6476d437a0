#include "ground/ui/widgets/lists/RowsInSight.h"

#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(RowsInSight);

void RowsInSight::OnWake() { list = Object().Get<Kit2dUIScrollableArea>(); }

// In every frame: a refilled list may look like the old one, while its rows come from elsewhere in another order.
void RowsInSight::OnLateFrame() {
    constexpr float margin = 10; // more than a row's height, in units
    SceneObject& container = *list->contentContainer;
    const float at = container.LocalPosition().y, length = list->VisibleAreaLength();
    rows.resize(static_cast<size_t>(container.ChildCount()));
    for (size_t i = 0; i < rows.size(); i++) {
        auto& [row, content] = rows[i];
        if (const auto now = container.Child(static_cast<int>(i)); now != row || !content) {
            row = now;
            content = now->Find("Content");
        }
        const float below = -row->LocalPosition().y - at; // the view's upper edge
        if (content) content->SetActive(below > -margin && below < length + margin);
    }
}
