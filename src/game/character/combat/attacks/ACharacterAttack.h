#pragma once
#include "engine/Component.h"
#include "game/character/combat/hits/AttackHit.h"
#include "game/character/player/CharacterStateContainer.h"

#include <array>
#include <span>

class AChargeSkillProcess;
class AttackDamageManager;
class PlayerCharacterInit;
enum class HORIZONTALINPUT : int;
enum class SkillType : int;
enum class eAttackProtocolType : int;
struct AttackEnchant;
struct PlayerAttackData;

/// A player's attacks and skills: decides when one can start, follow another or must wait, and when to check for hits.
/// Attacks use game time, cooldowns real time. Requests that aren't possible now are ignored silently.
class ACharacterAttack : public Component {
public:
    using Group = std::shared_ptr<PlayerAttackGroup>;
    using Groups = std::vector<Group>;
    using Slot = std::shared_ptr<PlayerAttackData>; // null while empty

    static Ref<ACharacterAttack> OfPlayer(); // null if there is no hero

    std::shared_ptr<CharacterStateContainer> CharacterState;
    std::shared_ptr<AttackDamageManager> attackDamageManager;

    // raised by the first attack, and by an attack that follows another
    Signal<const Slot&> OnPlayerAttackStart, OnPlayerAttackContinue;
    Signal<const Slot&> OnReserveSkill, OnCancelAttack;
    Signal<> OnPlayerAttackEnd;     // raised if no other attack follows
    Signal<> PreAttackSetDirection; // raised before each attack of the hero
    Signal<HORIZONTALINPUT> PreAttackMultiSetDirection;
    Signal<int> OnAttackCheckHit; // passes the index of the next stage

    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void InitAttackEventHandle();
    void OnFrame() override { OnUpdate(); }

    // Input. Skills 0 to 2 are the pets', 3 to 5 the job's, unless a function's name says which kind it is for.

    bool attackInput = false;      // true while the attack button is held
    void RequestUseNormalAttack(); // called by auto play
    /// Returns whether the skill has started or will follow the current attack. For a job skill, check CanUseJobSkill
    /// first.
    bool ClickSkill(int nIndex) { return nIndex < PetSlots ? ClickPetSkill(nIndex) : ClickJobSkill(nIndex - PetSlots); }
    bool ClickPetSkill(int index);
    bool ClickJobSkill(int nIndex);
    void ReserveAttack(int index); // an index of 6 or more is a step of the combo
    void ClearReservedAttack() { reservedAttackIndex = -1; }

    // The current attack.

    int attackComboCounter = 0; // the next step of the combo
    int hitRectCount = 0;       // the current stage, if the skill has stages
    bool hitSuccessed = false;  // true if the server has confirmed the last hit

    const Slot& CurrentAttack() const { return currentAttack; }
    Slot reservedAttack() const;
    int AttackDirection() const { return CharacterState->facingDirection; }
    bool AttackFinished() const;
    bool CanReserveSkill() const { return CanReserveInput() && !AttackFinished() && canConnectSkill; }
    bool CanReserveAttack() const { return CanReserveInput() && !AttackFinished() && canConnectAttack(); }
    void CancelCurrentAttack();

    /// Shows another player's attack. It hits nothing: the damage comes from the server.
    void Attack(int skillID, int attackDirection, eAttackProtocolType eAttackType, int nSkillIndex);
    /// Call if the server refused the current skill. `timeLeft` is its cooldown in milliseconds, or -1 to keep it; if
    /// `newMana` is -1, the cost is refunded.
    void ServerCancelSkill(int64_t timeLeft, int newMana);

    // Charge skills, used by holding the attack button (ACharacterAttackCharge.cpp).

    std::shared_ptr<AChargeSkillProcess> chargeSkill; // null if the job has no charge skill for this weapon
    Signal<const Ref<AChargeSkillProcess>&> OnStartCharge, OnChangeChargeTier, OnStopCharge, OnChargeDot;

    // doesn't change a cooldown that has already started
    void SetChargeSkill(std::shared_ptr<AChargeSkillProcess> charge);
    bool AttackCharging() const { return CharacterState->isCharging; }
    bool CanCharge() const;
    int GetChargeCooltime() const;
    // Call these when the server has replied.
    void StartCharge(bool success);
    void StopCharge(bool success);

    // The slots (ACharacterAttackSlots.cpp). An empty slot or a wrong index gives false, 0 or null.

    static constexpr int PetSlots = 3, SkillSlots = 6;
    void SetBasicAttack(const Groups& attackCombo, const Group& jumpAttack);
    void SetAttackEnchant(const AttackEnchant* row) { attackEnchant = row; }
    // A cooldown belongs to the slot, and continues if the slot gets another skill.
    void SetPetSkills(const Groups& skills) { SetSkills(0, skills); }
    void SetJobSkills(const Groups& skills) { SetSkills(PetSlots, skills); }

    Slot SkillAt(int nIndex) const { return nIndex >= 0 && nIndex < SkillSlots ? skillData[size_t(nIndex)] : nullptr; }
    Slot petSkillData(int index) const { return index < PetSlots ? SkillAt(index) : nullptr; }
    Slot jobSkillData(int nIndex) const { return nIndex >= 0 ? SkillAt(nIndex + PetSlots) : nullptr; }
    bool HasJobSkill(int index) const { return jobSkillData(index) != nullptr; }
    Slot FindJobSkillData(int nSkill_Id) const;
    bool HasSameSkillSeries(int nSkillSeries) const;
    bool IsTypeOrSkill(int nIndex, const std::vector<SkillType>& list) const;

    // CanPress… checks the cooldown and a job skill's weapon; CanUse… also checks energy and gold.
    bool CanPressPetSkill(int index) const { return CanPress(petSkillData(index)); }
    bool CanPressJobSkill(int nIndex) const;
    bool CanUsePetSkill(int index) const { return CanPressPetSkill(index) && CanPay(*petSkillData(index)); }
    bool CanUseJobSkill(int nIndex) const { return CanPressJobSkill(nIndex) && CanPay(*jobSkillData(nIndex)); }
    bool CanUseSkill(int index) const {
        return index < PetSlots ? CanUsePetSkill(index) : CanUseJobSkill(index - PetSlots);
    }
    bool IsSameWeaponType(const PlayerAttackData& skill) const;

    // The real time at which the skill can be used again.
    double GetPetSkillCoolTime(int index) const;
    double GetJobSkillCoolTime(int nIndex) const;
    bool IsJobSkillCoolTime(int nIndex) const;
    // Sets a cooldown, in milliseconds from now.
    void SetCooltime(int nIndex, int nTime);
    std::vector<int> GetSkillCoolTimes() const;
    static int RemainTimeToMillisecond(double nextUsableTime);

    // Functions for auto play.
    int GetAutoPriority() const;                     // the number of skills
    float GetBasicAttackAreaWidth() const;           // the squared width
    float GetSkillAttackAreaWidth(int nIndex) const; // in world units

protected:
    virtual void OnUpdate();
    void AttackProcess();

private:
    bool CanReserveInput() const;
    bool canConnectAttack() const;
    bool ValidMovementState() const;
    bool IsJumping() const { return CharacterState->movementState == MovementStates::Air; }
    bool IsComboReserved() const { return reservedAttackIndex >= SkillSlots; }
    Slot ComboStep(int step) const;

    void ProcessAttackInput();
    bool ProcessChargeInput();
    void NormalAttack();
    bool UseSkill(int index);
    void UseReserveAttack();
    void Attack(Slot data, bool isReserve);
    void Begin(const Slot& data);
    void OpenSkill(const PlayerAttackGroup& group);
    void ClearChargeEffect();
    Slot DropAttack();

    void OnCheckHit(AttackHit& hit);
    void OnCheckHitEvent(AttackHit& hit);
    void OnDoHit(AttackHit& hit);
    void OnAttackContinue(AttackHit& hit);
    void OnSkillConnect(AttackHit& hit);
    bool IsRunning(const AttackHit& hit) const;
    void HandleOnPlayerDeath();

    void BeginCharging();
    void ChargeEnd();
    void ChargeAttack(const Slot& chargeAttackData);

    void SetSkills(int first, const Groups& skills);
    bool CanPress(const Slot& skill) const;
    bool CanPay(const PlayerAttackData& skill) const;

    Ref<PlayerCharacterInit> playerInit;
    AttackHitManager attackHitManager;

    std::vector<Slot> attackComboData;
    Slot jumpAttackData;
    std::array<Slot, SkillSlots> skillData;
    const AttackEnchant* attackEnchant = nullptr;

    Slot currentAttack;
    std::shared_ptr<AttackHit> currentAttackHit;
    double attackStartTime = 0, attackEndTime = -1;
    Vector2 attackEndPos;
    bool canConnectSkill = false;
    int reservedAttackIndex = -1;

    bool jumpAttacked = false;           // whether the character has attacked since leaving the ground
    bool isYieldingNormalAttack = false; // true while the button press may still become a charge
    float attackPressTime = 0;
};
