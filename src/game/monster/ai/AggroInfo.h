#pragma once

#include "engine/Ref.h"

class MonsterAI;
class PlayerCharacterInit;

/// The player that a monster is fighting.
struct AggroInfo {
    Ref<PlayerCharacterInit> playerInit;

    bool isExist() const { return static_cast<bool>(playerInit); }
    int cid() const; // 0 if none
    bool isPlayerMine() const;
    bool IsPartyMember() const;
    bool isLocked() const { return isExist() && !isPlayerMine() && !IsPartyMember(); } // by a player outside the party

    /// Ignores 0. If the player isn't on the map, the monster has no target afterwards.
    void AddAggro(MonsterAI& monAI, int cid);
    void AddAggro(MonsterAI& monAI); // targets the hero
    void RemoveAggro(MonsterAI& monAI);
    static bool IsExistInAggroList(const MonsterAI& monAI);
};
