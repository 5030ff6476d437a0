/*
 * Holds the description of an attack and a single use of it, which shares the description instead
 * of copying it.
 */
#pragma once
#include "engine/Pending.h"

#include <memory>

class UserPetData;
// The fixed underlying type lets protocolType be a member without the enum's values.
enum class eAttackProtocolType : int;
struct AnimationClip;
struct GlobalMobData;
struct JobType;
struct PetGameData;
struct SkillData;
struct SkillExtraData;

/// An attack or skill that a character can use.
struct PlayerAttackGroup {
    eAttackProtocolType protocolType{};
    // Null unless set, and not owned: the record has to outlive the group.
    const SkillData* skillData = nullptr;
    const GlobalMobData* mobData = nullptr; // its motion
    const SkillExtraData* extraData = nullptr;
    std::shared_ptr<AnimationClip> animationClip;
    int index = 0, normalAttackID = 0, baseSkillId = 0;
    float skillDuration = 0;
    const PetGameData* petData = nullptr;
    std::shared_ptr<UserPetData> userPetData;

    void SetCost(const JobType* job) { PENDING("the cost of skills"); }
};

/// One use of it.
struct PlayerAttackData {
    std::shared_ptr<PlayerAttackGroup> attackGroup;
};
