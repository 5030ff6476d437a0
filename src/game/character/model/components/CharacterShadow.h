#pragma once
#include "engine/SceneObject.h"

class PlayerCharacterInit;
enum class MovementStates : int;

/// Shows its first child, a shadow on the ground, while its character is standing or walking.
class CharacterShadow : public Component {
public:
    /// Returns the shadow's object.
    Ref<SceneObject> InitPlayer(const Ref<PlayerCharacterInit>& character);
    void InitNPC() { shadowEffect = Object().Child(0); }

    void OnChangeState(MovementStates state);
    void ShowShadow() { shadowEffect->SetActive(true); }
    void HideShadow() { shadowEffect->SetActive(false); }

private:
    Ref<SceneObject> shadowEffect;
};
