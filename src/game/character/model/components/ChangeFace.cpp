#include "game/character/model/components/ChangeFace.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/data/tables/items/OptionType.h"
#include "user/character/BuffTimeData.h"

COMPONENT(ChangeFace);

static constexpr float damageDuration = 0.3f;

static FaceType FaceUnder(OptionType effect) {
    if (effect == OptionType::STUN) return FaceType::Debuff_1;
    return effect == OptionType::SLEEP ? FaceType::Debuff_2 : FaceType::Normal;
}

void ChangeFace::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    const auto reset = [this](auto&&...) { ResetExpression(); };
    const auto adjust = [this](auto&&...) { AdjustFacialExpression(); };

    PlayerHealth& health = *root->playerHealth;
    health.OnHit.Add(this, [this] { SetTimedFacialExpression(FaceType::Damage, damageDuration); });
    health.OnDeath.Add(this, [this] { SetFacialExpression(FaceType::Death); });
    health.OnRevival.Add(this, reset);
    health.OnReset.Add(this, reset);

    PlayerBaseAttack& attack = *root->playerAttack;
    attack.OnStartCharge.Add(this, adjust);
    attack.OnStopCharge.Add(this, adjust);
    attack.OnPlayerAttackStart.Add(this, adjust);
    attack.OnPlayerAttackContinue.Add(this, adjust);
    attack.OnPlayerAttackEnd.Add(this, adjust);

    root->playerSocialMotion->m_OnFinishSocialMotion.Add(this, reset);
    root->playerSocialMotion->m_OnStoppedSocialMotion.Add(this, reset);

    PlayerBuff& buffs = *root->playerBuff;
    buffs.OnApplyBuff.Add(this, [this](const auto& buff) { SetFacialExpression(FaceUnder(buff.BuffOption())); });
    buffs.OnRemoveBuff.Add(this, adjust);
}

void ChangeFace::SetResources() {
    faceMat = playerInit->charAssemblyData->headMaterial;
    ResetExpression();
}

void ChangeFace::InitAnimationEventListners(const Ref<AnimationHit>& target) {
    target->OnMotionEnd.Add(this, &ChangeFace::ResetExpression);
#define ROW(handler, signal, face) target->signal.Add(this, [this] { ForceSetExpression(FaceType::face); });
    SOCIAL_FACES(ROW)
#undef ROW
}

// Reads the textures from the model's data each time, as a new face replaces them.
void ChangeFace::SetPicture(FaceType type) {
    faceMat->SetMainTexture(playerInit->charAssemblyData->facialExpressions[static_cast<size_t>(type)]);
}

void ChangeFace::Show(FaceType rank, FaceType picture) {
    if (!CanUpdate()) return;
    timedExpression = false;
    currentFaceType = rank;
    SetPicture(picture);
}

void ChangeFace::SetFacialExpression(FaceType type) {
    if (!CanUpdate() || type <= currentFaceType) return;
    currentFaceType = type;
    SetPicture(type);
}

void ChangeFace::SetTimedFacialExpression(FaceType type, float duration) {
    if (!CanUpdate() || type < currentFaceType) return;
    Show(type, type);
    timedExpression = true;
    returnFaceTime = Clock::Time() + duration;
}

void ChangeFace::AdjustFacialExpression() {
    ResetExpression();
    const CharacterStateContainer& state = playerInit->CharacterState();
    if (state.isDying) return SetFacialExpression(FaceType::Death);
    const BuffGameData* effect = playerInit->playerBuff->GetLastActiveStatusEffect(nullptr);
    if (!effect) return;
    if (state.isAttacking) SetFacialExpression(FaceType::Action);
    SetFacialExpression(FaceUnder(effect->eBuffOptionType));
}

void ChangeFace::Blink() {
    const double now = Clock::Time();
    if (timedExpression) {
        if (now > returnFaceTime) AdjustFacialExpression();
    } else if (currentFaceType == FaceType::Normal && now > nextBlinkTime) {
        nextBlinkTime = now + blinkDuration + Random::Range(3.f, 5.f);
        SetTimedFacialExpression(FaceType::Death, blinkDuration); // this expression has closed eyes
    }
}
