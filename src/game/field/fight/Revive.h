#pragma once
#include <optional>

class PlayerCharacterInit;

/// Back on its feet, if there are any HP, and safe for a moment.
void ReviveCharacter(const PlayerCharacterInit& character, std::optional<int> hp);
