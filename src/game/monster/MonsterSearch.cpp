// The list of all monsters, and functions that search it.
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"

using Monsters = MonsterSpawnManager::Monsters;

void MonsterSpawnManager::Registry::Add(int key, Ref<MonsterAI> monAI) {
    if (freed.empty()) {
        freed.push_back(places.size());
        places.emplace_back();
    }
    places[placeOf[key] = freed.back()] = monAI;
    freed.pop_back();
}

void MonsterSpawnManager::Registry::Remove(int key) {
    const auto entry = placeOf.extract(key);
    if (!entry) return;
    places[entry.mapped()] = nullptr;
    freed.push_back(entry.mapped());
}

Ref<MonsterAI> MonsterSpawnManager::Registry::Find(int key) const {
    const auto found = placeOf.find(key);
    return found == placeOf.end() ? nullptr : places[found->second];
}

static Monsters Where(const Monsters& all, auto matches) {
    Monsters found;
    for (const auto& each : all)
        if (each && matches(*each)) found.push_back(each);
    return found;
}

static std::vector<int> KeysOf(const Monsters& monsters) {
    std::vector<int> keys;
    for (const auto& each : monsters) keys.push_back(each->monsterKey());
    return keys;
}

Ref<MonsterAI> MonsterSpawnManager::GetMonsterAI(int monsterKey) const { return monsterAIDic.Find(monsterKey); }

Monsters MonsterSpawnManager::GetMonsterAIList() const {
    return Where(monsterAIDic.Places(), [](MonsterAI&) { return true; });
}

Monsters MonsterSpawnManager::GetMonsterAIList(int atrLine) const {
    return Where(monsterAIDic.Places(), [&](MonsterAI& m) { return m.CharacterState().currentATRLine() == atrLine; });
}

Monsters MonsterSpawnManager::GetMonsterAIList(MonsterAIType type) const {
    return Where(monsterAIDic.Places(), [&](MonsterAI& m) { return m.monsterDatas.monsterAIType() == type; });
}

std::vector<int> MonsterSpawnManager::GetMonsterKeyList(MonsterAIType exceptType) const {
    return KeysOf(
        Where(monsterAIDic.Places(), [&](MonsterAI& m) { return m.monsterDatas.monsterAIType() != exceptType; }));
}

std::vector<int> MonsterSpawnManager::GetMonsterKeyList(int monsterID, MonsterAIType exceptType) const {
    return KeysOf(Where(monsterAIDic.Places(), [&](MonsterAI& m) {
        return m.monsterDatas.monsterID() == monsterID && m.monsterDatas.monsterAIType() != exceptType;
    }));
}

bool MonsterSpawnManager::IsLockedMonster(int monsterKey) const {
    const auto monAI = GetMonsterAI(monsterKey);
    return monAI && monAI->monsterHealth->isLockedMonster();
}

bool MonsterSpawnManager::CheckSearchCondition(const Ref<MonsterAI>& monAI, bool ignoreDead, bool ignoreLocked,
                                               bool ignoreInvisible, bool ignoreZeroPosition) {
    if (!monAI) return false;
    const MonsterMovement& movement = *monAI->monsterMovement;
    if (ignoreDead && monAI->CharacterState().isDying) return false;
    if (ignoreLocked && monAI->monsterHealth->isLockedMonster()) return false;
    if (ignoreInvisible && !movement.isVisible()) return false;
    if (ignoreZeroPosition && (movement.CurrentX() <= 0 || movement.CurrentY() <= 0)) return false;
    return movement.moveType == MonsterMoveType::FLY || movement.IsOnLand();
}

Ref<MonsterAI> MonsterSpawnManager::GetNearestMonsterAI(const std::vector<int>& keys, int preferredLine,
                                                        bool ignoreDead, bool ignoreLocked, bool ignoreInvisible,
                                                        bool ignoreZeroPosition) const {
    Ref<MonsterAI> nearest, nearestOnLine;
    for (const int key : keys) {
        const auto monAI = GetMonsterAI(key);
        if (!CheckSearchCondition(monAI, ignoreDead, ignoreLocked, ignoreInvisible, ignoreZeroPosition)) continue;
        const auto compete = [&](Ref<MonsterAI>& best) {
            if (!best || monAI->playerDis.SqrD < best->playerDis.SqrD) best = monAI;
        };
        compete(nearest);
        if (preferredLine <= 0 || monAI->CharacterState().currentATRLine() != preferredLine) continue;
        if (monAI->aggro.isExist() && !monAI->aggro.isLocked()) return monAI;
        compete(nearestOnLine);
    }
    return nearestOnLine ? nearestOnLine : nearest;
}
