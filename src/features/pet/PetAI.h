#pragma once
#include "engine/Component.h"

struct CharacterStateContainer;

/// How a pet follows its owner.
class PetAI : public Component {
public:
    std::shared_ptr<CharacterStateContainer> playerCharacterState; // the owner's
};
