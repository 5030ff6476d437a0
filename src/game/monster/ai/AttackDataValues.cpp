#include "game/monster/ai/AttackDataValues.h"

#include "engine/Rects.h"
#include "game/character/combat/hits/GamePhysics2DUtility.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterEffect.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/data/tables/skills/SkillTypes.h"

using GamePhysics2DUtility::CreateMonSkillRect;

static constexpr float dashFactor = 8; // a dash is this many times faster than a chase

AttackDataValues::AttackDataValues(MonsterAI& owner, const MonsterSkillGameData& record)
    : dat(&record), recentAtkTime(Clock::RealTime()), monAI(&owner) {
    atkAreaEffectID = owner.monsterEffect->Init_SkillEffectArea(record.skillAreaEffect);
    for (const EffectGroupData* row : record.effectGroupDataList) effectPlayerList.push_back(CreateEffect(*row));
}

bool AttackDataValues::needCasting() const { return dat->isSkill && dat->coolTime > 0; }
bool AttackDataValues::isCoolTime() const { return recentAtkTime + dat->coolTime > Clock::RealTime(); }

bool AttackDataValues::isSatisfied_hpRequirement() const {
    const MonsterHealth& health = *monAI->monsterHealth;
    return dat->hpRate * static_cast<float>(health.MaxHP()) >= static_cast<float>(health.HP());
}

// Aiming.

void AttackDataValues::Aim(HORIZONTALINPUT direction) {
    curAtkDir = direction;
    curAtkMoveSpeed =
        dat->attackType == eMonsterAttackType::DASH_ATTACK ? dashFactor * monAI->monsterMovement->MChaseSpeed : 0;
}

bool AttackDataValues::isInAtkRange() {
    curAtkArea = {};
    curAtkDir = HORIZONTALINPUT{monAI->CharacterState().facingDirection};
    curAtkMoveSpeed = 0;
    if (!monAI->aggro.isExist()) return false;

    if (!dat->isSkill) {
        if (monAI->aggroDis.isNull || monAI->aggroDis.SqrD > monAI->monsterDatas.normalAttackRange()) return false;
        curAtkDir = monAI->aggroDis.horzDir();
        return true;
    }
    const Rect reach = CreateCastingArea();
    if (!GamePhysics2DUtility::RectCollision(reach, monAI->aggro.playerInit->playerHealth->HitAreaWorldCoord()))
        return false;
    curAtkArea = CreateAttackArea(reach);
    Aim(monAI->Object().Position().x > CenterOf(curAtkArea).x ? HORIZONTALINPUT::LEFT : HORIZONTALINPUT::RIGHT);
    return true;
}

Rect AttackDataValues::CreateCastingArea() const {
    const int facing = monAI->CharacterState().facingDirection < 0 ? -1 : 1;
    return CreateMonSkillRect(dat->atkRectLeft * facing, dat->atkRectRight * facing, dat->atkRectTop, dat->atkRectBot,
                              monAI->Object().Position());
}

Rect AttackDataValues::CreateAttackArea(Rect castingArea) const {
    using enum eMonsterAttackType;
    if (dat->attackType == NONE) return {};
    if (dat->attackType != TARGET_RANGE_ATTACK) return castingArea;
    return CreateMonSkillRect(dat->dmgRectX, -dat->dmgRectX, dat->atkRectTop, 0,
                              monAI->aggro.playerInit->Object().Position());
}

void AttackDataValues::CreateRectArea(int left, int top, int right, int bottom, Vector2 rectPos,
                                      HORIZONTALINPUT serverDir) {
    using enum eMonsterAttackType;
    const eMonsterAttackType type = dat->attackType;
    const bool hasArea = type >= ONE_SIDE_ATTACK && type <= DASH_ATTACK;
    const Vector3 origin = type == TARGET_RANGE_ATTACK ? Vector3{} : Vector3{rectPos.x, rectPos.y};
    curAtkArea = hasArea ? CreateMonSkillRect(left, right, top, bottom, origin) : Rect{};
    if (type != DUAL_SIDE_ATTACK && type != DASH_ATTACK) return Aim(serverDir);
    Aim(left == dat->atkRectLeft ? HORIZONTALINPUT::RIGHT : HORIZONTALINPUT::LEFT);
}

// Effects.

Ref<EffectPlayer> AttackDataValues::CreateEffect(const EffectGroupData& row) const {
    const auto effects = EffectManager::Instance();
    const bool isBound = row.eCreate_type() == eEffectGroupCreateType::BIND_TO_CHAR;
    Ref<SceneObject> anchor;
    if (row.eCreate_type() == eEffectGroupCreateType::WORLD) anchor = effects->worldEffectRoot;
    if (isBound && row.eRotate_type() == eEffectGroupRotateType::Unchangeable) anchor = monAI->prefabDatas.effectRoot;
    if (isBound && row.eRotate_type() == eEffectGroupRotateType::Changeable)
        anchor = monAI->prefabDatas.GetEffectRoot(row.ePosition_type());

    const auto effect = anchor ? effects->CreateEffect(row.resource_name, false, false, anchor) : nullptr;
    if (!effect) return nullptr;
    effect->SetEffectObjectRotation(isBound ? Quaternion::Euler(0, -90, 0) : Quaternion{});
    effect->PresetEffectValues(1, static_cast<float>(row.scale) * 0.01f);
    return effect;
}

void AttackDataValues::PlaySkillEffect(eStartType startType) const {
    for (size_t i = 0; i < effectPlayerList.size(); i++) {
        const EffectGroupData& row = *dat->effectGroupDataList[i];
        const Ref<EffectPlayer> effect = effectPlayerList[i];
        const auto anchor = monAI->prefabDatas.GetEffectRoot(row.ePosition_type());
        if (!effect || !anchor || row.eStart_type() != startType) continue;
        Vector3 position, angles;
        EffectGroupDataManager::GetTransformData(row, monAI->Object().Position(), anchor->Position(),
                                                 {CenterOf(curAtkArea).x, curAtkArea.Top(), monsterDepth}, curAtkDir,
                                                 position, angles, false);
        effect->Object().SetLocalPosition(position);
        effect->Object().SetLocalRotation(Quaternion::Euler(angles.x, angles.y, angles.z));
        effect->Play();
    }
}

void AttackDataValues::StopSkillEffect(bool destroy) const {
    for (const auto& effect : effectPlayerList)
        if (effect) effect->StopEffect(destroy);
}

void AttackDataValues::PlaySkillAreaEffect() const {
    monAI->monsterEffect->Activate_AreaFloor(atkAreaEffectID, std::fabs(curAtkArea.width),
                                             {CenterOf(curAtkArea).x, curAtkArea.Top()});
}

void AttackDataValues::StopSkillAreaEffect() const { monAI->monsterEffect->HideAreaFloors(); }
