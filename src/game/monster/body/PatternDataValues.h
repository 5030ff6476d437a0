#pragma once

#include <cstdint>
#include <vector>

#include "engine/Vector.h"

struct MonsterAIGameData;

/// One step of a patrol: resting or walking. In hundredths of a world unit, and milliseconds.
struct MonsterPatternData {
    int old_x = 0, x = 0, y = 0; // old_x: where the step starts; x and y: where it ends
    int dir = 0;                 // 0: resting
    int time = 0;
    int64_t old_acc_time = 0, acc_time = 0; // start and end time in the loop
};

/// A monster's patrol: a loop generated from the shared random table and played by the room's clock, so that all
/// clients see the same without sending messages.
class PatternDataValues {
public:
    explicit PatternDataValues(Vector2 spawnPos = {}) : spawnPos(spawnPos) {} // the monster stays at spawnPos
    /// Generates a patrol, and advances `seed` past the random numbers that it uses. If the patrol finds no way back to
    /// its start, `seed` doesn't change and isReady is false.
    PatternDataValues(int& seed, const MonsterAIGameData& ai, Vector2 spawnPos, Rect area, int layer);

    bool isReady = false;
    std::vector<MonsterPatternData> patternList;
    float minStateTime = 1; // seconds

    void SetCurPatternCount(); // moves on to the current step
    float StateTime() const;   // seconds from then until the step's end
    Vector2 NextPos() const;   // the step's end, in world units

private:
    void Append(int dir, int x, int time);

    Vector2 spawnPos;
    double currentPatternTime = 0;
    size_t curPatternCount = 0;
};
