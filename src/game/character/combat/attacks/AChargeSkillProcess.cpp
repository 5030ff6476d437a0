#include "game/character/combat/attacks/AChargeSkillProcess.h"

#include "engine/Clock.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/hub/GameScene_Base.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"

static float Share(float part, float whole) { return whole > 0 ? std::clamp(part / whole, 0.f, 1.f) : 1; }

ChargeSkillDataBind::ChargeSkillDataBind(const ChargeSkillSetup& setup)
    : jobType(setup.job), weaponType(setup.weapon), baseSkillReference(setup.chargeList.at(0)),
      skillBindReferenceList(setup.chargeList) {
    if (const int stages = baseSkillReference->skill_extra_id)
        baseSkillExtraDataReference = SkillDataManager::Instance()->GetData_SkillAdditionalData(stages);
    const auto motions = GlobalMobDataManager::Instance();
    for (const SkillData* tier : skillBindReferenceList) {
        const GlobalMobData* loop = motions->GetMobDataByNo(tier->ChargeLoopAnimationResource());
        const GlobalMobData* release = motions->GetMobDataByNo(tier->ChargeAttackAnimationResource());
        loopIdleAnimationNameList.push_back(loop ? loop->Sequence : "");
        loopRunAnimationNameList.push_back(loop ? loop->ImageResource : "");
        attackAnimationNameList.push_back(release ? release->Sequence : "");
        chargeStage.push_back(chargeStage.empty() ? 0 : tier->ChargeTimeSec());
        maxChargeTime += tier->ChargeTimeSec();
    }
}

int ChargeSkillDataBind::GetChargeStage(float time) const {
    size_t tier = 0;
    while (tier + 1 < chargeStage.size() && time >= chargeStage[tier + 1]) tier++;
    return static_cast<int>(tier);
}

float ChargeSkillDataBind::GetChargeTierProgress(float time) const {
    const auto tier = static_cast<size_t>(GetChargeStage(time));
    if (tier + 1 == chargeStage.size()) return Share(time, maxChargeTime);
    return Share(time - chargeStage[tier], chargeStage[tier + 1] - chargeStage[tier]);
}

AChargeSkillProcess::AChargeSkillProcess(const ChargeSkillSetup& setup)
    : cid(setup.cid), isPlayer(setup.isPlayer), chargeInfo(setup), playerAttack(setup.attack) {}

void AChargeSkillProcess::StartTimes() {
    startTime = Clock::Time();
    endTime = startTime + BaseChargeTime();
    coolTimeEnd = startTime + static_cast<float>(ChargeCoolTime());
    currentTier = 0;
}

void AChargeSkillProcess::StartChargeSkill() {
    StartTimes();
    if (!isPlayer) return;
    if (const auto scene = GameScene_Base::Current()) scene->SendChargeStart();
    serverResponse = sentEnd = false;
}

void AChargeSkillProcess::StartCharge(bool success) {
    if (!success) return Debugs::Log("FAIL: Charge Start."), CancelChargeSkill();
    serverResponse = true;
    StartTimes();
    OnChargeStart();
}

void AChargeSkillProcess::CancelChargeSkill() {
    SendStop();
    OnChannelingEnd();
}

void AChargeSkillProcess::SendStop() {
    if (!isPlayer || !IsRunning()) return;
    sentEnd = true;
    if (const auto scene = GameScene_Base::Current()) scene->SendChargeStop();
}

void AChargeSkillProcess::SetForcedCleanUpEffect() {
    ForcedClearEffect = true;
    cleanupEffectID = baseChargeData()->skill_id;
}

bool AChargeSkillProcess::ClearsEffect() const {
    return ForcedClearEffect || (cleanupEffectID != 0 && clearEffectCondition && clearEffectCondition());
}

const SkillData* AChargeSkillProcess::GetCurrentChargeSkillData() const {
    return chargeInfo.skillBindReferenceList.at(static_cast<size_t>(currentTier));
}

int AChargeSkillProcess::ChargeCoolTime() const { return baseChargeData()->cooldown_time; }
float AChargeSkillProcess::BaseChargeTime() const { return baseChargeData()->ChargeTimeSec(); }
bool AChargeSkillProcess::ChargeEnd() const { return endTime <= Clock::Time(); }

float AChargeSkillProcess::GetChargeTierProgress() const {
    return chargeInfo.GetChargeTierProgress(Clock::Time() - startTime);
}

float AChargeSkillProcess::GetTotalProgress() const {
    return Share(Clock::Time() - startTime, chargeInfo.maxChargeTime);
}

Vector2 AChargeSkillProcess::GetAttackMoveEndPos(Vector2 startPos, const SkillData& skill, int attackDirection) {
    return GameSettingsManager::CalculateFinalPos_Precise(startPos, attackDirection, skill.movespeed_x,
                                                          skill.movespeed_y, skill.move_duration);
}
