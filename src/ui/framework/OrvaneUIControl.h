#pragma once
#include "engine/SceneObject.h"
#include "engine/Pending.h"

/// A window that the window manager has opened.
class OrvaneUIControl : public Component {
public:
    int NpcNo = 0; // whose window it is, or another number that its opener knows it by
    void Close() { PENDING("closing windows", Destroy(Ref(&Object()))); }
};
