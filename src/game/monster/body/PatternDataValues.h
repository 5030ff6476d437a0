#pragma once

#include <cstdint>
#include <vector>

#include "engine/Vector.h"

struct MonsterAIGameData;

/// A rest or a walk, in hundredths of the world and milliseconds.
struct MonsterPatternData {
    int old_x = 0, x = 0, y = 0; // from where, to where
    int dir = 0;                 // 0 for a rest
    int time = 0;
    int64_t old_acc_time = 0, acc_time = 0; // its start and end in the loop
};

/// A monster's patrol: a loop that is drawn from the shared random table and played by the room's clock, so that all
/// in the room see the same without a message.
class PatternDataValues {
public:
    explicit PatternDataValues(Vector2 spawnPos = {}) : spawnPos(spawnPos) {} // it stays there
    /// Moves `seed` on past its draws, unless it finds no way back to its start and so isn't ready.
    PatternDataValues(int& seed, const MonsterAIGameData& ai, Vector2 spawnPos, Rect area, int layer);

    bool isReady = false;
    std::vector<MonsterPatternData> patternList;
    float minStateTime = 1; // seconds

    void SetCurPatternCount(); // to the step of this moment
    float StateTime() const;   // the seconds that were left of it
    Vector2 NextPos() const;   // where it ends, in the world

private:
    void Append(int dir, int x, int time);

    Vector2 spawnPos;
    double currentPatternTime = 0;
    size_t curPatternCount = 0;
};
