#pragma once
#include "engine/Pending.h"
#include "engine/SceneObject.h"

/// The panel with an item's details, which all windows share.
class CommonDetail : public Component {
public:
    static bool IsShowing() { return PENDING("the item detail panel", false); }
    void Init(Ref<SceneObject> uiRoot) { PENDING("the item detail panel"); }
    Vector3 m_vSavePos;
};
