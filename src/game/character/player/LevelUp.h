#pragma once
#include "ground/core/FromGame.h"

#include <cstdint>

enum class JobBaseType : int;

/// A gain of the own level, which may pass several at once.
struct LevelUp {
    struct Figures {
        int attack, defence, battlePower;
    };
    JobBaseType job;
    int16_t from, to;
    Figures before, after;
};
/// The window LEVELUP_POPUP, or what it shows already.
inline constinit FromGame<void(const LevelUp& gain)> ShowLevelUp;
