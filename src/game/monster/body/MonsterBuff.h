#pragma once

#include "game/character/combat/buffs/ACharacterBuff.h"

class MonsterAI;
class MonsterHealth;

/// The buffs on a monster, which keeps their list itself.
class MonsterBuff : public ACharacterBuff {
public:
    void Init(MonsterAI& monAI); // also after a respawn: it starts without any
    void AddBuff(const Buff& buff);
    void AddBuffEffect(const Buff& buff) override;
    void OnBuffTimeEnd(int buffGroup) override { Drop(buffGroup, false); }

private:
    void Drop(int group, bool force);

    Ref<MonsterHealth> m_MonsterHealth;
};
