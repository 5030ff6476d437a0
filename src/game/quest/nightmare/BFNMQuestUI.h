#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The tracker of a nightmare map.
class BFNMQuestUI : public Component {
public:
    void Init() { PENDING("the nightmare quest tracker"); }
    void SetActiveUI(bool on) { PENDING("the nightmare quest tracker"); }
};
