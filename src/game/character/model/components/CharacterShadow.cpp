#include "game/character/model/components/CharacterShadow.h"

#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"

COMPONENT(CharacterShadow);

Ref<SceneObject> CharacterShadow::InitPlayer(const Ref<PlayerCharacterInit>& character) {
    character->playerMovement->OnChangeState.Add(this, &CharacterShadow::OnChangeState);
    return shadowEffect = Object().Child(0);
}

void CharacterShadow::OnChangeState(MovementStates state) {
    state == MovementStates::Idle || state == MovementStates::Move ? ShowShadow() : HideShadow();
}
