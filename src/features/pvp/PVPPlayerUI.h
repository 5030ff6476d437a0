#pragma once
#include "engine/Component.h"

class ACharacterHealth;

enum class BrawlType : int { MeleePVP = 1, TeamBrawl = 2, TeamPVE = 3 };

/// The plate over a fighter in the arena.
class PVPPlayerUI : public Component {
public:
    void Init(BrawlType type, int score, int team, Ref<ACharacterHealth> health);
};
