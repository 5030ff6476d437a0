/*
 * Counts down the day's purchases and tells listeners about each new count. Init must come first,
 * since it sets the limit that Reset goes back to. Both start a timer job for the next midnight,
 * whose Reset starts the one after it.
 */
#include "user/account/DailyTradeInfo.h"

#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"

static constexpr int TradesLeftText = 263786;
static constexpr int TradesResetText = 263787;

static TimeSpan UntilMidnight() {
    // Read once, so that both parts of the subtraction use the same moment. At 22:30 this gives
    // 1:30.
    const DateTime now = ServerTime();
    return now.Date().AddDays(1) - now;
}

void DailyTradeInfo::Init(int tradedCount) {
    // Cleared before the count is set, so that earlier listeners don't hear of it.
    OnUpdate.Clear();
    MaxTradeCount = BasisType::MARKET_BUY_LIMIT->GetInt();
    // A negative number of trades counts as 0. With a limit of 10, 3 trades leave 7, and 12 leave
    // 0, because SetCount stops at 0.
    SetCount(MaxTradeCount - std::max(tradedCount, 0));
    ResetAtMidnight();
}

void DailyTradeInfo::Reset() {
    SetCount(MaxTradeCount);
    ResetAtMidnight();
}

void DailyTradeInfo::DecreaseCount() { SetCount(Count - 1); }

void DailyTradeInfo::SetCount(int count) {
    Count = std::max(count, 0);
    OnUpdate(Count);
}

void DailyTradeInfo::ResetAtMidnight() {
    // Keeps at most one job waiting, even if Init is called again.
    DisposeLastTask();
    // one second after midnight: the timer may be early, and would then fire again and again until midnight
    const TimeSpan later = TimeSpan::FromSeconds(1);
    timedTask = GlobalDispatchTimer::Instance()->PushTimerJob([this] { Reset(); }, UntilMidnight() + later, this);
}

void DailyTradeInfo::DisposeLastTask() {
    if (timedTask) std::exchange(timedTask, nullptr)->Dispose();
}

std::string DailyTradeInfo::GetLeftCountString() const { return FilledText(TradesLeftText, {{"{count}", Count}}); }

std::string DailyTradeInfo::GetLeftTimeString() { return TimeWords::Filled(TradesResetText, UntilMidnight()); }
