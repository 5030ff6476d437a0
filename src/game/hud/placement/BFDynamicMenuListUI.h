#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class IRectTransform;

/// A column that shortcuts join while they have something to offer. Each is an AlignRectTransform.
class BFDynamicMenuListUI : public InSlot<&BFUIPlacement::PlacementReference::bfDynamicMenuList> {
public:
    /// For a child that came, went or changed its size; nothing while there is no list.
    static void Refresh();
    void RefreshUI();
    void AddChild(Ref<SceneObject> child, float z);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Ref<IRectTransform> layout;
};
