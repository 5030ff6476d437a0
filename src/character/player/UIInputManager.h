#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The controls of the field.
class UIInputManager : public SingletonGameObject<UIInputManager> {
public:
    bool isEnabled = true;
    /// Lets go of pressed buttons, then takes the player's input or not.
    void SetInput(bool on) { PENDING("pressed buttons", isEnabled = on); }
};
