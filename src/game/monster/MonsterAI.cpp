#include "game/monster/MonsterAI.h"

#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/character/player/CharacterUI.h"
#include "game/hub/FightResults.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/body/MonsterAnimation.h"
#include "game/monster/body/MonsterAttack.h"
#include "game/monster/body/MonsterBuff.h"
#include "game/monster/body/MonsterEffect.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"
#include "game/monster/body/MonsterSound.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/monster/display/RaidBossUI.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "user/character/BuffTimeData.h"

COMPONENT(MonsterAI);

void MonsterAI::NameFields(Fields& f) {
    f("monsterBuff", monsterBuff);
    f("monsterHealth", monsterHealth);
    f("monsterEffect", monsterEffect);
    f("monsterMovement", monsterMovement);
    f("monsterAnimation", monsterAnimation);
    f("charUIManager", charUIManager);
    f("monsterSound", monsterSound);
    f("monsterAttack", monsterAttack);
    f("modelRoot", prefabDatas.modelRoot);
    f("uiRoot", prefabDatas.uiRoot);
    f("effectRoot", prefabDatas.effectRoot);
    f("sfxRoot", prefabDatas.sfxRoot);
}

void MonsterAI::OnWake() {
    characterState->faction = Faction::Monster;
    monsterMovement->SetStateContainer(characterState);
    monsterHealth->CharacterState = characterState;
    CustomUtils::SetLayerRecursively("3DObjects", &Object());
}

int MonsterAI::monsterKey() const { return characterState->characterID; }

int MonsterAI::Init(int key, int startRandSeed) {
    monsterHealth->id = characterState->characterID = key;
    endRandSeed = startRandSeed;

    createDatas = MonsterCreateDataValues::Of(monsterDatas.monsterAIType(), monsterDatas.isEpic());
    aiControlType = createDatas.controlType;
    aiGradeType = createDatas.gradeType;
    using enum AttackDamageManager::JudgementType;
    monsterAttack->SetupAttackDamageManager(*monsterHealth, createDatas.ServerFights() ? DamageFirst : RequestFirst);
    monsterAnimation->playHitAnim = aiGradeType == eAiGradeType::NORMAL ? PlayHitAnim_DEFAULT : PlayHitAnim_NONE;
    const I_OnDeadAnimEnd deadAnimEnds[] = {OnDeadAnimEnd_DEFAULT, OnDeadAnimEnd_DESTROY, OnDeadAnimEnd_LOCAL_DESTROY};
    monsterAnimation->onDeadAnimEnd = deadAnimEnds[static_cast<int>(createDatas.onDeadAnimEnd)];
    if (IsServerControlled()) serverAIDatas.Init(Object().Position().XY());
    MonsterSound::PlayBossAppear(createDatas.bossSounds);

    aiStateType = eAiStateType::INIT;
    InitParts();
    SetAiStateType(eAiStateType::WAIT_TIME);
    return endRandSeed;
}

void MonsterAI::InitParts() {
    prefabDatas.Init(monsterDatas.monsterSpawnData->monsterPrefab);
    monsterDatas.SetAIData(*this);
    const auto config = prefabDatas.modelConfig;
    monsterAnimation->Init(prefabDatas.modelAnimation, config ? config->animationClips : MonsterAnimation::Clips{});
    monsterHealth->Init(*this);
    monsterMovement->InitMonster(*this);
    monsterEffect->Init(*this);
    InitAtkDatas();
    monsterBuff->Init(*this);
    monsterSound->Init(*this);
    modelAnimationHit = prefabDatas.modelGO->Add<AnimationHit>();
    modelAnimationHit->OnDoHit.Add(this, &MonsterAI::OnDoHit);
    Appear();

    GetEnemyDistance();
    interval = monsterMovement->nPatternDatas.minStateTime;
    nextUpdateTime = Clock::Time() + interval;
}

void MonsterAI::Appear() {
    prefabDatas.SetCharActive(*this, true, aiGradeType == eAiGradeType::NORMAL ? 0 : bossEntranceTime);
}

void MonsterAI::InitAtkDatas() {
    for (size_t i = 0; i < atkDatas.size(); i++) atkDatas[i] = {*this, monsterDatas.monsterAIData->skillDatas[i]};
}

int MonsterAI::GetSkillNum(int skillID) const {
    for (size_t i = 0; i < atkDatas.size(); i++)
        if (atkDatas[i].dat->canUse && atkDatas[i].dat->id == skillID) return static_cast<int>(i);
    return 0;
}

// Each frame. A state may replace itself while it runs, so these functions keep a copy of its pointer.

void MonsterAI::OnFixedStep() {
    if (StopUpdate || !aiState) return;
    std::shared_ptr(aiState)->FixedUpdate();
    monsterMovement->OnFixedUpdate();
}

void MonsterAI::OnFrame() {
    if (!aiState) return;
    if (StopUpdate) {
        const TargetDistance& target = aggro.isExist() ? aggroDis : syncDis;
        return SetInput(target.horzDir(), target.vertDir(), 0, 1);
    }
    std::shared_ptr(aiState)->Update();
    monsterMovement->OnUpdate();
}

void MonsterAI::OnLateFrame() {
    if (nextUpdateTime >= Clock::Time()) return;
    nextUpdateTime = Clock::Time() + interval;
    GetEnemyDistance();
}

void MonsterAI::SetInput(HORIZONTALINPUT h, VERTICALINPUT v, float moveSpeed, float animSpeed) {
    MonsterMovement& movement = *monsterMovement;
    const bool flies = monsterDatas.flies();
    movement.SetInput(h, flies ? v : VERTICALINPUT::NONE, moveSpeed);

    const bool runs = (h != HORIZONTALINPUT::NONE && moveSpeed != 0) || aiStateType == eAiStateType::CASTING;
    if (runs && characterState->CanMove()) monsterAnimation->PlayMonsterRunAnimation(animSpeed);
    else monsterAnimation->PlayIdleAnimation(1);

    // A monster at full falling speed must have fallen through the ground: put it back.
    if (flies || characterState->movementState != MovementStates::Air) return;
    if (movement.CurrentFallingSpeed() != movement.movementValues.maxFallSpeed) return;
    if (!IsServerControlled()) movement.SetToPatternPosition();
    else if (serverAIDatas.cur_ServerAIState != ServerAI_State::NONE)
        movement.SetToPosition(serverAIDatas.nextPos.x, serverAIDatas.nextPos.y);
}

// Attacks.

void MonsterAI::OnHit(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    const bool isCasting = aiStateType == eAiStateType::CASTING;
    monsterHealth->SetHP_Reduce(victim.damageAmount);
    startKnockBack(attacker);
    monsterSound->PlayHit(attacker.isPlayerMine(), victim.isCrit, victim.isDead, isCasting);
    monsterEffect->StartColorChangeOnHit(MonsterEffect::colorChangeOnHitDuration, 1);
    monsterAnimation->playHitAnim.Execute(*monsterAnimation, victim.isDead, isCasting);
    const auto hud = BattleFieldUI::Instance();
    // A boss's bar stays until the end of the fight, and a miss may not have started one.
    const bool isMissedBoss = victim.isDodge && aiGradeType != eAiGradeType::NORMAL;
    if (hud->monsterHealthUI && !isMissedBoss)
        hud->monsterHealthUI->HandleOnMonsterHit(attacker.isPlayerMine(), this);
    if (hud->raidBossUI) hud->raidBossUI->OnBossHit(attacker.id, this, victim.damageAmount);
    if (characterState->isDying) return;

    if (!createDatas.ServerFights()) SetNewAggro(eAiStateType::CHASE, attacker.id, 0);
    if (victim.isDead) {
        SetAiStateType(eAiStateType::DEAD);
        addKillCount(attacker);
        monsterEffect->OnDead(attacker, victim);
        return;
    }
    if (monsterHealth->HP() > 0) monsterHealth->OnHit();
    ShowTaunt(attacker.skillID);
}

void MonsterAI::ShowTaunt(int skillID) {
    const SkillData* skill = SkillDataManager::Instance()->GetData_SkillData(skillID);
    if (!skill || !skill->IsTauntSkill()) return;
    if (const BuffGameData* buff = CommonUtil::GetShownBuff(skillID))
        monsterBuff->AddBuffEffect(std::make_shared<BuffTimeData>(buff, buff->duration));
}

void MonsterAI::OnDoHit() {
    const MonsterSkillGameData& attack = *curAtkData().dat;
    if (attack.isSkill) return; // skills are reported when they start
    const bool strikesUs = aggro.isPlayerMine() && characterState->isAttacking && aiStateType == eAiStateType::ATTACK;
    if (createDatas.ServerFights() || strikesUs) monsterAttack->broadCast_Attack(*this, attack.id);
}

void MonsterAI::OnDestroy() {
    if (isQuitting || !aiState) return;
    MonsterSound::StopBossMusic(createDatas.bossSounds);
    for (const AttackDataValues& slot : atkDatas) slot.StopSkillEffect(true);
    FightResults::Process_MonsterDeathInfo(monsterKey());
}
