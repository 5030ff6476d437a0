#include "game/pets/PetAnimation.h"

#include "engine/SceneObject.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/character/player/movement/ACharacterMovement.h"
#include "game/pets/InitPet.h"
#include "game/pets/PetAI.h"

COMPONENT(PetAnimation);

void PetAnimation::Init(Ref<Animation> animation, Clips animationClips) {
    using enum AnimationLayers;
    using enum WrapMode;
    static constexpr RoleSetup roles[] = {
        {BasicMovementLayer, Loop},         // WALK
        {BasicMovementLayer, Loop},         // IDLE
        {AttackLayer, Once},                // ATTACK
        {DeathLayer, ClampForever},         // DIE
        {HitLayer, Once},                   // DAMAGE
        {BasicMovementLayer, ClampForever}, // JUMPUP
        {BasicMovementLayer, ClampForever}, // JUMPDOWN
        {BasicMovementLayer, Loop},         // BATTLEIDLE
        {AttackLayer, Once},                // CASTING
        {BasicMovementLayer, Loop},         // PLAYERDEAD
        {ExtraAnimationLayer, Once},        // BOSSKILL
        {ExtraAnimationLayer, Once},        // WAITIDLE
    };
    petAI = Object().Get<PetAI>();
    InitRoles(animation, std::move(animationClips), roles);
    hasBattleIdle = static_cast<bool>(State(GetAnimationString(BATTLEIDLE)));
}

void PetAnimation::AddMovementEvents(const Ref<InitPet>& petInit) {
    ACharacterMovement& movement = *petInit->petMovement;
    movement.OnEnterIdle.Add(this, &PetAnimation::OnEnterIdle);
    movement.OnEnterMove.Add(this, &PetAnimation::PlayRunAnimation);
    movement.OnFirstJump.Add(this, [this] { PlayJumpUpAnimation(1); });
    movement.OnSecondJump.Add(this, [this] { PlayJumpUpAnimation(1); });
    movement.OnFallDown.Add(this, [this] { PlayJumpDownAnimation(1); });
    petInit->OnPlayerAttackStart.Add(this, [this] { PlayCastingAnimation(1); });
}

void PetAnimation::OnEnterIdle() {
    const bool ownerFights = petAI && petAI->playerCharacterState && petAI->playerCharacterState->isBattleMode;
    if (hasBattleIdle && ownerFights) PlayBattleIdleAnimation(1);
    else PlayIdleAnimation(1);
}
