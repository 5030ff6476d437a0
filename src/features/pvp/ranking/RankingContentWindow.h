#pragma once
#include "engine/Component.h"

/// The content of a tab of the ranking window, which makes it once and keeps it.
class RankingContentWindow : public Component {
public:
    virtual void Init() = 0;
    virtual void Activate() = 0;   // its tab was selected; it is shown already
    virtual void DeActivate() = 0; // another tab was; it is hidden already
};
