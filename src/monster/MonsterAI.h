#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class MonsterAI;
class MonsterAnimation;

/// A monster's model and its anchors.
struct MonsterPrefabValues {
    void SetCharActive(MonsterAI& monAI, bool value, float waitTime) { PENDING("showing monsters"); }
};

struct I_StartRespawn {
    void Execute(MonsterAI& monAI) const { PENDING("respawning"); }
};

/// What a monster does.
class MonsterAI : public Component {
public:
    Ref<MonsterAnimation> monsterAnimation;
    MonsterPrefabValues prefabDatas;
    I_StartRespawn startRespawn;
};
