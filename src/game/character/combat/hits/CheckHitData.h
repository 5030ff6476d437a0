#pragma once
#include "engine/Vector.h"

#include <memory>
#include <vector>

class ByteArray;
enum class eAttackProtocolType : int;
struct AttackHit;
struct SkillData;

/// One hit check of the own character. The attack lays out the area, the scene's damage processor finds who stands in
/// it, and all is over when that call returns.
struct CheckHitData {
    enum class E_PVP_LEVEL : int { Banned = 0, RestrictedPvP = 1, FreePvP = 2 };

    /// The latest check of that use, as yet without an area.
    explicit CheckHitData(AttackHit& use);

    AttackHit& baseAttackHit;
    const SkillData& skillData;
    eAttackProtocolType attackType;
    int baseId, baseSkill_id; // the attack group's index and baseSkillId
    int attackIndex;          // a basic attack's step, or the number of a skill's check
    int monsterMaxCount;      // and as many players
    bool forcedSend;          // also if it hits nobody
    int attackDirection = 1;
    std::vector<Rect> hitBoxList;
    Vector2 endPos; // where the skill carries the character, if it does

    bool isForcedHit() const; // it takes also those whom this use has hit before

    Vector3 playerPosition;
    std::shared_ptr<ByteArray> startPosition, endPosition;
    std::vector<int> monsterArray, playerArray;

    /// Publishes the positions, and the targets that the skill's target type calls for. True: it is to be sent.
    bool Publish(bool hitsMonsters, E_PVP_LEVEL ePvPLevel);
    void PublishAll(); // the positions
    void PublishMonsterArray(bool isEmpty);
    void PublishPlayerArray(E_PVP_LEVEL ePvPLevel);
};
