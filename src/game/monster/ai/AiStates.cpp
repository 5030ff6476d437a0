#include "game/monster/ai/AiStates.h"

#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/Channel.h"
#include "game/hub/FightResults.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterAnimation.h"
#include "game/monster/body/MonsterAttack.h"
#include "game/monster/body/MonsterBuff.h"
#include "game/monster/body/MonsterEffect.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"
#include "game/monster/body/MonsterSound.h"
#include "game/monster/display/FieldMonsterUI.h"
#include "ground/data/tables/constants/Limits.h"
#include "ground/data/tables/skills/EffectGroupData.h"
#include "ground/data/tables/skills/SkillTypes.h"
#include "user/character/OwnData.h"

using enum eAiStateType;

AiState_Base::AiState_Base(MonsterAI& monAI, float moveSpeed, float stateTime, eAiStateType nextState)
    : monAI(monAI), nextState(monAI.IsServerControlled() ? NONE : nextState), baseMoveSpeed(moveSpeed),
      syncMoveSpeed(moveSpeed) {
    SetTotalStateTime(monAI.IsServerControlled() ? monAI.serverAIDatas.stateTotalTime : stateTime);
}

bool AiState_Base::StateTimer() {
    if (totalStateTime > 0) {
        curStateTime -= Clock::UnscaledDeltaTime();
        if (curStateTime <= 0) OnTimeOut();
    }
    return monAI.aiState.get() == this;
}

void AiState_Base::OnTimeOut() {
    if (nextState != NONE) monAI.SetAiStateType(nextState);
}

void AiState_Base::CalcSyncSpeed() {
    monAI.monsterMovement->GetSyncSpeed(monAI.syncDis.targetPos, totalStateTime, baseMoveSpeed, syncMoveSpeed,
                                        syncAnimSpeed);
}

namespace {

void Steer(MonsterAI& monAI, const TargetDistance& to, float moveSpeed, float animSpeed) {
    monAI.SetInput(to.horzDir(), to.vertDir(), moveSpeed, animSpeed);
}

/// After spawning or respawning: the monster walks to its place, and can't be hit.
class AiState_WaitTime : public AiState_Base {
public:
    AiState_WaitTime(MonsterAI& monAI, float seconds)
        : AiState_Base(monAI, monAI.monsterDatas.aiMoveSpeed(), seconds, PATROL) {}

    void Update() override {
        if (StateTimer()) CalcSyncSpeed();
    }
    void FixedUpdate() override { Steer(monAI, monAI.syncDis, syncMoveSpeed, syncAnimSpeed); }
};

/// The monster has given up a fight: it heals and walks back home.
class AiState_GiveUp : public AiState_WaitTime {
public:
    explicit AiState_GiveUp(MonsterAI& monAI) : AiState_WaitTime(monAI, MonsterAI::GIVE_UP_TIME) {}

    void Start() override {
        monAI.monsterHealth->SetHP_Max();
        monAI.curAtkData().StopSkillEffect(false);
        monAI.broadCast_GiveUp();
        monAI.aggro.RemoveAggro(monAI);
    }
    void FixedUpdate() override { Steer(monAI, monAI.syncDis, monAI.monsterMovement->MBaseSpeed, 1); }
};

/// The monster does one step of its patrol, while watching out for the hero.
class AiState_Patrol : public AiState_Base {
public:
    explicit AiState_Patrol(MonsterAI& monAI)
        : AiState_Base(monAI, monAI.monsterDatas.aiMoveSpeed(), monAI.monsterMovement->nPatternDatas.StateTime(),
                       PATROL) {}

    void Start() override {
        CalcSyncSpeed();
        Steer(monAI, monAI.syncDis, syncMoveSpeed, syncAnimSpeed);
    }
    void Update() override {
        if (!StateTimer() || !SearchEnemy()) return;
        searchCompleted = monAI.broadCast_Aggro();
        if (searchCompleted && monAI.aggro.isExist()) monAI.SetAiStateType(CHASE);
    }

private:
    static constexpr float farthestAstray = 3;

    void OnTimeOut() override {
        const MonsterDataValues& data = monAI.monsterDatas;
        const bool leftItsLine =
            !data.flies() && data.spawnATR() != -1 && monAI.CharacterState().currentATRLine() != data.spawnATR();
        if (monAI.syncDis.adX > farthestAstray || leftItsLine) monAI.monsterMovement->SetToPatternPosition();
        AiState_Base::OnTimeOut();
    }

    bool SearchEnemy() const {
        const MonsterDataValues& data = monAI.monsterDatas;
        if (searchCompleted || data.ai_MonsterTargetType != MonsterTargetType::Aggressive) return false;
        if (monAI.playerDis.isNull || monAI.playerDis.SqrD > data.searchRadius()) return false;
        if (OwnChannel().isWaitingResponse) return false;
        const auto own = OwnCharacter();
        if (!own || own->CharacterState().isDying || !own->playerMovement->IsOnLand()) return false;
        if (!data.isFieldNormal()) return true;
        return own->CurrentCharacterData()->Level() <= data.level() + MonsterAI::AVOID_LEVEL_DIF &&
               std::ssize(MonsterSpawnManager::Instance()->playerAggroList) <= Constants::MonsterAggroLimit;
    }

    bool searchCompleted = false;
};

class AiState_Chase : public AiState_Base {
public:
    explicit AiState_Chase(MonsterAI& monAI)
        : AiState_Base(monAI, monAI.monsterDatas.aiChaseSpeed(), monAI.monsterDatas.aiChaseGiveUpTime(),
                       monAI.aggro.isPlayerMine() ? GIVE_UP : NONE) {}

    void Start() override {
        if (monAI.IsServerControlled()) CalcSyncSpeed();
    }
    void Update() override {
        if (!StateTimer() || monAI.IsServerControlled()) return;
        if (monAI.aggro.isExist() && !monAI.aggro.isPlayerMine()) return; // the client of the target's player decides
        if (!monAI.aggro.isExist() || !CheckAggroCondition()) OnTimeOut();
        else if (CheckAttackCondition()) monAI.SetAiStateType(monAI.curAtkData().needCasting() ? CASTING : ATTACK);
    }
    void FixedUpdate() override {
        if (monAI.IsServerControlled() && !IsTimeOut())
            return Steer(monAI, monAI.syncDis, syncMoveSpeed, syncAnimSpeed);
        if (monAI.monsterDatas.flies() && IsTimeOut()) { // flying monsters swoop down
            monAI.MeasureAggroDistance();
            return Steer(monAI, monAI.aggroDis, 2 * syncMoveSpeed, syncAnimSpeed);
        }
        Steer(monAI, monAI.aggroDis, CheckCanMoveToAggro() ? syncMoveSpeed : 0, syncAnimSpeed);
    }

private:
    void OnTimeOut() override {
        AiState_Base::OnTimeOut();
        if (!monAI.IsServerControlled()) return;
        baseMoveSpeed = syncMoveSpeed = monAI.monsterDatas.aiMoveSpeed();
        syncAnimSpeed = 1;
    }

    /// False if the target is dying, or too far away and on different ground.
    bool CheckAggroCondition() const {
        const PlayerCharacterInit& target = *monAI.aggro.playerInit;
        if (target.CharacterState().isDying) return false;
        if (monAI.playerDis.SqrD <= 2 * monAI.monsterDatas.searchRadius()) return true;
        const int line = monAI.CharacterState().currentATRLine(), theirs = target.CharacterState().currentATRLine();
        return !target.playerMovement->IsOnLand() || line == theirs || line == 0 || theirs == 0;
    }

    bool CheckCanMoveToAggro() const {
        if (monAI.aggroDis.SqrD <= monAI.monsterDatas.normalAttackRange()) return false;
        if (monAI.monsterDatas.flies()) return true;
        switch (monAI.aggroDis.horzDir()) {
        case HORIZONTALINPUT::LEFT: return !monAI.monsterMovement->isOnLeftBoundary();
        case HORIZONTALINPUT::RIGHT: return !monAI.monsterMovement->isOnRightBoundary();
        default: return false;
        }
    }

    /// Selects the first attack that can be used now.
    bool CheckAttackCondition() {
        const CharacterStateContainer& state = monAI.CharacterState();
        if (state.attackCounter != 0) return false;
        for (int i = 0; i < std::ssize(monAI.atkDatas); i++) {
            AttackDataValues& slot = monAI.atkDatas[static_cast<size_t>(i)];
            if (!slot.dat->canUse || slot.isCoolTime() || (slot.dat->isSkill && state.skillCounter != 0)) continue;
            if (!slot.isSatisfied_hpRequirement() || !slot.isInAtkRange()) continue;
            monAI.curSkillNum = i;
            slot.recentAtkTime = Clock::RealTime();
            return true;
        }
        return false;
    }
};

/// The base of casting and attacking. With a length of 0, they end in the next frame.
class AiState_Striking : public AiState_Base {
protected:
    AiState_Striking(MonsterAI& monAI, float moveSpeed, float seconds, eAiStateType next)
        : AiState_Base(monAI, moveSpeed, std::max(seconds, 0.0001f), next), atkData(monAI.curAtkData()) {}

    void Strike(eStartType effects) {
        monAI.CharacterState().isAttacking = true;
        monAI.monsterHealth->battleState = BattleStates::Attacking;
        monAI.monsterAnimation->PlayAttackAnimation(monAI.curSkillNum);
        atkData.PlaySkillEffect(effects);
    }

    AttackDataValues& atkData;
};

class AiState_Casting : public AiState_Striking {
public:
    explicit AiState_Casting(MonsterAI& monAI)
        : AiState_Striking(monAI, 0, monAI.curAtkData().dat->castingStateTime,
                           monAI.aggro.isPlayerMine() ? ATTACK : CHASE) {}

    void Start() override {
        Strike(eStartType::OnCasting);
        monAI.CharacterState().isBattleMode = true;
        monAI.monsterSound->PlaySkillCast(atkData.dat->id);
        if (const auto plate = Plate()) plate->StartCasting(totalStateTime);
        atkData.PlaySkillAreaEffect();
        monAI.broadCast_Casting(*atkData.dat);
        Alert(BattleDisplay::eScreenAlertType::BOSS_SKILL_USE);
        monAI.SetInput(atkData.curAtkDir, VERTICALINPUT::NONE, 0, 1);
    }
    void End() override {
        if (curStateTime > 0) Alert(BattleDisplay::eScreenAlertType::BOSS_SKILL_CANCEL_SUCCESS);
        if (const auto plate = Plate()) plate->StopCasting();
        monAI.CharacterState().isBattleMode = false;
        atkData.StopSkillAreaEffect();
    }

private:
    Ref<FieldMonsterUI> Plate() const {
        if (!monAI.charUIManager->monsterFieldUI) monAI.charUIManager->Init(Ref(&monAI));
        return monAI.charUIManager->monsterFieldUI;
    }
    void Alert(BattleDisplay::eScreenAlertType alert) const {
        if (atkData.dat->attackType == eMonsterAttackType::ALL_TARGET_RANGE_ATTACK)
            BattleDisplay::Instance()->bd_OnScreenAlert.Play(alert);
    }
};

class AiState_Attack : public AiState_Striking {
public:
    explicit AiState_Attack(MonsterAI& monAI)
        : AiState_Striking(monAI, monAI.curAtkData().curAtkMoveSpeed, monAI.curAtkData().dat->attackStateTime, CHASE) {}

    void Start() override {
        Strike(eStartType::OnAttack);
        if (atkData.dat->isSkill) { // a normal attack is reported when its clip reaches the hit
            if (monAI.aggro.isPlayerMine()) monAI.monsterAttack->broadCast_Attack(monAI, atkData.dat->id);
            monAI.monsterEffect->OnSkill();
        }
        monAI.OnAttack();
    }
    void FixedUpdate() override {
        const bool dashes = atkData.dat->attackType == eMonsterAttackType::DASH_ATTACK;
        monAI.SetInput(atkData.curAtkDir, VERTICALINPUT::NONE, dashes ? syncMoveSpeed : 0, dashes ? syncAnimSpeed : 1);
    }
};

class AiState_Dead : public AiState_Base {
public:
    explicit AiState_Dead(MonsterAI& monAI) : AiState_Base(monAI, 0, 0, NONE) {}

    void Start() override {
        MonsterSound::PlayBossDeath(monAI.createDatas.bossSounds);
        monAI.CharacterState().isDying = true;
        monAI.monsterAttack->attackDamageManager->PlayAllAttackDamage();
        monAI.charUIManager->SetState(false);
        monAI.prefabDatas.modelGO->SetLocalScale({1, 1, 1});
        const auto atEnd = [&monAI = monAI, self = std::weak_ptr(monAI.aiState)] {
            // unless the monster has already respawned
            if (!self.expired()) monAI.monsterAnimation->onDeadAnimEnd.Execute(monAI);
        };
        monAI.monsterAnimation->PlayMonsterDeadAnimation(
            atEnd, monAI.monsterDatas.monsterAIType() == MonsterAIType::FIELD_RAID_BOSS);

        monAI.monsterHealth->SetHP(0);
        monAI.curAtkData().StopSkillAreaEffect();
        monAI.aggro.RemoveAggro(monAI);
        monAI.curAtkData().StopSkillEffect(false);
        monAI.monsterBuff->Clear();
        monAI.monsterHealth->Reset();
        monAI.OnDeath();
        FightResults::Process_MonsterDeathInfo(monAI.monsterKey());
    }
};

/// The monster is invisible until its respawn time is over or the server respawns it.
class AiState_Respawning : public AiState_Base {
public:
    explicit AiState_Respawning(MonsterAI& monAI) : AiState_Base(monAI, 0, 0, WAIT_TIME) {}

    void Start() override {
        monAI.CharacterState().isDying = true;
        monAI.prefabDatas.SetCharActive(monAI, false, 0);
    }
    void End() override {
        monAI.monsterHealth->SetHP_Max();
        monAI.monsterBuff->Init(monAI);
        if (!monAI.IsServerControlled()) {
            monAI.monsterMovement->nPatternDatas.SetCurPatternCount();
            monAI.monsterMovement->SetToPatternPosition();
        }
        monAI.CharacterState().isDying = false;
        monAI.monsterEffect->OnSpawn();
        monAI.Appear();
    }
};

std::shared_ptr<AiState_Base> MakeState(MonsterAI& monAI, eAiStateType type, bool wasServerControlled) {
    switch (type) {
    case WAIT_TIME:
        return std::make_shared<AiState_WaitTime>(monAI, wasServerControlled
                                                             ? monAI.monsterDatas.waitTime()
                                                             : monAI.monsterMovement->nPatternDatas.StateTime());
    case GIVE_UP: return std::make_shared<AiState_GiveUp>(monAI);
    case PATROL: return std::make_shared<AiState_Patrol>(monAI);
    case CHASE: return std::make_shared<AiState_Chase>(monAI);
    case CASTING: return std::make_shared<AiState_Casting>(monAI);
    case ATTACK: return std::make_shared<AiState_Attack>(monAI);
    case DEAD: return std::make_shared<AiState_Dead>(monAI);
    case RESPAWNING: return std::make_shared<AiState_Respawning>(monAI);
    default: return std::make_shared<AiState_Base>(monAI, 0, 0, NONE);
    }
}

} // namespace

void MonsterAI::SetAiStateType(eAiStateType type) {
    if (const auto old = aiState) old->End();
    aiStateType = type;
    characterState->isAttacking = false;
    if (type == WAIT_TIME || type == PATROL) monsterMovement->nPatternDatas.SetCurPatternCount();
    if (type == PATROL) GetEnemyDistance();

    const bool wasServerControlled = IsServerControlled();
    if (createDatas.broadCastType == eI_BroadCastType::HYBRID)
        aiControlType =
            type == CHASE || type == CASTING || type == ATTACK ? eAiControlType::SERVER : eAiControlType::CLIENT;
    const auto state = aiState = MakeState(*this, type, wasServerControlled);
    monsterEffect->ChangeColor();
    state->Start();
}
