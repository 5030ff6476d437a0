#pragma once
#include "engine/Component.h"

/// The contents of a tab in the ranking window. Created once and then kept.
class RankingContentWindow : public Component {
public:
    virtual void Init() = 0;
    virtual void Activate() = 0;   // called when the player has selected this tab and the contents are visible
    virtual void DeActivate() = 0; // called when another tab has been selected and it is hidden
};
