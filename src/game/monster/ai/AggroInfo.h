#pragma once

#include "engine/Ref.h"

class MonsterAI;
class PlayerCharacterInit;

/// The player that a monster is fighting.
struct AggroInfo {
    Ref<PlayerCharacterInit> playerInit;

    bool isExist() const { return static_cast<bool>(playerInit); }
    int cid() const; // the player's cid, or 0 if there is none
    bool isPlayerMine() const;
    bool IsPartyMember() const;
    // whether a player outside the party is fighting the monster
    bool isLocked() const { return isExist() && !isPlayerMine() && !IsPartyMember(); }

    /// Makes the player the monster's target. Ignores cid 0. If the player isn't on the map, the monster has no target
    /// afterwards.
    void AddAggro(MonsterAI& monAI, int cid);
    void AddAggro(MonsterAI& monAI); // makes the hero the monster's target
    void RemoveAggro(MonsterAI& monAI);
    static bool IsExistInAggroList(const MonsterAI& monAI);
};
