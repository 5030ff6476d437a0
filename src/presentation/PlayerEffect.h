/*
 * Declares the component that a player's character calls for its effects. Set-up, movement,
 * attacks, skills, potions, food and fever each have their own entry points. It also takes part in
 * the fixed update through IFixedUpdate.
 */
#pragma once
#include "character/player/IUpdate.h"
#include "engine/Component.h"
#include "engine/Pending.h"

class AnimationHit;
class PlayerCharacterInit;
// A shared_ptr can hold a type that is only declared; whoever creates or reads a group needs the
// full definition.
struct PlayerAttackGroup;

/// The visual effects of a player's character.
class PlayerEffect : public Component, public IFixedUpdate {
public:
    using Group = std::shared_ptr<PlayerAttackGroup>;
    // Groups are shared, so one stays alive while any holder keeps it, and a change to it is seen
    // by all of them.
    std::vector<Group> basicCombos;
    Group jumpAttack;

    bool CanUpdate() const override { return PENDING("effects", false); }
    void OnFixedUpdate() override { PENDING("effects"); }
    void SetupEvents(const Ref<PlayerCharacterInit>& root) { PENDING("effects"); }
    void SetData() { PENDING("effects"); }
    void SetResources() { PENDING("effects"); }
    void RefreshState() { PENDING("effects"); }
    void InitAnimationEventListners(const Ref<AnimationHit>& target) { PENDING("effects"); }
    void AddMoveEvents() { PENDING("effects"); }
    void CreateMovementEffect() { PENDING("effects"); }
    void CreateGatheringEffect() { PENDING("effects"); }
    void CreateSocialEmoticonEffect() { PENDING("effects"); }
    // Takes the groups as arguments and not from basicCombos and jumpAttack. Its counterpart below
    // has the same parameters, so a caller can pass the same groups to both.
    void RegisterBasicAttackEffect(const std::vector<Group>& combos, const Group& jump) { PENDING("effects"); }
    void DeregisterBasicAttackEffect(const std::vector<Group>& combos, const Group& jump) { PENDING("effects"); }
    void OnLevelUp() { PENDING("effects"); }
    void OnDrinkPotion() { PENDING("effects"); }
    void OnEatFood() { PENDING("effects"); }
    void ClearEffect(int skillID) { PENDING("effects"); }
    void ToggleFeverEffect() { PENDING("effects"); }
    void StopFeverEffect() { PENDING("effects"); }
};
