/*
 * Declares what a player's character attacks with and how others take part: setters hand over
 * basic, job and pet attacks as shared groups, slots are asked about and clicked by number, and
 * signals tell listeners of attacks and charges. The attack in progress comes as a
 * PlayerAttackData, which points at its group.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

class AChargeSkillProcess;
class PlayerCharacterInit;
// Declaring the enums with their int type is enough to pass them by value.
enum class HORIZONTALINPUT : int;
enum class eAttackProtocolType : int;
struct AttackEnchant;
struct PlayerAttackData;
struct PlayerAttackGroup;

/// The attacks of a player's character.
class PlayerBaseAttack : public Component {
public:
    // Listeners get the shared pointer by reference and have to copy it to keep the attack.
    Signal<const std::shared_ptr<PlayerAttackData>&> OnPlayerAttackStart, OnPlayerAttackContinue, OnCancelAttack;
    // A Ref doesn't keep the charge process alive, so a listener that stores one has to test it
    // before use.
    Signal<const Ref<AChargeSkillProcess>&> OnStartCharge, OnChangeChargeTier, OnStopCharge, OnChargeAttack;
    Signal<> OnPlayerAttackEnd, PreAttackSetDirection;
    Signal<HORIZONTALINPUT> PreAttackMultiSetDirection;
    int attackComboCounter = 0;
    using Group = std::shared_ptr<PlayerAttackGroup>;
    using Groups = std::vector<Group>;
    // Can be null, so test it before reading attackGroup.
    std::shared_ptr<PlayerAttackData> CurrentAttack() const { return PENDING("attacks", nullptr); }
    std::vector<int> GetSkillCoolTimes() const { return PENDING("attacks", std::vector<int>()); }
    void SetupEvents(const Ref<PlayerCharacterInit>& root) { PENDING("attacks"); }
    void InitAttackEventHandle() { PENDING("attacks"); }
    void InitCoolTime() { PENDING("attacks"); }
    void SetCooltime(int index, int time) { PENDING("attacks"); }
    void SetBasicAttack(const Groups& combos, const Group& jumpAttack) { PENDING("attacks"); }
    void SetAttackEnchant(const AttackEnchant* step) { PENDING("attacks"); }
    // Takes a shared pointer, unlike the charge signals, which pass Refs.
    void SetChargeSkill(std::shared_ptr<AChargeSkillProcess> charge) { PENDING("attacks"); }
    void SetJobSkills(const Groups& skills) { PENDING("attacks"); }
    void SetPetSkills(const Groups& skills) { PENDING("attacks"); }
    void Attack(int skillID, int direction, eAttackProtocolType type, int index) { PENDING("attacks"); }
    bool attackInput = false; // the attack button is held
    bool CanUsePetSkill(int slot) const { return PENDING("pet skills", false); }
    bool CanPressPetSkill(int slot) const { return PENDING("pet skills", false); }
    float GetPetSkillCoolTime(int slot) const { return PENDING("pet skills", 0.f); } // unscaled time
    void ClickPetSkill(int slot) { PENDING("pet skills"); }
    bool CanUseJobSkill(int slot) const { return PENDING("job skills", false); }
    bool CanPressJobSkill(int slot) const { return PENDING("job skills", false); }
    float GetJobSkillCoolTime(int slot) const { return PENDING("job skills", 0.f); } // unscaled time
    void ClickJobSkill(int slot) { PENDING("job skills"); }
};
