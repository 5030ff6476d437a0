#pragma once

struct World;

/// Creates simulated characters to compete with in rankings: once per world, with new points for each season.
void SettleRivals(World& world);
