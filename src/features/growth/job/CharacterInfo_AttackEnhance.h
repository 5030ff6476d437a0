#pragma once
#include "engine/SceneObject.h"

/// Compares what the basic attack gains from the current job level with the next one's. The character sheet shows and
/// hides it, and calls Init whenever the stats may have changed.
class CharacterInfo_AttackEnhance : public Component {
public:
    bool IsShowing() const { return Object().ActiveSelf(); }
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    void Init();
};
