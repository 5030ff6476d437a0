#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

class PlayerCharacterInit;
struct BuffGameData;
struct BuffTimeData;

/// The buffs and status effects on a player's character.
class PlayerBuff : public Component {
public:
    Signal<const BuffTimeData&> OnApplyBuff, OnRemoveBuff;

    void SetupEvents(const Ref<PlayerCharacterInit>& root) { PENDING("buffs"); }
    void SetData() { PENDING("buffs"); }
    /// The newest stun, sleep or root that still runs; null if there is none.
    const BuffGameData* GetLastActiveStatusEffect(const BuffTimeData* exceptData) const {
        return PENDING("buffs", nullptr);
    }
};
