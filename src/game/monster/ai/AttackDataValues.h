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

/// One of a monster's five attacks: when it was used, where it lands this time, and its effects.
class AttackDataValues {
public:
    AttackDataValues() = default;
    AttackDataValues(MonsterAI& monAI, const MonsterSkillGameData& record); // it starts cooling

    const MonsterSkillGameData* dat = nullptr;
    double recentAtkTime = 0; // real time
    Rect curAtkArea;          // in the world; mirrored ones have a negative width
    HORIZONTALINPUT curAtkDir = HORIZONTALINPUT::RIGHT;
    float curAtkMoveSpeed = 0;

    bool needCasting() const;
    bool isCoolTime() const;
    bool isSatisfied_hpRequirement() const;
    bool isInAtkRange(); // also aims it

    Rect CreateCastingArea() const;
    Rect CreateAttackArea(Rect castingArea) const;
    /// Aims it as the server says, in hundredths.
    void CreateRectArea(int left, int top, int right, int bottom, Vector2 rectPos, HORIZONTALINPUT serverDir);
    void Aim(HORIZONTALINPUT direction); // with the speed of its kind

    void PlaySkillEffect(eStartType startType) const;
    void StopSkillEffect(bool destroy) const;
    void PlaySkillAreaEffect() const;
    void StopSkillAreaEffect() const;

private:
    Ref<EffectPlayer> CreateEffect(const EffectGroupData& row) const;

    Ref<MonsterAI> monAI;
    std::vector<Ref<EffectPlayer>> effectPlayerList; // one for each of the record's rows; absent without an anchor
    int atkAreaEffectID = -1;
};
