#pragma once

#include <vector>

#include "engine/Ref.h"
#include "engine/Vector.h"
#include "ground/net/wire/MovementPacket.h"

class EffectPlayer;
class MonsterAI;
enum class eStartType : int;
struct EffectGroupData;
struct MonsterSkillGameData;

/// One of a monster's five attacks: when it was last used, the area it hits this time, and its effects.
class AttackDataValues {
public:
    AttackDataValues() = default;
    AttackDataValues(MonsterAI& monAI, const MonsterSkillGameData& record); // the attack starts on cooldown

    const MonsterSkillGameData* dat = nullptr;
    double recentAtkTime = 0; // real time
    Rect curAtkArea;          // in world units; negative width if mirrored
    HORIZONTALINPUT curAtkDir = HORIZONTALINPUT::RIGHT;
    float curAtkMoveSpeed = 0;

    bool needCasting() const;
    bool isCoolTime() const;
    bool isSatisfied_hpRequirement() const;
    bool isInAtkRange(); // also sets the attack's area

    Rect CreateCastingArea() const;
    Rect CreateAttackArea(Rect castingArea) const;
    /// Sets the area from the server's values, in hundredths.
    void CreateRectArea(int left, int top, int right, int bottom, Vector2 rectPos, HORIZONTALINPUT serverDir);
    void Aim(HORIZONTALINPUT direction); // also sets the monster's speed for this type of attack

    void PlaySkillEffect(eStartType startType) const;
    void StopSkillEffect(bool destroy) const;
    void PlaySkillAreaEffect() const;
    void StopSkillAreaEffect() const;

private:
    Ref<EffectPlayer> CreateEffect(const EffectGroupData& row) const;

    Ref<MonsterAI> monAI;
    std::vector<Ref<EffectPlayer>> effectPlayerList; // one for each row of the record; null without an anchor
    int atkAreaEffectID = -1;
};
