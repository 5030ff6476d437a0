#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class PlayerCharacterInit;

/// The plate over a player's head.
class FieldPlayerUI : public Component {
public:
    void ShowUI() { PENDING("name plates"); }
};

/// Holds what is shown over a character.
class CharacterUI : public Component {
public:
    Ref<FieldPlayerUI> playerFieldUI;
    Ref<SceneObject> Init(const Ref<PlayerCharacterInit>& root) { return PENDING("name plates", nullptr); }
    void HandleOnStartGame() { PENDING("name plates"); }
};
