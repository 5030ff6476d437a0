#pragma once
#include <cstdint>

class NewsWorth;
enum class JobBaseType : int;

/// A level-up of the hero, possibly by several levels together.
struct LevelUp {
    struct Figures {
        int attack, defence, battlePower;
    };
    JobBaseType job;
    int16_t from, to;
    Figures before, after;

    /// How long the level-up window may wait. Only a short time in the main tutorial, whose dialogs take minutes.
    static NewsWorth Worth();
    static bool IsDue(); // true if the window is open or will open soon; tutorials wait for it
};
/// Opens LEVELUP_POPUP, or updates it if it is already open.
void ShowLevelUp(const LevelUp& gain); // game/menu
