#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class PlayerHealth;

enum class eHPBarType : int { PLAYER };

/// The bar of whoever the own character last hit.
class MonsterHealthUI : public Component {
public:
    void TurnOnHpBarPlayer(eHPBarType type, Ref<PlayerHealth> target) { PENDING("the target's bar"); }
};
