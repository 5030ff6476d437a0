#pragma once
#include "engine/Component.h"
#include "game/character/model/FaceType.h"
#include "game/character/player/IUpdate.h"

class AnimationHit;
class Material;
class PlayerCharacterInit;

/// The facial expressions of a player's character in the field: blinking, hits, death, status effects and social
/// motions. Does nothing until the model has a face.
class ChangeFace : public Component, public IFixedUpdate {
public:
    static constexpr float blinkDuration = 0.18f;

    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void SetResources(); // call after the model has been built
    void InitAnimationEventListners(const Ref<AnimationHit>& target);

    void ResetExpression() { Show(FaceType::Normal, FaceType::Normal); }
    /// Replaces only expressions with lower priority.
    void SetFacialExpression(FaceType type);
    /// Replaces expressions with the same or lower priority. After `duration` seconds of game time, shows the one for
    /// the character's state.
    void SetTimedFacialExpression(FaceType type, float duration);
    /// Always replaces the current expression. The new one has the priority of Social.
    void ForceSetExpression(FaceType type) { Show(FaceType::Social, type); }
    /// Shows the expression for the character's state.
    void AdjustFacialExpression();
    void OnAttackStart() { AdjustFacialExpression(); }
    void OnAttackEnd() { AdjustFacialExpression(); }

    bool CanUpdate() const override { return faceMat != nullptr; }
    void OnFixedUpdate() override { Blink(); }

private:
    void Blink();
    void Show(FaceType rank, FaceType picture); // shows the expression without a time limit
    void SetPicture(FaceType type);

    Ref<PlayerCharacterInit> playerInit;
    std::shared_ptr<Material> faceMat;
    FaceType currentFaceType = FaceType::Normal;
    bool timedExpression = false;
    double returnFaceTime = 0, nextBlinkTime = 0;
};
