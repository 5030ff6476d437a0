#include "ground/ui/widgets/lists/RowsInSight.h"

#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(RowsInSight);

void RowsInSight::OnWake() { list = Object().Get<Kit2dUIScrollableArea>(); }

void RowsInSight::OnLateFrame() {
    constexpr float margin = 10; // more than a row's height, in units
    const float at = list->contentContainer->LocalPosition().y;
    const int count = list->contentContainer->ChildCount();
    const bool moved = std::exchange(scrolled, at) != at, changed = std::exchange(rows, count) != count;
    if (moved || changed) unsettled = 3;
    if (unsettled == 0) return;
    unsettled--;
    for (int i = 0; i < count; i++) {
        const Ref<SceneObject> row = list->contentContainer->Child(i);
        const float below = -row->LocalPosition().y - at; // the view's upper edge
        const bool isInSight = below > -margin && below < list->VisibleAreaLength() + margin;
        if (const auto content = row->Find("Content")) content->SetActive(isInSight);
    }
}
