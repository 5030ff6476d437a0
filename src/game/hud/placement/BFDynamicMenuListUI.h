#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class IRectTransform;

/// A column of shortcuts, each visible only while it has something to offer. Each needs an AlignRectTransform.
class BFDynamicMenuListUI : public InSlot<&BFUIPlacement::PlacementReference::bfDynamicMenuList> {
public:
    /// Call after a child was added, removed or resized. Does nothing if there is no list.
    static void Refresh();
    void RefreshUI();
    void AddChild(Ref<SceneObject> child, float z);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Ref<IRectTransform> layout;
};
