#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// A window that the window manager has opened.
class OrvaneUIControl : public Component {
public:
    void Close() { PENDING("closing windows"); }
};
