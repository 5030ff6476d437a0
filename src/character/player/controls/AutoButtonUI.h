#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class Kit2dUIItem;

/// The button that plays on its own.
class AutoButtonUI : public Component {
public:
    Ref<Kit2dUIItem> autoButton;
    bool IsAutoMode() const { return PENDING("auto play", false); }
    void StopAutoMode() { PENDING("auto play"); }
};
