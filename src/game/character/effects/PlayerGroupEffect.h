#pragma once
#include "game/character/effects/EffectShower.h"

#include <list>

class PlayerCharacterInit;
struct PlayerAttackGroup;
struct SkillExtraData;

/// All effects of one skill on one character.
class SkillShower {
public:
    /// A costume weapon may have its own effects for the basic attacks.
    SkillShower(const PlayerAttackGroup* attackGroup, const SkillData& skillData, const SkillExtraData* skillExtraData,
                const SkillEffectEnv& env, int costumeWeaponID);

    void ShowCastingEffects();
    void ShowDoHitEffects(int attackAreaNumber);
    void ShowChargeLoopEffects();
    void StopEffect(bool destroy);

private:
    const SkillData& skillData;
    std::list<EffectShower> effectShowers, chargeEffectShowers; // chargeEffectShowers are shown while charging
};

/// The skill effects of one character. One skill is selected during its attack; if none is selected, nothing is shown.
class PlayerGroupEffect {
public:
    explicit PlayerGroupEffect(Ref<PlayerCharacterInit> owner) : ownerCharacter(owner) { SetValues(); }

    const SkillEffectEnv& Env() const { return skillEffectEnv; }
    void SetValues(); // call for a new model; destroys the effects made for the old one

    void RegisterEffect(const PlayerAttackGroup* attackGroup, const SkillData* skillData,
                        const SkillExtraData* extraData);
    void DeregisterEffect(const SkillData* skillData);
    void ClearEffect(int skillID); // destroys the skill's effects that are on the screen
    void Clear();

    void SetEffect(const PlayerAttackGroup* attackGroup, const SkillData* skillData, const SkillExtraData* extraData);
    void ShowCastingEffect();
    void ShowDoHitEffect(int attackAreaNumber);
    void ShowChargeLoopEffect();
    void StopEffect(bool destroy);
    void ResetEffect() { currentSelectedShower = nullptr; } // effects that are already playing continue

private:
    Ref<PlayerCharacterInit> ownerCharacter;
    SkillEffectEnv skillEffectEnv;
    std::map<int, SkillShower> skillShowerDic;
    SkillShower* currentSelectedShower = nullptr;
};
