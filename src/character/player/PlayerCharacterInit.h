#pragma once
#include "character/player/CharacterManager.h"

/// The root of a player's character in the field.
class PlayerCharacterInit : public Component {
public:
    std::shared_ptr<CharacterManager::ACharacterStats> playerStats; // absent until they are first worked out
};
