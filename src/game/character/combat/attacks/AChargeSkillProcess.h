#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"

#include <string>

class PlayerBaseAttack;
enum class JobBaseType : int;
enum class WeaponType : int;
struct PlayerAttackData;
struct SkillData;
struct SkillExtraData;

/// The owner of a charge skill, and the skill's tiers: at least one, the lowest first.
struct ChargeSkillSetup {
    int cid;
    JobBaseType job;
    WeaponType weapon;
    std::vector<const SkillData*> chargeList;
    Ref<PlayerBaseAttack> attack;
    bool isPlayer;
};

/// The tiers of a charge skill. Times are seconds of charging.
struct ChargeSkillDataBind {
    explicit ChargeSkillDataBind(const ChargeSkillSetup& setup);

    JobBaseType jobType;
    WeaponType weaponType;
    const SkillData* baseSkillReference;
    const SkillExtraData* baseSkillExtraDataReference = nullptr;
    float maxChargeTime = 0;
    // These lists have one entry per tier.
    std::vector<const SkillData*> skillBindReferenceList;
    std::vector<std::string> loopIdleAnimationNameList, loopRunAnimationNameList, attackAnimationNameList;
    std::vector<float> chargeStage; // when each tier is reached

    int GetChargeStage(float time) const;
    float GetChargeTierProgress(float time) const; // progress towards the next tier, from 0 to 1
};

/// A skill that works while the attack button is held. A charge is valid when the server has accepted it. Only the
/// hero's charge sends messages; other players' charges follow the server's pushes. Times are game time.
class AChargeSkillProcess : public Mortal {
public:
    explicit AChargeSkillProcess(const ChargeSkillSetup& setup);
    virtual ~AChargeSkillProcess() = default;

    int cid;
    bool isPlayer;
    ChargeSkillDataBind chargeInfo;
    bool isChannelingType = false; // if true, the gauge empties instead of filling
    int currentTier = 0;
    double startTime = 0, endTime = 0, coolTimeEnd = -1;
    bool serverResponse = false, sentEnd = false;

    Signal<> OnChargeStart, OnChangeChargeTier, OnChargeDot;
    Signal<> OnChannelingEnd; // raised when the charge has ended
    // passes the attack to start; null if the tier has none
    Signal<const std::shared_ptr<PlayerAttackData>&> OnChargeAttack;

    void SetChargeCondition(std::function<bool()> condition) { chargeCondition = std::move(condition); }
    bool CanStartChargeSkill() const { return !chargeCondition || chargeCondition(); }
    void StartChargeSkill();
    virtual void UpdateChargeSkill() = 0;
    virtual void FinishChargeSkill() = 0; // called when the button is released
    void CancelChargeSkill();
    // Call these when the server has replied.
    void StartCharge(bool success);
    void StopCharge(bool success) { OnServerChargeEnd(success); }

    // The id of an effect that stays after the charge until an attack removes it.
    int cleanupEffectID = 0;
    bool ForcedClearEffect = false; // if true, any attack removes the effect
    std::function<bool()> clearEffectCondition;
    void SetForcedCleanUpEffect();
    bool ClearsEffect() const; // whether the attack that is starting removes the effect

    const SkillData* baseChargeData() const { return chargeInfo.baseSkillReference; }
    const SkillExtraData* baseChargeExtraData() const { return chargeInfo.baseSkillExtraDataReference; }
    const SkillData* GetCurrentChargeSkillData() const;
    JobBaseType JobType() const { return chargeInfo.jobType; }
    WeaponType waeponType() const { return chargeInfo.weaponType; }
    int ChargeCoolTime() const;
    float BaseChargeTime() const;
    int GetChargeTier() const { return currentTier; }
    float GetChargeTierProgress() const;
    float GetTotalProgress() const;
    bool ChargeEnd() const;
    static Vector2 GetAttackMoveEndPos(Vector2 startPos, const SkillData& skill, int attackDirection);

protected:
    virtual void StartTimes(); // called when the charge starts, and again when the server accepts it
    virtual void OnServerChargeEnd(bool success) {}
    bool IsRunning() const { return serverResponse && !sentEnd; }
    void SendStop();

    Ref<PlayerBaseAttack> playerAttack;

private:
    std::function<bool()> chargeCondition;
};
