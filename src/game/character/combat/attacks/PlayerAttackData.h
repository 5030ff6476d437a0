#pragma once
#include <memory>
#include <string>

class PlayerCharacterInit;
class UserPetData;
enum class eAttackProtocolType : int;
struct AnimationClip;
struct GlobalMobData;
struct JobType;
struct PetGameData;
struct SkillData;
struct SkillExtraData;

/// An attack or skill that a character can use. Times are seconds.
struct PlayerAttackGroup {
    PlayerAttackGroup(eAttackProtocolType type, const SkillData& skill);

    eAttackProtocolType protocolType;
    const SkillData* skillData;                     // never null
    const SkillExtraData* skillExtraData = nullptr; // the skill's stages; null if it has none
    const GlobalMobData* mobData = nullptr;         // the attack's animation
    std::shared_ptr<AnimationClip> animationClip;
    const PetGameData* petData = nullptr;
    std::shared_ptr<UserPetData> userPetData;

    // identifies the attack to the server: the slot of a pet or job skill, otherwise the skill's id
    int index;
    int normalAttackID = 0; // for a basic attack: 0 in the air, otherwise the step of the combo
    int baseSkillId = 0;    // for a job skill: the id as learned, without enhancements
    float skillDuration, skillCastingTime;
    int cooldownTime;
    int skillCost = 0, EllyCost = 0; // costs in energy and gold

    void SetCost(const JobType* job);
    bool IsSkill() const;
    bool IsComboStep() const { return !IsSkill() && normalAttackID > 0; }
};

/// An attack or skill in a slot, with its cooldown.
struct PlayerAttackData {
    explicit PlayerAttackData(std::shared_ptr<PlayerAttackGroup> group, int step = 0);

    std::shared_ptr<PlayerAttackGroup> attackGroup; // never null
    int totalAttackCounter;                         // the number of hit checks per use
    int normalAttackCounter;                        // the step of a basic attack, from 1; 0 for a skill
    double nextUsableTime = 0;                      // real time

    const SkillData& Skill() const { return *attackGroup->skillData; }
    bool CanUse() const;
    void UpdateCoolTime(const PlayerCharacterInit& user);
    std::string ToString() const;
};
