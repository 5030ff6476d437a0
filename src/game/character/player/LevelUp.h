#pragma once
#include <cstdint>

class NewsWorth;
enum class JobBaseType : int;

/// A gain of the own level, which may pass several at once.
struct LevelUp {
    struct Figures {
        int attack, defence, battlePower;
    };
    JobBaseType job;
    int16_t from, to;
    Figures before, after;

    /// How long its window may wait: not long in the first lessons, which speak for minutes.
    static NewsWorth Worth();
    static bool IsDue(); // the window is to come, or open: a lesson lets it have its moment
};
/// The window LEVELUP_POPUP, or what it shows already.
void ShowLevelUp(const LevelUp& gain); // game/menu
