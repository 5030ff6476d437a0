#pragma once

#include "engine/Vector.h"

class MonsterAI;

enum class eAiStateType : int { NONE, INIT, WAIT_TIME, GIVE_UP, PATROL, CHASE, CASTING, ATTACK, DEAD, RESPAWNING };

/// One stay of a monster in a state. It runs on real time, and may replace itself from any of its calls.
class AiState_Base {
public:
    /// Under SERVER control the time is that of the server's record, and nothing follows it.
    AiState_Base(MonsterAI& monAI, float moveSpeed, float stateTime, eAiStateType nextState);
    virtual ~AiState_Base() = default;

    virtual void Start() {}
    virtual void Update() { StateTimer(); }
    virtual void FixedUpdate() {}
    virtual void End() {}

    float TotalStateTime() const { return totalStateTime; } // 0: no end
    void SetTotalStateTime(float seconds) { totalStateTime = curStateTime = seconds; }
    bool IsTimeOut() const { return curStateTime < 0; }

protected:
    virtual void OnTimeOut(); // each frame from then on
    bool StateTimer();        // false once another state has taken over
    void CalcSyncSpeed();     // so as to reach the sync point in the state's time

    MonsterAI& monAI;
    eAiStateType nextState;
    float totalStateTime, curStateTime;
    float baseMoveSpeed, syncMoveSpeed, syncAnimSpeed = 1;
};
