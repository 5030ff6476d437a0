#pragma once
#include "engine/Signal.h"
#include "game/character/player/IUpdate.h"

class InitPet;
class PetAnimation;
class PetMovement;
class PlayerCharacterInit;
struct CharacterStateContainer;
struct PetGameData;
struct PlayerAttackData;

/// Makes a pet follow its owner. The pet stays behind the owner, jumps where the owner jumped, and is hidden while the
/// owner climbs. This class controls the pet through the inputs of its movement. Lengths are in world units.
class PetAI : public Component, public IFixedUpdate {
public:
    std::shared_ptr<CharacterStateContainer> playerCharacterState; // the owner's state
    Signal<bool> onPetActivationChange;                            // passes whether the pet is shown

    // These are set by the template.
    Vector3 positionOffset{1, 0, 0}; // from one pet to the next, if the owner faces left
    float stopDistance = 0.1f;
    float forceResyncTime = 1;        // seconds allowed for repeating a jump
    float positionTolerance = 0.001f; // positionTolerance and maxDistanceError are squared distances
    float maxDistanceError = 8;       // a pet that is further away is moved to its owner
    std::string petCastingEffectString = "FX_012_Pet_casting_stdgrade";
    std::string petDisappearEffectString = "FX_013_pet_disappear";

    void SetupPetEvents(InitPet& pet);
    void Init(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row);
    void OnFixedUpdate() override;
    bool CanUpdate() const override { return true; }

    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    /// A jump or fall of the owner that the pet still has to repeat. changePos is in map coordinates.
    struct MovementChange {
        Vector2 changePos;
        bool isJump;
        int moveDirection;
    };

    void Follow();
    void Replay(const MovementChange& change);
    void WaitAnimation();
    void Speak();
    void Show();
    void Hide();
    void Puff();
    void ForgetJumps();
    bool IsShown() const;
    Vector2 WayToOwner() const;

    void OnPlayerJump();
    void OnPlayerAttack(const std::shared_ptr<PlayerAttackData>& attack);
    void OnPlayerHit();
    void OnPlayerDead();
    void OnBattleStart();
    void OnBattleEnd();

    const PetGameData* petData = nullptr;
    Ref<InitPet> initPet;
    Ref<PetAnimation> petAnimation;
    Ref<PetMovement> petMovement;
    Ref<PlayerCharacterInit> player;
    int positionNumber = 0; // 1: directly behind the owner

    std::vector<MovementChange> movementQueue; // the pet has been repeating the first one since forceMovementStartTime
    std::optional<double> forceMovementStartTime;
    float counter = 0; // seconds that the owner has been idle

    Ref<SceneObject> castingEffectPrefab, castingEffect, petDisappearEffectPrefab, petDisappearEffect, shadow;
};
