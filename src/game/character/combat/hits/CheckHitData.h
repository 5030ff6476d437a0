#pragma once
#include "engine/Vector.h"

#include <memory>
#include <vector>

class ByteArray;
enum class eAttackProtocolType : int;
struct AttackHit;
struct SkillData;

/// One hit check of the hero. The attack sets the area, and the scene's damage processor finds the targets in it. The
/// data is only valid during that call.
struct CheckHitData {
    enum class E_PVP_LEVEL : int { Banned = 0, RestrictedPvP = 1, FreePvP = 2 };

    /// Creates the data for the latest hit check of `use`. The area is still empty.
    explicit CheckHitData(AttackHit& use);

    AttackHit& baseAttackHit;
    const SkillData& skillData;
    eAttackProtocolType attackType;
    int baseId, baseSkill_id; // the attack group's index and baseSkillId
    int attackIndex;          // the step of a basic attack, or the number of a skill's check
    int monsterMaxCount;      // maximum number of monsters, and also of players
    bool forcedSend;          // if true, the check is sent even if nobody is hit
    int attackDirection = 1;
    std::vector<Rect> hitBoxList;
    Vector2 endPos; // where the skill moves the hero; zero if it doesn't

    bool isForcedHit() const; // whether the skill's limit of hits for each target is ignored

    Vector3 playerPosition;
    std::shared_ptr<ByteArray> startPosition, endPosition;
    std::vector<int> monsterArray, playerArray;

    /// Fills in the positions, and the targets that the skill's target type asks for. Returns whether to send the
    /// check.
    bool Publish(bool hitsMonsters, E_PVP_LEVEL ePvPLevel);
    void PublishAll(); // fills in only the positions
    void PublishMonsterArray(bool isEmpty);
    void PublishPlayerArray(E_PVP_LEVEL ePvPLevel);
};
