#pragma once

#include "game/character/combat/buffs/ACharacterBuff.h"

class MonsterAI;
class MonsterHealth;

/// A monster's buffs. Their list is stored here, while a player's is in the character's data.
class MonsterBuff : public ACharacterBuff {
public:
    void Init(MonsterAI& monAI); // call again after a respawn, which removes all buffs
    void AddBuff(const Buff& buff);
    void AddBuffEffect(const Buff& buff) override;
    void OnBuffTimeEnd(int buffGroup) override { Drop(buffGroup, false); }

private:
    void Drop(int group, bool force);

    Ref<MonsterHealth> m_MonsterHealth;
};
