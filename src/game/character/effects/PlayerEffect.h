#pragma once
#include "game/character/effects/ParticleSystemData.h"
#include "game/character/player/IUpdate.h"

#include <functional>

class AChargeSkillProcess;
class AnimationHit;
class EffectPlayer;
class Material;
class PlayerCharacterInit;
class PlayerGroupEffect;
class SocialMotionSlot;
enum class MovementStates : int;
struct CharacterAssemblyData;
struct EffectType;
struct PlayerAttackData;
struct PlayerAttackGroup;
struct SocialMotionPlayData;

/// Turns what a player's character does into visual effects.
class PlayerEffect : public Component, public IFixedUpdate {
public:
    using ParticleSystemData = ::ParticleSystemData;
    using Group = std::shared_ptr<PlayerAttackGroup>;

    ParticleSystemData walkEffect, firstJumpEffect, secondJumpEffect;
    // Of each weapon; what a template hangs in them plays by itself.
    ParticleSystemData primaryWeaponParticleEffect, primaryWeaponTrailEffect, primaryWeaponUniqueEffect,
        primaryWeaponGradeEffect;
    ParticleSystemData secondaryWeaponParticleEffect, secondaryWeaponTrailEffect, secondaryWeaponUniqueEffect,
        secondaryWeaponGradeEffect;
    ParticleSystemData loggingEffect, miningEffect, herbEffect, diggingEffect, drillEffect; // gathering switches these

    void OnLevelUp();
    void OnDrinkPotion();
    void OnEatFood();
    void ToggleFeverEffect();
    void StopFeverEffect();
    void ClearEffect(int skillID);
    void ActivateWeaponTrail() { SwitchTrails(true); }
    void DeActivateWeaponTrail() { SwitchTrails(false); }

    // Setting up, by the character's root.

    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void CreateSocialEmoticonEffect();
    void SetResources(); // with each model
    void InitAnimationEventListners(const Ref<AnimationHit>& animationHit);
    void InitOnce(); // with the first
    void SetBasicAttack(const std::vector<Group>& attackCombo, const Group& jumpAttack);
    void RefreshState();

    bool CanUpdate() const override { return cad != nullptr; }
    void OnFixedUpdate() override { UpdateWeapons(); }

    PlayerEffect();
    ~PlayerEffect() override;
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    using Attack = std::shared_ptr<PlayerAttackData>;
    using Motion = std::shared_ptr<SocialMotionPlayData>;

    EffectPlayer& Kept(Ref<EffectPlayer>& player, const EffectType* type);
    void OnDeath();
    void OnRevival();
    void OnChageState(MovementStates state);
    void ShowJump(ParticleSystemData& dust);

    void OnAttackStart(const Attack& data);
    void OnAttackEnd();
    void OnPlayerCancelAttack(const Attack& data);
    void OnPlayerChargeStart(const Ref<AChargeSkillProcess>& charge);
    void OnPlayerChargeTierChange(const Ref<AChargeSkillProcess>& charge);
    void OnEffectStart();
    void OnCheckHit(int index);

    void OnShowSocialMotionEffect(const Motion& play, const std::function<void()>& click);
    void OnHideSocialMotionEffect(const Motion& play);

    void ResetModelRenderers();
    void ToggleCharacter(bool on);
    void ToggleWeapon(bool on);
    void FadeWeapons(bool show);
    void UpdateWeapons();
    void SwitchTrails(bool on);

    Ref<PlayerCharacterInit> playerInit;
    std::shared_ptr<CharacterAssemblyData> cad; // none until the first model is built
    std::unique_ptr<PlayerGroupEffect> playerGroupEffect;
    std::vector<Group> basicAttacks; // whose effects are registered
    Attack currentAttackData;

    Ref<EffectPlayer> characterToggleEffect, levelUpEffect, feverEffect, potionEffect, foodEffect, deathEffect,
        revivalEffect;
    Ref<SocialMotionSlot> m_SocialMotionSlotEffect;
    std::vector<Ref<EffectPlayer>> m_EffectList; // of the social motion
    std::vector<Ref<Component>> primaryWeaponTrail, secondaryWeaponTrail;

    // Weapons that a clip hides or shows light up or calm down first.
    std::vector<std::shared_ptr<Material>> changeMats;
    bool toggle = false; // they show at the end
    float deltaTime = 0;
};
