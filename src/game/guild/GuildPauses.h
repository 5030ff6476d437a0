#pragma once
#include "engine/Clock.h"

/// Limits requests that windows send each time they open. After a request, the next one is allowed only after some
/// seconds, unless there is news.
class RequestPause {
public:
    static constexpr int REQUEST_PULLING_DELAY = 10, REQUEST_PULLING_BOARD_DELAY = 180; // seconds
    bool IsOn() const { return !Clock::Reached(end); }
    void Start(int seconds = REQUEST_PULLING_DELAY) { end = Clock::RealTime() + seconds; }
    void LetThrough() { end = 0; } // call if there is news: allows the next request immediately

private:
    double end = 0;
};

/// The pauses that are reset when the player leaves the guild.
struct GuildPauses {
    RequestPause m_requestMyGuildGuildTime, m_requestRecommendTime, m_requestAttendTime, m_requestMemberTime,
        m_requestSkillTime, m_requestJoinListTime, m_requestApproveListTime, m_requestBoardListTime,
        m_requestOnlineListTime;
};
