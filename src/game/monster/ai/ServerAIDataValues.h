#pragma once

#include <limits>

#include "engine/Clock.h"
#include "engine/Vector.h"

enum class ServerAI_State : int { NONE, SPAWN_WAIT, MOVE, IDLE, CASTING, ATTACK, CHASE, STUN, DEAD };

/// What the server last said that a monster does.
struct ServerAIDataValues {
    ServerAI_State cur_ServerAIState = ServerAI_State::NONE, prev_ServerAIState = ServerAI_State::NONE;
    float stateTotalTime = 0;
    Vector2 currentPos, nextPos; // in the world: where it was, and where it is to be when the time is over

    void Init(Vector2 startPos) {
        cur_ServerAIState = ServerAI_State::SPAWN_WAIT;
        SetStateTime(0.1f);
        currentPos = nextPos = startPos;
    }
    /// A frame longer, so that the next record comes first.
    void SetStateTime(float seconds) {
        stateTotalTime = seconds + std::numeric_limits<float>::min() + Clock::DeltaTime();
    }
};
