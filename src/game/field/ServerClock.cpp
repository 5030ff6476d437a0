#include "engine/Clock.h"
#include "game/events/FreeDrawTimers.h"
#include "game/events/RestRewardDataManager.h"
#include "game/friends/FriendManager.h"
#include "game/hub/MultiGameManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/NonBlockingRequests.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

// End of the day.

void MultiGameManager::StartDayResetTimer() {
    const auto runner = CoroutineManager::Instance();
    runner->RemoveCoroutine(this, _dayResetTimer);
    _dayResetTimer = runner->AddCoroutine(this, DayResetTimer());
}

Routine MultiGameManager::DayResetTimer() {
    constexpr double day = 86400;
    // One second later: the server's time was rounded down, and requests made now must get the new day's data.
    double end = Clock::RealTime() + AccountDataManager::Instance()->free_left_time + 1;
    while (true) {
        co_yield CoroutineManager::Wait(static_cast<float>(std::max(end - Clock::RealTime(), 0.0)));
        {
            const NonBlockingRequests nonBlocking; // the player didn't ask for these requests, and may be fighting
            DayResetAction()();
        }
        for (IResetter& each : reseterList) each.SetNeedReset(true);
        do end += day;
        while (end <= Clock::RealTime()); // the phone may have slept for several days
    }
}

void MultiGameManager::HotTimeReset() {
    const auto account = AccountDataManager::Instance();
    account->hot_pay_cnt = 0;
    account->SetIsFreeHotTime(true);
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::HOTTIME);
    OnResetHotTime();
}

void MultiGameManager::ResetAccountData() {
    const auto account = AccountDataManager::Instance();
    account->isCheckAttendanceReward = false;
    Resetter(IResetter::Type::DailyMission).DoReset();
    account->SetIsGetAllClearReward(0);
    account->multiDungeonInitCount = account->eventMultiDungeonInitCount = 0;
    RestRewardDataManager::Instance()->Rest_Day_Limit = 0;
    FriendManager::Instance()->DailyFriendDeleteRemain = UINT8_MAX; // only the server knows the daily maximum
}

static void DailyMissionResseter() {
    const auto account = AccountDataManager::Instance();
    account->SetDailyMissionDailyCnt(0);
    account->SetDailyMissionSubCnt(0);
    account->SetDailyMissionMultCnt(0);
    account->SetDailyMissionCollectCnt(0);
}

static void MultiDungeonResseter() {
    const auto character = FindOwnData();
    if (!character) return;
    character->DayResetMultiDungeon();
    character->DayResetMultiDungeonBonus();
    character->DayResetEventMultiDungeon();
}

std::array<MultiGameManager::IResetter, 2> MultiGameManager::Resetters() {
    return {{{1, DailyMissionResseter}, {5, MultiDungeonResseter}}};
}

/// If a job fails, that is only logged, so that the clock continues.
static void RunQuietly(const std::function<void()>& job) {
    try {
        job();
    } catch (...) {
        PlatformLog::DroppedException("a timed job");
    }
}

void MultiGameManager::IResetter::SetNeedReset(bool value) {
    constexpr double ahead = 3600; // seconds; the server's reset may come that much earlier than the phone's own
    const DateTime now = DateTime::UtcNow();
    const bool isDone = !NeedTimerReset && now >= NextResetTime && now < NextResetTime.AddSeconds(ahead);
    NeedTimerReset = value && !isDone;
    if (NeedTimerReset) NextResetTime = now.AddMinutes(ResetTime);
}

void MultiGameManager::IResetter::DoReset() {
    NeedTimerReset = false;
    // until the next reset is due, this is the time of the last one
    NextResetTime = DateTime::UtcNow();
    RunQuietly(OnDoReset);
}

// Timed jobs.

void MultiGameManager::AddCharacterTimerJob(CharacterTimerJob job) {
    const auto later = std::ranges::upper_bound(timerJobList, job.dateTime, {}, &CharacterTimerJob::dateTime);
    timerJobList.insert(later, std::move(job));
}

void MultiGameManager::RemoveCharacterTimerJob(const std::string& key) {
    std::erase_if(timerJobList, [&](const CharacterTimerJob& job) { return job.key == key; });
}

void MultiGameManager::RunTimerJob() {
    if (timerJobList.empty() || timerJobList.front().dateTime >= ServerTime()) return;
    // removed from the list first, as the action may add and remove jobs itself
    const Action action = std::move(timerJobList.front().action);
    timerJobList.erase(timerJobList.begin());
    RunQuietly(action);
}

void MultiGameManager::OnFrame() {
    for (IResetter& each : reseterList)
        if (each.NeedTimerReset && each.NextResetTime < DateTime::UtcNow()) each.DoReset();
    if (!doDataMonitoring) return;
    timer -= Clock::DeltaTime();
    if (timer > 0) return;
    timer = 3;
    if (FreeDrawTimers::Instance()->FreePetTime() < 0) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::GACHA);
    RunTimerJob();
}
