/*
 * Declares the button for auto play: others ask it for the mode and its type, stop it, or listen
 * to OnChangeAutoMove.
 */
#pragma once
#include "character/player/auto/PlayerAutoAI.h"
#include "engine/Component.h"
#include "engine/Pending.h"

class Kit2dUIItem;

/// The button that plays on its own.
class AutoButtonUI : public Component {
public:
    Ref<Kit2dUIItem> autoButton;
    bool IsAutoMode() const { return PENDING("auto play", false); }
    AUTO_TYPE AutoType() const { return PENDING("auto play", AUTO_TYPE::NONE); }
    Signal<bool> OnChangeAutoMove;
    void StopAutoMode() { PENDING("auto play"); }
};
