#pragma once

#include <limits>

#include "engine/Clock.h"
#include "engine/Vector.h"

enum class ServerAI_State : int { NONE, SPAWN_WAIT, MOVE, IDLE, CASTING, ATTACK, CHASE, STUN, DEAD };

/// A monster's current action, as last reported by the server.
struct ServerAIDataValues {
    ServerAI_State cur_ServerAIState = ServerAI_State::NONE, prev_ServerAIState = ServerAI_State::NONE;
    float stateTotalTime = 0;
    // in world units: the position at the start of the action, and the one to reach by its end
    Vector2 currentPos, nextPos;

    void Init(Vector2 startPos) {
        cur_ServerAIState = ServerAI_State::SPAWN_WAIT;
        SetStateTime(0.1f);
        currentPos = nextPos = startPos;
    }
    /// Adds one frame, so that the next record arrives before the time is over.
    void SetStateTime(float seconds) {
        stateTotalTime = seconds + std::numeric_limits<float>::min() + Clock::DeltaTime();
    }
};
