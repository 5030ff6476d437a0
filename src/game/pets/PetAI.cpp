#include "game/pets/PetAI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSound.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/pets/InitPet.h"
#include "game/pets/PetAnimation.h"
#include "game/pets/PetMovement.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/pets/PetGameData.h"

COMPONENT(PetAI);

static Ref<SceneObject> Load(const AssetBundleGroupName* group, const std::string& name) {
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(group, name);
}
static int SignOf(float value) { return (value > 0) - (value < 0); }
static float SquareOf(Vector2 way) { return way.x * way.x + way.y * way.y; }

void PetAI::NameFields(Fields& f) {
    f("positionOffset", positionOffset);
    f("stopDistance", stopDistance);
    f("forceResyncTime", forceResyncTime);
    f("positionTolerance", positionTolerance);
    f("maxDistanceError", maxDistanceError);
    f("petCastingEffectString", petCastingEffectString);
    f("petDisappearEffectString", petDisappearEffectString);
}

void PetAI::SetupPetEvents(InitPet& pet) {
    initPet = &pet;
    petAnimation = pet.petAnimation;
    petMovement = pet.petMovement;
}

void PetAI::Init(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row) {
    player = owner;
    petData = &row;
    positionNumber = position;
    castingEffectPrefab = Load(AssetBundleGroupName::PublicEffect, petCastingEffectString);
    petDisappearEffectPrefab = Load(AssetBundleGroupName::PublicEffect, petDisappearEffectString);
    DestroyNow(shadow);
    shadow = CustomUtils::CreateChildObject(Load(AssetBundleGroupName::PublicCommon, "ShadowPrefab"), &Object(), {}, {},
                                            {0.5f, 0.5f, 0.5f});
    if (!owner) return;

    playerCharacterState = owner->characterState;
    PlayerBaseMovement& movement = *owner->playerMovement;
    PlayerBaseAttack& attack = *owner->playerAttack;
    PlayerHealth& health = *owner->playerHealth;
    for (SignalCore* each : std::initializer_list<SignalCore*>{
             &movement.OnEnterAirborne, &movement.OnSecondJump, &attack.OnPlayerAttackStart, &health.OnHit,
             &health.OnDeath, &health.OnEnterBattle, &health.OnExitBattle})
        each->RemoveOwner(this); // removes the handlers of an earlier call of Init
    movement.OnEnterAirborne.Add(this, &PetAI::OnPlayerJump);
    movement.OnSecondJump.Add(this, &PetAI::OnPlayerJump);
    attack.OnPlayerAttackStart.Add(this, &PetAI::OnPlayerAttack);
    health.OnHit.Add(this, &PetAI::OnPlayerHit);
    health.OnDeath.Add(this, &PetAI::OnPlayerDead);
    health.OnEnterBattle.Add(this, &PetAI::OnBattleStart);
    health.OnExitBattle.Add(this, &PetAI::OnBattleEnd);
}

void PetAI::OnDestroy() {
    if (const auto sound = SoundManager::Instance()) sound->StopAll(&Object());
}

// Movement.

bool PetAI::IsShown() const { return initPet->modelRoot->ActiveSelf(); }
Vector2 PetAI::WayToOwner() const { return player->playerMovement->PlayerPosition() - petMovement->PlayerPosition(); }

void PetAI::ForgetJumps() {
    movementQueue.clear();
    forceMovementStartTime.reset();
}

void PetAI::OnFixedUpdate() {
    if (!player || !initPet || !initPet->modelRoot) return;
    WaitAnimation();
    if (IsShown() && SquareOf(WayToOwner()) > maxDistanceError) {
        petMovement->ForceState(*player->playerMovement);
        ForgetJumps();
    }
    if (!movementQueue.empty()) {
        if (!forceMovementStartTime) forceMovementStartTime = Clock::Time();
        return Replay(movementQueue.front());
    }
    switch (playerCharacterState->movementState) {
    case MovementStates::Climb:
        petMovement->rawJumpInput = false;
        if (IsShown()) Hide();
        break;
    case MovementStates::Air:
        petMovement->rawJumpInput = false;
        if (shadow) shadow->SetActive(false);
        break;
    case MovementStates::Idle:
    case MovementStates::Move:
        if (shadow) shadow->SetActive(true);
        if (initPet->petEffect) initPet->petEffect->SetActive(true);
        Follow();
        break;
    case MovementStates::None: break;
    }
}

void PetAI::Follow() {
    if (!IsShown()) {
        Show();
        petMovement->ForceState(*player->playerMovement);
        Puff();
        Destroy(std::exchange(castingEffect, nullptr));
    }
    const int behind = -playerCharacterState->facingDirection;
    const float place =
        playerCharacterState->playerPosition.x + positionOffset.x * static_cast<float>(positionNumber * behind);
    const float way = place - Object().Position().x;
    const int direction = std::fabs(way) > stopDistance ? SignOf(way) : 0;
    petMovement->rawHInput = petMovement->TurnBack(direction) ? HORIZONTALINPUT::NONE : HORIZONTALINPUT{direction};
    petMovement->rawJumpInput = false;
}

void PetAI::Replay(const MovementChange& change) {
    if (Clock::Time() - *forceMovementStartTime > forceResyncTime) {
        const Vector2 owner = player->playerMovement->PlayerPosition();
        petMovement->SetToPosition(owner.x, owner.y);
        return ForgetJumps();
    }
    const Vector2 way = change.changePos - petMovement->PlayerPosition();
    if (SquareOf(way) >= positionTolerance) {
        if (std::fabs(way.x) > 0.001f) petMovement->rawHInput = HORIZONTALINPUT{SignOf(way.x)};
        petMovement->rawJumpInput = false;
        return;
    }
    const CharacterStateContainer& pet = *petMovement->CharacterState;
    const bool rises = pet.movementState == MovementStates::Air && !pet.isFalling;
    if (change.isJump && rises) return; // the pet can't jump again until it is falling
    petMovement->SetToPosition(change.changePos.x, change.changePos.y);
    petMovement->rawJumpInput = change.isJump;
    petMovement->rawHInput = HORIZONTALINPUT{change.moveDirection};
    movementQueue.erase(movementQueue.begin());
    forceMovementStartTime.reset();
}

// Showing and hiding.

void PetAI::Show() {
    initPet->modelRoot->SetActive(true);
    onPetActivationChange(true);
}

void PetAI::Hide() {
    initPet->modelRoot->SetActive(false);
    onPetActivationChange(false);
    if (shadow) shadow->SetActive(false);
    if (initPet->petEffect) initPet->petEffect->SetActive(false);
    ForgetJumps();
    Puff();
    Destroy(std::exchange(castingEffect, nullptr));
}

void PetAI::Puff() {
    Destroy(petDisappearEffect);
    petDisappearEffect = CustomUtils::CreateChildObject(petDisappearEffectPrefab, &Object());
}

// Waiting.

void PetAI::WaitAnimation() {
    constexpr float patience = 10;
    const bool rests = playerCharacterState->movementState == MovementStates::Idle && player->playerHealth &&
                       !playerCharacterState->isAttacking;
    counter = rests ? counter + Clock::DeltaTime() : 0;
    if (counter <= patience) return;
    counter = 0;
    petAnimation->PlayWaitIdleAnimation(1);
    Speak();
}

void PetAI::Speak() {
    constexpr int firstGradeWithVoice = 4;
    if (petData->m_nGrade < firstGradeWithVoice || petData->m_nSoundGroupId == 0) return;
    if (!player->playerSound || player->playerSound->m_nPetVoiceKey + 1 != positionNumber) return;
    const bool own = player->IsPlayer();
    SoundManager::Instance()->Play(
        petData->m_nSoundGroupId, own ? E_AUDIO_GROUP_TYPE::InGame_Player : E_AUDIO_GROUP_TYPE::InGame_PlayerMulti,
        E_AUDIO_CHANNEL_TYPE::CV_3D, own ? E_AUDIO_CLIP_GROUP::Global : E_AUDIO_CLIP_GROUP::Map, &Object(), false, "CV",
        1);
}

// The owner's actions.

void PetAI::OnPlayerJump() {
    const PlayerBaseMovement& owner = *player->playerMovement;
    const bool fromGround = ExtendedATR::GetATRInfo(owner.CurrentTile()).IsLand();
    // don't repeat it: the pet can't get to the place where the owner jumped or fell
    if (!IsShown() || (!owner.JumpInput() && !fromGround)) return;
    movementQueue.push_back({owner.PlayerPosition(), owner.JumpInput(), SignOf(owner.CurrentMovingSpeed())});
}

void PetAI::OnPlayerAttack(const std::shared_ptr<PlayerAttackData>& attack) {
    if (!InitPet::Answers(positionNumber, *attack)) return;
    petAnimation->PlayCastingAnimation(1);
    if (!castingEffectPrefab) return;
    Destroy(castingEffect);
    castingEffect =
        CustomUtils::CreateChildObject(castingEffectPrefab, Object().Child(0), {}, Quaternion::Euler(0, -90, 0));
}

void PetAI::OnPlayerHit() { petAnimation->PlayDamageAnimation(); }
void PetAI::OnPlayerDead() { petAnimation->PlayPetDeathAnimation(1); }
void PetAI::OnBattleStart() { petAnimation->PlayBattleIdleAnimation(1); }
void PetAI::OnBattleEnd() {
    if (playerCharacterState->movementState == MovementStates::Idle) petAnimation->PlayIdleAnimation(1);
    else petAnimation->PlayRunAnimation();
}
