#pragma once
#include "engine/Clock.h"
#include "ground/data/tables/skills/BuffGameData.h"

#include <memory>

class ACharacterHealth;
class StatusEffect;

/// An active buff of a character. Its time isn't affected by the time scale.
struct BuffTimeData : Mortal {
    BuffTimeData(const BuffGameData* record, int64_t milliseconds, int applyValue = 0)
        : buffReference(record), buffDuration(milliseconds), applyValue(applyValue) {}

    const BuffGameData* buffReference;
    int64_t buffDuration;
    double buffAddTime = Clock::UnscaledTime();
    double buffEndTime = buffAddTime + static_cast<float>(buffDuration) * 0.001f;
    int applyValue;             // the amount added to the buff's stat
    bool isShare = false;       // applyValue is in thousandths of the stat
    bool stopCondition = false; // true once a hit has ended the buff early

    int BuffGroup() const { return buffReference->buff_group; }
    OptionType BuffOption() const { return buffReference->eBuffOptionType; }
    ::BuffType BuffType() const { return buffReference->eBuffType; }
    ::BuffSaveType BuffSaveType() const { return buffReference->eBuffSaveType; }
    bool BuffEnd() const { return stopCondition || Clock::UnscaledTime() > buffEndTime; }
    std::string ToString() const;

    // Its effect on a character in the field (game/character/combat/buffs/StatusEffect.h).
    Ref<ACharacterHealth> baseHealth;
    std::shared_ptr<const StatusEffect> statusEffect;
};
