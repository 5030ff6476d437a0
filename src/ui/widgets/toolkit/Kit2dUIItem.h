#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

/// The touch item under every button.
class Kit2dUIItem : public Component {
public:
    Signal<> OnClick;
    void OnEnable() override { PENDING("touches on touch items"); }
};
