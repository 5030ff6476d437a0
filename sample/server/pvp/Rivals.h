#pragma once

struct World;

/// Characters who never play, so that there is someone to compare with: once in a world, with points in each season.
void SettleRivals(World& world);
