#pragma once
#include "data/tables/skills/BuffGameData.h"
#include "engine/Clock.h"

/// A buff that a character has now.
struct BuffTimeData {
    BuffTimeData(const BuffGameData* record, int64_t milliseconds, int applyValue = 0)
        : buffReference(record), buffDuration(milliseconds), applyValue(applyValue) {}

    const BuffGameData* buffReference;
    int64_t buffDuration;
    float buffAddTime = Clock::UnscaledTime();
    float buffEndTime = buffAddTime + static_cast<float>(buffDuration) * 0.001f;
    int applyValue; // what it adds to its stat

    int BuffGroup() const { return buffReference->buff_group; }
    OptionType BuffOption() const { return buffReference->eBuffOptionType; }
};
