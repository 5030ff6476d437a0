#pragma once
#include "engine/Clock.h"
#include "ground/data/tables/skills/BuffGameData.h"

#include <memory>

class ACharacterHealth;
class StatusEffect;

/// A buff that a character has now. It runs by the unscaled clock.
struct BuffTimeData : Mortal {
    BuffTimeData(const BuffGameData* record, int64_t milliseconds, int applyValue = 0)
        : buffReference(record), buffDuration(milliseconds), applyValue(applyValue) {}

    const BuffGameData* buffReference;
    int64_t buffDuration;
    double buffAddTime = Clock::UnscaledTime();
    double buffEndTime = buffAddTime + static_cast<float>(buffDuration) * 0.001f;
    int applyValue;             // what it adds to its stat
    bool isShare = false;       // in thousandths of that stat
    bool stopCondition = false; // a hit has ended it

    int BuffGroup() const { return buffReference->buff_group; }
    OptionType BuffOption() const { return buffReference->eBuffOptionType; }
    ::BuffType BuffType() const { return buffReference->eBuffType; }
    ::BuffSaveType BuffSaveType() const { return buffReference->eBuffSaveType; }
    bool BuffEnd() const { return stopCondition || Clock::UnscaledTime() > buffEndTime; }
    std::string ToString() const;

    // What a figure in the field feels of it (game/character/combat/buffs/StatusEffect.h).
    Ref<ACharacterHealth> baseHealth;
    std::shared_ptr<const StatusEffect> statusEffect;
};
