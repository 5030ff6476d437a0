#pragma once

// Pets move at their owner's speed.

void SetForwardSpeedOfPets(float speed, bool isPlayer, int cid);   // game/pets
void SetAnimationSpeedOfPets(float speed, bool isPlayer, int cid); // game/pets
