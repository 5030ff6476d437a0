#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// Lines up the children of its object.
class MyUILayout : public Component {
public:
    void Refresh() { PENDING("line layouts"); }
};
