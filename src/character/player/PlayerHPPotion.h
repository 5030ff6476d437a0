/*
 * Declares how other code reaches the own character's potion component and passes it the cooldown,
 * the pending request and the usable count.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class PlayerCharacterInit;

/// A character's use of HP potions.
class PlayerHPPotion : public Component {
public:
    // The Ref can be empty, so check it before calling anything on it.
    static Ref<PlayerHPPotion> OfPlayer() { return PENDING("the own character's potions", Ref<PlayerHPPotion>()); }
    void SetPotionLimit() { PENDING("the scene's limit on potions"); }
    void SetupEvents(const Ref<PlayerCharacterInit>& root) { PENDING("potions"); }
    void SetData() { PENDING("potions"); }
    void SetPlayerConsumeHpItem(int, int, uint8_t, int, int) { PENDING("potions"); }
    void SetIsCoolTime(bool) { PENDING("potions"); }
    void SetIsRequesting(bool) { PENDING("potions"); }
    void SetUseablePotionCount(int) { PENDING("potions"); }
};
