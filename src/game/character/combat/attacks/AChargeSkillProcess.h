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

/// Whose charge skill it is, and its tiers: at least one, the lowest first.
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
    // An entry a tier.
    std::vector<const SkillData*> skillBindReferenceList;
    std::vector<std::string> loopIdleAnimationNameList, loopRunAnimationNameList, attackAnimationNameList;
    std::vector<float> chargeStage; // when it is reached

    int GetChargeStage(float time) const;
    float GetChargeTierProgress(float time) const; // 0 to 1, towards the next tier
};

/// A skill that works while the attack button is held. A charge counts once the server has accepted it. Only the own
/// character's sends anything; another player's follows the server's relays. Times are game time.
class AChargeSkillProcess : public Mortal {
public:
    explicit AChargeSkillProcess(const ChargeSkillSetup& setup);
    virtual ~AChargeSkillProcess() = default;

    int cid;
    bool isPlayer;
    ChargeSkillDataBind chargeInfo;
    bool isChannelingType = false; // its gauge drains
    int currentTier = 0;
    double startTime = 0, endTime = 0, coolTimeEnd = -1;
    bool serverResponse = false, sentEnd = false;

    Signal<> OnChargeStart, OnChangeChargeTier, OnChargeDot;
    Signal<> OnChannelingEnd;                                        // it has ended
    Signal<const std::shared_ptr<PlayerAttackData>&> OnChargeAttack; // it releases this; null if the tier has none

    void SetChargeCondition(std::function<bool()> condition) { chargeCondition = std::move(condition); }
    bool CanStartChargeSkill() const { return !chargeCondition || chargeCondition(); }
    void StartChargeSkill();
    virtual void UpdateChargeSkill() = 0;
    virtual void FinishChargeSkill() = 0; // the button is let go
    void CancelChargeSkill();
    // The server's answers.
    void StartCharge(bool success);
    void StopCharge(bool success) { OnServerChargeEnd(success); }

    // An effect that outlasts the charge, until an attack removes it.
    int cleanupEffectID = 0;
    bool ForcedClearEffect = false; // any attack
    std::function<bool()> clearEffectCondition;
    void SetForcedCleanUpEffect();
    bool ClearsEffect() const; // the attack that is starting does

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
    virtual void StartTimes(); // at the press, and again when the server accepts
    virtual void OnServerChargeEnd(bool success) {}
    bool IsRunning() const { return serverResponse && !sentEnd; }
    void SendStop();

    Ref<PlayerBaseAttack> playerAttack;

private:
    std::function<bool()> chargeCondition;
};
