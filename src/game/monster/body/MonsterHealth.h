#pragma once

#include "game/character/player/health/ACharacterHealth.h"

class MonsterAI;

/// A monster's HP, hit box and size. Its id is the monster's key. Also used for pets.
class MonsterHealth : public ACharacterHealth {
public:
    Ref<MonsterAI> monAI;
    float actualWidth = 0, actualHeight = 0, actualCenterHeight = 0, effectscale = 0;

    void Init(MonsterAI& monster);
    void Init(std::shared_ptr<CharacterStateContainer> petState) { CharacterState = std::move(petState); }
    void SetMonsterHitBox();

    bool isLockedMonster() const; // whether a player outside the party is fighting the monster
    bool CanHit() const override;
    void Hit(const AttackerPacketData&, const VictimPacketData&) override {} // MonsterAI handles hits
    void RemoveDebufF(int sleepBuffGroupID) override;
};
