#include "ground/ui/widgets/lists/RowsInSight.h"

#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(RowsInSight);

void RowsInSight::OnWake() { list = Object().Get<Kit2dUIScrollableArea>(); }

// In every frame: a refilled list may look like the old one, while its rows come from elsewhere in another order.
void RowsInSight::OnLateFrame() {
    constexpr float margin = 10; // more than a row's height, in units
    const float at = list->contentContainer->LocalPosition().y;
    for (int i = 0; i < list->contentContainer->ChildCount(); i++) {
        const Ref<SceneObject> row = list->contentContainer->Child(i);
        const float below = -row->LocalPosition().y - at; // the view's upper edge
        const bool isInSight = below > -margin && below < list->VisibleAreaLength() + margin;
        if (const auto content = row->Find("Content")) content->SetActive(isInSight);
    }
}
