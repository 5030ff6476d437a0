#pragma once
#include "engine/Clock.h"
#include "game/character/combat/buffs/StatusEffect.h"
#include "ground/data/tables/skills/BuffGameData.h"

#include <optional>

/// A buff that a character has now. It runs by the unscaled clock.
struct BuffTimeData : Mortal {
    BuffTimeData(const BuffGameData* record, int64_t milliseconds, int applyValue = 0)
        : buffReference(record), buffDuration(milliseconds), applyValue(applyValue) {}

    const BuffGameData* buffReference;
    int64_t buffDuration;
    float buffAddTime = Clock::UnscaledTime();
    float buffEndTime = buffAddTime + static_cast<float>(buffDuration) * 0.001f;
    int applyValue;             // what it adds to its stat
    bool isShare = false;       // in thousandths of that stat
    bool stopCondition = false; // a hit has ended it

    int BuffGroup() const { return buffReference->buff_group; }
    OptionType BuffOption() const { return buffReference->eBuffOptionType; }
    ::BuffType BuffType() const { return buffReference->eBuffType; }
    ::BuffSaveType BuffSaveType() const { return buffReference->eBuffSaveType; }
    bool BuffEnd() const { return stopCondition || Clock::UnscaledTime() > buffEndTime; }
    std::string ToString() const;

    void ApplyStatusEffect(const Ref<ACharacterHealth>& health);
    void UndoStatusEffect(); // nothing for one that wasn't applied

private:
    void OnHit() { stopCondition = true; }

    Ref<ACharacterHealth> baseHealth;
    std::optional<StatusEffect> statusEffect;
};
