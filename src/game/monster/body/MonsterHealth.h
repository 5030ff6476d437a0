#pragma once

#include "game/character/player/health/ACharacterHealth.h"

class MonsterAI;

/// A monster's life, hit box and size. Its id is the monster's key. Pets have one too.
class MonsterHealth : public ACharacterHealth {
public:
    Ref<MonsterAI> monAI;
    float actualWidth = 0, actualHeight = 0, actualCenterHeight = 0, effectscale = 0;

    void Init(MonsterAI& monster);
    void Init(std::shared_ptr<CharacterStateContainer> petState) { CharacterState = std::move(petState); }
    void SetMonsterHitBox();

    bool isLockedMonster() const; // it fights a stranger
    bool CanHit() const override;
    void Hit(const AttackerPacketData&, const VictimPacketData&) override {} // its AI takes the hits
    void RemoveDebufF(int sleepBuffGroupID) override;
};
