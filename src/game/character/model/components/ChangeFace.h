#pragma once
#include "engine/Component.h"
#include "game/character/model/FaceType.h"
#include "game/character/player/IUpdate.h"

class AnimationHit;
class Material;
class PlayerCharacterInit;

/// The face of a player's character in the field: it blinks, and shows hits, death, status effects and what social
/// motions ask for. Until it has a model's face nothing here does anything.
class ChangeFace : public Component, public IFixedUpdate {
public:
    static constexpr float blinkDuration = 0.18f;

    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void SetResources(); // of the model that was just built
    void InitAnimationEventListners(const Ref<AnimationHit>& target);

    void ResetExpression() { Show(FaceType::Normal, FaceType::Normal); }
    /// Replaces only a lower face.
    void SetFacialExpression(FaceType type);
    /// Replaces no higher one; after that many seconds of game time the character's state chooses.
    void SetTimedFacialExpression(FaceType type, float duration);
    /// Replaces any face, and counts as Social.
    void ForceSetExpression(FaceType type) { Show(FaceType::Social, type); }
    /// Chooses by the character's state.
    void AdjustFacialExpression();
    void OnAttackStart() { AdjustFacialExpression(); }
    void OnAttackEnd() { AdjustFacialExpression(); }

    bool CanUpdate() const override { return faceMat != nullptr; }
    void OnFixedUpdate() override { Blink(); }

private:
    void Blink();
    void Show(FaceType rank, FaceType picture); // untimed
    void SetPicture(FaceType type);

    Ref<PlayerCharacterInit> playerInit;
    std::shared_ptr<Material> faceMat;
    FaceType currentFaceType = FaceType::Normal;
    bool timedExpression = false;
    double returnFaceTime = 0, nextBlinkTime = 0;
};
