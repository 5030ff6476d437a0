#pragma once

struct World;

/// Characters who never play, so that there is someone to compare with. Once in a world.
void SettleRivals(World& world);
