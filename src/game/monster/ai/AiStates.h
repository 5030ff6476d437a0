#pragma once

#include "engine/Vector.h"

class MonsterAI;

enum class eAiStateType : int { NONE, INIT, WAIT_TIME, GIVE_UP, PATROL, CHASE, CASTING, ATTACK, DEAD, RESPAWNING };

/// The base of a monster's states. An object is created each time a state is entered. States use real time, and may be
/// replaced by another state in any of these functions.
class AiState_Base {
public:
    /// Under SERVER control, uses the time of the server's record instead, and ignores nextState.
    AiState_Base(MonsterAI& monAI, float moveSpeed, float stateTime, eAiStateType nextState);
    virtual ~AiState_Base() = default;

    virtual void Start() {}
    virtual void Update() { StateTimer(); }
    virtual void FixedUpdate() {}
    virtual void End() {}

    float TotalStateTime() const { return totalStateTime; } // in seconds; 0: no limit
    void SetTotalStateTime(float seconds) { totalStateTime = curStateTime = seconds; }
    bool IsTimeOut() const { return curStateTime < 0; }

protected:
    virtual void OnTimeOut(); // called in each frame after the time is over
    bool StateTimer();        // false if another state has replaced this one
    void CalcSyncSpeed();     // calculates the speed at which the monster arrives at the sync point on time

    MonsterAI& monAI;
    eAiStateType nextState;
    float totalStateTime, curStateTime;
    float baseMoveSpeed, syncMoveSpeed, syncAnimSpeed = 1;
};
