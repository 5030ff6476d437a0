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

/// How a pet follows its owner. It keeps its place behind, jumps where the owner jumped, and hides while the owner
/// climbs. It steers by the inputs of its movement. Lengths are in world units.
class PetAI : public Component, public IFixedUpdate {
public:
    std::shared_ptr<CharacterStateContainer> playerCharacterState; // the owner's
    Signal<bool> onPetActivationChange;                            // it is shown, or hidden

    // Set by the template.
    Vector3 positionOffset{1, 0, 0}; // from one place to the next, where the owner looks to the left
    float stopDistance = 0.1f;
    float forceResyncTime = 1;        // seconds that a jump's replay may take
    float positionTolerance = 0.001f; // the next are squares of distances
    float maxDistanceError = 8;       // further away it is put beside the owner
    std::string petCastingEffectString = "FX_012_Pet_casting_stdgrade";
    std::string petDisappearEffectString = "FX_013_pet_disappear";

    void SetupPetEvents(InitPet& pet);
    void Init(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row);
    void OnFixedUpdate() override;
    bool CanUpdate() const override { return true; }

    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    /// A jump of the owner's, or a fall, that is still to be replayed. Its place is on the map.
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
    int positionNumber = 0; // 1 is the first place behind the owner

    std::vector<MovementChange> movementQueue; // the first one is being replayed since that time
    std::optional<double> forceMovementStartTime;
    float counter = 0; // seconds that the owner has been idle

    Ref<SceneObject> castingEffectPrefab, castingEffect, petDisappearEffectPrefab, petDisappearEffect, shadow;
};
