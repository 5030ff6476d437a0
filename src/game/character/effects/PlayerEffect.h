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

/// Shows visual effects for what a player's character does.
class PlayerEffect : public Component, public IFixedUpdate {
public:
    using ParticleSystemData = ::ParticleSystemData;
    using Group = std::shared_ptr<PlayerAttackGroup>;

    ParticleSystemData walkEffect, firstJumpEffect, secondJumpEffect;
    // Effects of the weapons. Unused: the effects inside a weapon's model play automatically.
    ParticleSystemData primaryWeaponParticleEffect, primaryWeaponTrailEffect, primaryWeaponUniqueEffect,
        primaryWeaponGradeEffect;
    ParticleSystemData secondaryWeaponParticleEffect, secondaryWeaponTrailEffect, secondaryWeaponUniqueEffect,
        secondaryWeaponGradeEffect;
    // gathering switches these on and off
    ParticleSystemData loggingEffect, miningEffect, herbEffect, diggingEffect, drillEffect;

    void OnLevelUp();
    void OnDrinkPotion();
    void OnEatFood();
    void ToggleFeverEffect();
    void StopFeverEffect();
    void ClearEffect(int skillID);
    void ActivateWeaponTrail() { SwitchTrails(true); }
    void DeActivateWeaponTrail() { SwitchTrails(false); }

    // Initialisation, called by PlayerCharacterInit.

    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void CreateSocialEmoticonEffect();
    void SetResources(); // called for each new model
    void InitAnimationEventListners(const Ref<AnimationHit>& animationHit);
    void InitOnce(); // called for the first model only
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
    std::shared_ptr<CharacterAssemblyData> cad; // null until the first model is built
    std::unique_ptr<PlayerGroupEffect> playerGroupEffect;
    std::vector<Group> basicAttacks; // the basic attacks whose effects have been registered
    Attack currentAttackData;

    Ref<EffectPlayer> characterToggleEffect, levelUpEffect, feverEffect, potionEffect, foodEffect, deathEffect,
        revivalEffect;
    Ref<SocialMotionSlot> m_SocialMotionSlotEffect;
    std::vector<Ref<EffectPlayer>> m_EffectList; // the effects of the current social motion
    std::vector<Ref<Component>> primaryWeaponTrail, secondaryWeaponTrail;

    // The materials of weapons that an animation hides or shows. A weapon glows before it disappears; when it appears
    // again, the glow is gone.
    std::vector<std::shared_ptr<Material>> changeMats;
    bool toggle = false; // whether the weapons are visible after the animation
    float deltaTime = 0;
};
