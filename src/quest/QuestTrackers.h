#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The running quests, at the side of the field.
class BattleFieldQuestUI : public Component {
public:
    void SetAcitveView(bool on) { PENDING("the quest tracker"); }
    void SetScenarioGuide() { PENDING("the quest tracker"); }
};

/// The same on a nightmare map.
class BFNMQuestUI : public Component {
public:
    void SetActiveUI(bool on) { PENDING("the nightmare quest tracker"); }
};
