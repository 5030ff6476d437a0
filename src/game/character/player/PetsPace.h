#pragma once

// Pets keep their owner's pace.

void SetForwardSpeedOfPets(float speed, bool isPlayer, int cid);   // game/pets
void SetAnimationSpeedOfPets(float speed, bool isPlayer, int cid); // game/pets
