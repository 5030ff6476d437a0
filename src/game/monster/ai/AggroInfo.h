#pragma once

#include "engine/Ref.h"

class MonsterAI;
class PlayerCharacterInit;

/// Whom a monster fights.
struct AggroInfo {
    Ref<PlayerCharacterInit> playerInit;

    bool isExist() const { return static_cast<bool>(playerInit); }
    int cid() const; // 0 without one
    bool isPlayerMine() const;
    bool IsPartyMember() const;
    bool isLocked() const { return isExist() && !isPlayerMine() && !IsPartyMember(); } // a stranger

    /// 0 changes nothing; one who isn't on the map leaves it without a target.
    void AddAggro(MonsterAI& monAI, int cid);
    void AddAggro(MonsterAI& monAI); // the own character
    void RemoveAggro(MonsterAI& monAI);
    static bool IsExistInAggroList(const MonsterAI& monAI);
};
