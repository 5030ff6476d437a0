#include "game/character/combat/attacks/ACharacterAttack.h"

#include "engine/Clock.h"
#include "game/character/combat/attacks/ChargeSkillProcesses.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/combat/hits/AttackDamageManager.h"
#include "game/character/combat/hits/CheckHitData.h"
#include "game/character/combat/hits/GamePhysics2DUtility.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/GameScene_Base.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/tables/skills/SkillExtraData.h"
#include "ground/net/wire/MovementPacket.h"
#include "user/character/OwnData.h"

using enum eAttackProtocolType;

constexpr float reserveDelay = 0.3f;  // input is ignored for this long after an attack starts
constexpr float shortestCast = 0.01f; // a shorter time counts as no casting time

Ref<ACharacterAttack> ACharacterAttack::OfPlayer() {
    const auto own = OwnCharacter();
    return own ? own->playerAttack : nullptr;
}

void ACharacterAttack::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    CharacterState = root->characterState;
    attackDamageManager =
        std::make_shared<AttackDamageManager>(root->playerHealth, AttackDamageManager::JudgementType::RequestFirst);
    root->playerMovement->OnEnterAirborne.Add(this, [this] { jumpAttacked = false; });
    root->playerHealth->OnDeath.Add(this, &ACharacterAttack::HandleOnPlayerDeath);
}

void ACharacterAttack::InitAttackEventHandle() {
    AttackHitManager& timelines = attackHitManager;
    if (!timelines.OnCheckHit.Empty()) return;
    timelines.OnCheckHit.Add(this, &ACharacterAttack::OnCheckHitEvent);
    timelines.OnDoHit.Add(this, &ACharacterAttack::OnDoHit);
    timelines.OnCheckAndDoHit.Add(this, [this](AttackHit& hit) {
        OnCheckHitEvent(hit);
        OnDoHit(hit);
    });
    timelines.OnAttackContinue.Add(this, &ACharacterAttack::OnAttackContinue);
    timelines.OnSkillConnect.Add(this, &ACharacterAttack::OnSkillConnect);
}

void ACharacterAttack::OnUpdate() {
    ProcessAttackInput();
    AttackProcess();
}

bool ACharacterAttack::AttackFinished() const { return attackEndTime < Clock::Time(); }

bool ACharacterAttack::CanReserveInput() const {
    return Clock::Time() > attackStartTime + reserveDelay && !AttackCharging();
}

bool ACharacterAttack::canConnectAttack() const {
    return currentAttackHit && currentAttackHit->CanAttackConnect &&
           Clock::Time() >= currentAttackHit->attackConnectTime;
}

bool ACharacterAttack::ValidMovementState() const {
    const MovementStates state = CharacterState->movementState;
    return state != MovementStates::None && state != MovementStates::Climb;
}

// Input.

void ACharacterAttack::ProcessAttackInput() {
    if (ProcessChargeInput()) return;
    const bool wasYielding = std::exchange(isYieldingNormalAttack, false);
    if ((attackInput || wasYielding) && ValidMovementState()) NormalAttack();
    CharacterState->isCharging = false;
}

void ACharacterAttack::RequestUseNormalAttack() {
    if (ValidMovementState() && !AttackCharging() && !isYieldingNormalAttack) NormalAttack();
}

ACharacterAttack::Slot ACharacterAttack::ComboStep(int step) const {
    return step < std::ssize(attackComboData) ? attackComboData[static_cast<size_t>(step)] : nullptr;
}

void ACharacterAttack::NormalAttack() {
    if (!jumpAttackData) return;
    const bool inCombo = currentAttack && currentAttack->attackGroup->IsComboStep();
    if (currentAttack && !AttackFinished()) {
        if (!inCombo || SkillAt(reservedAttackIndex)) return; // a queued skill comes before the next step of the combo
        if (!canConnectAttack()) {
            if (CanReserveInput() && !reservedAttack()) ReserveAttack(attackComboCounter + SkillSlots);
        } else if (IsComboReserved()) {
            UseReserveAttack();
        } else {
            Attack(ComboStep(attackComboCounter), true);
        }
    } else if (reservedAttack()) {
        UseReserveAttack();
    } else if (inCombo && canConnectAttack()) {
        Attack(ComboStep(attackComboCounter), true);
    } else {
        attackComboCounter = 0;
        if (!IsJumping()) Attack(ComboStep(0), false);
        else if (!std::exchange(jumpAttacked, true)) Attack(jumpAttackData, false);
    }
}

bool ACharacterAttack::ClickPetSkill(int index) {
    const Slot skill = petSkillData(index);
    if (!skill || skill->Skill().eSkillType() == SkillType::PASSIVE) return false;
    return playerInit->playerHealth->GetCurrentEnergy() >= skill->attackGroup->skillCost && UseSkill(index);
}

bool ACharacterAttack::ClickJobSkill(int nIndex) { return HasJobSkill(nIndex) && UseSkill(nIndex + PetSlots); }

bool ACharacterAttack::UseSkill(int index) {
    const Slot skill = SkillAt(index);
    if (!skill->CanUse() || AttackCharging() || !ValidMovementState()) return false;
    const bool airborne = IsJumping() || playerInit->playerMovement->DirectJumpInput();
    if (airborne && skill->Skill().eSkillUsageType() != SkillUsageType::SKY) return false;

    if (AttackFinished()) Attack(skill, false);
    else if (canConnectSkill) Attack(skill, true);
    else if (CanReserveInput()) ReserveAttack(index);
    else return false;
    return true;
}

ACharacterAttack::Slot ACharacterAttack::reservedAttack() const {
    return IsComboReserved() ? ComboStep(reservedAttackIndex - SkillSlots) : SkillAt(reservedAttackIndex);
}

void ACharacterAttack::ReserveAttack(int index) {
    reservedAttackIndex = index;
    OnReserveSkill(reservedAttack());
}

void ACharacterAttack::UseReserveAttack() {
    if (ValidMovementState() && !AttackCharging()) Attack(reservedAttack(), true);
}

// Starting attacks.

void ACharacterAttack::Begin(const Slot& data) {
    currentAttack = data;
    CharacterState->isAttacking = true;
    attackStartTime = Clock::Time();
    attackEndTime = attackStartTime + data->attackGroup->skillDuration;
}

void ACharacterAttack::Attack(Slot data, bool isReserve) {
    if (!data || !CharacterState->CanAttack() || (!isReserve && !AttackFinished())) return;
    const PlayerAttackGroup& group = *data->attackGroup;
    const SkillData& skill = data->Skill();
    PreAttackSetDirection();

    const bool endsAura =
        skill.eSkillType() == SkillType::AURA_SKILL && playerInit->playerBuff->HasSameAura(skill.skill_group);
    if (!endsAura) data->UpdateCoolTime(*playerInit);
    playerInit->playerHealth->UseEnergy(group.skillCost);

    ClearReservedAttack();
    hitRectCount = 0;
    canConnectSkill = false;
    Begin(data);
    (isReserve ? OnPlayerAttackContinue : OnPlayerAttackStart)(data);
    const auto* events = SkillDataManager::Instance()->GetAttackTimeDataGroup(skill.skill_id);
    currentAttackHit = attackHitManager.CreateHit(events, data->attackGroup, data->normalAttackCounter);

    attackEndPos = {};
    if (group.IsSkill() && skill.move_duration > 0)
        attackEndPos =
            AChargeSkillProcess::GetAttackMoveEndPos(CharacterState->playerPosition, skill, AttackDirection());
    ClearChargeEffect();

    if (group.IsSkill()) return OpenSkill(group);
    OnCheckHit(*currentAttackHit);
    attackComboCounter = (attackComboCounter + 1) % std::max<int>(std::ssize(attackComboData), 1);
}

// Starts a skill: if it has a casting time, tells the server, otherwise immediately checks for hits.
void ACharacterAttack::OpenSkill(const PlayerAttackGroup& group) {
    BattleDisplay::Instance()->HandlePlayerSkillStart(group.skillDuration);
    const eAttackProtocolType type = group.protocolType;
    if (group.skillCastingTime > shortestCast) {
        const int id = group.skillData->skill_id, facing = AttackDirection();
        const Vector3 at = Object().Position();
        const Vector2 end = std::exchange(attackEndPos, {});
        const auto scene = GameScene_Base::Current();
        if (!scene) return;
        if (type == CHARGESKILL) scene->SendChargeCastSkillAttack(group.index, at, facing, end);
        else if (type == JOBSKILL) scene->SendJobCastSkillAttack(id, group.index, at, facing, end);
        else scene->SendCastSkillAttack(id, group.index, at, facing, end);
    } else if (type != CHARGESKILL || dynamic_cast<ChargeAttackSkillProcess*>(chargeSkill.get())) {
        OnCheckHit(*currentAttackHit);
    }
    if (type == PETSKILL) UIInputManager::Instance()->ShowComboSkillEffect(group.index);
}

void ACharacterAttack::Attack(int skillID, int attackDirection, eAttackProtocolType eAttackType, int nSkillIndex) {
    // Ignore the other hits of the same skill: the server announces each, but the attack is shown only once.
    if (currentAttack && currentAttack->Skill().skill_id == skillID && !currentAttack->CanUse()) return;
    const Group group = PlayerCharacterInit::GetAttackGroup(eAttackType, skillID);
    if (!group) return;
    group->index = nSkillIndex;
    if (std::exchange(CharacterState->isCharging, false) && chargeSkill) {
        chargeSkill->sentEnd = true;
        chargeSkill->CancelChargeSkill();
    }

    const Slot data = std::make_shared<PlayerAttackData>(group);
    data->nextUsableTime = Clock::RealTime() + group->skillDuration;
    playerInit->playerAnimation->AddAnimation(group->animationClip, AnimationLayers::AttackLayer, WrapMode::Once);
    PreAttackMultiSetDirection(attackDirection == 1 ? HORIZONTALINPUT::RIGHT : HORIZONTALINPUT::LEFT);
    const bool follows = currentAttack != nullptr;
    Begin(data);
    (follows ? OnPlayerAttackContinue : OnPlayerAttackStart)(data);
    ClearChargeEffect();
}

// Running and ending attacks.

void ACharacterAttack::AttackProcess() {
    if (currentAttack && (AttackFinished() || !CharacterState->CanAttack())) {
        currentAttack = nullptr;
        UseReserveAttack();
        if (!currentAttack) {
            attackComboCounter = 0;
            DropAttack();
            OnPlayerAttackEnd();
        }
    }
    if (!currentAttack) ClearReservedAttack();
    attackHitManager.Update();
    attackDamageManager->Update();
}

ACharacterAttack::Slot ACharacterAttack::DropAttack() {
    CharacterState->isAttacking = false;
    ClearReservedAttack();
    return std::exchange(currentAttack, nullptr);
}

void ACharacterAttack::CancelCurrentAttack() {
    if (const Slot dropped = DropAttack()) OnCancelAttack(dropped);
}

void ACharacterAttack::ServerCancelSkill(int64_t timeLeft, int newMana) {
    const Slot skill = currentAttack;
    if (!skill || !skill->attackGroup->IsSkill()) return;
    if (timeLeft != -1) skill->nextUsableTime = Clock::RealTime() + static_cast<float>(timeLeft) * 0.001f;
    if (newMana == -1) playerInit->playerHealth->RefundEnergy(skill->attackGroup->skillCost);
    else playerInit->playerHealth->SetEnergy(newMana);
    OnCancelAttack(skill);
    attackHitManager.DestroyHit(skill->Skill().skill_id);
    DropAttack();
}

void ACharacterAttack::HandleOnPlayerDeath() {
    // After death, neither a queued attack nor the release of the button may start an attack.
    ClearReservedAttack();
    isYieldingNormalAttack = false;
    if (AttackCharging() && chargeSkill) chargeSkill->CancelChargeSkill();
    attackHitManager.DestroyAllHit();
    attackDamageManager->PlayAllAttackDamage();
}

// Events of the timelines.

bool ACharacterAttack::IsRunning(const AttackHit& hit) const {
    return currentAttack && currentAttack->Skill().skill_id == hit.skill_id;
}

void ACharacterAttack::OnAttackContinue(AttackHit& hit) {
    if (!IsRunning(hit) || !IsComboReserved()) return;
    ValidMovementState() ? UseReserveAttack() : ClearReservedAttack();
}

void ACharacterAttack::OnSkillConnect(AttackHit& hit) {
    if (!IsRunning(hit)) return;
    canConnectSkill = true;
    if (SkillAt(reservedAttackIndex)) ValidMovementState() ? UseReserveAttack() : ClearReservedAttack();
}

void ACharacterAttack::OnCheckHitEvent(AttackHit& hit) {
    const bool madeAtStart = hit.eventCounter++ == 0 && hit.attackGroup->skillCastingTime < shortestCast;
    if (!madeAtStart) OnCheckHit(hit);
}

void ACharacterAttack::OnDoHit(AttackHit& hit) { attackDamageManager->OnDoHit(hit.skill_id, hit.attackCounter); }

void ACharacterAttack::OnCheckHit(AttackHit& hit) {
    if (!hit.ValidAttackCount()) return;
    const int number = ++hit.attackCounter;
    const PlayerAttackGroup& group = *hit.attackGroup;
    CheckHitData check(hit);
    check.attackDirection = AttackDirection();
    check.endPos = attackEndPos;

    const CharacterStats& stats = playerInit->playerStats->RealStat();
    check.monsterMaxCount += group.IsSkill() ? stats.Skill_MonsterLimitBonus : stats.Attack_MonsterLimitBonus;
    int extraWidth = 0;
    if (const int step = hit.normalAttackCounter - 1; attackEnchant && step >= 0 && step < 4) {
        const AttackEnchant& row = *attackEnchant;
        const int targets[] = {row.atk_cnt1, row.atk_cnt2, row.atk_cnt3, row.atk_cnt4};
        const int widths[] = {row.area1, row.area2, row.area3, row.area4};
        check.monsterMaxCount += targets[step];
        extraWidth = widths[step];
    }

    using namespace GamePhysics2DUtility;
    const Vector3 at = Object().Position();
    if (const SkillExtraData* stages = group.skillExtraData) {
        check.hitBoxList = CreateRectFromSkillExtraData(*stages, hitRectCount, at, AttackDirection(), extraWidth);
        const auto stage = static_cast<size_t>(hitRectCount);
        if (stage < stages->data_array.size() && stages->data_array[stage].accrued_attack_count == number)
            hitRectCount++;
    } else {
        check.hitBoxList = CreateRectFromSkillData(check.skillData, at, AttackDirection(), extraWidth);
    }
    OnAttackCheckHit(hitRectCount);
    // must come before ApplyDamage: in the prologue, the result is available immediately
    attackDamageManager->OnCheckHit(hit.skill_id, number);
    if (const auto scene = GameScene_Base::Current()) scene->ApplyDamage(check);
}
