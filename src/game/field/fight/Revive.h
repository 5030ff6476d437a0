#pragma once
#include <optional>

class PlayerCharacterInit;

/// Revives the character if `hp` has a value, and adds a short protective buff.
void ReviveCharacter(const PlayerCharacterInit& character, std::optional<int> hp);
