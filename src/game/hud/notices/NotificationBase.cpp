#include "game/hud/notices/NotificationBase.h"

#include "engine/Clock.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

// One that fails must not leave the box stuck.
static void RunAfterWork(const NotificationInfo& info) {
    try {
        if (info.afterWork) info.afterWork();
    } catch (...) {
        PlatformLog::CurrentException("after a notification");
    }
}

void NotificationBase::AddNotification(NotificationInfo info) {
    Object().SetActive(true);
    if (!Object().ActiveInScene()) return;
    alarmQue.insert(info.endsWithMap ? alarmQue.begin() : alarmQue.end(), std::move(info));
    if (showingCoroutine) return;
    showingCoroutine = alarmCoroutine();
    CoroutineManager::Instance()->AddCoroutine(this, *showingCoroutine);
}

void NotificationBase::QuitShowingCoroutine() {
    alarmBoxGO->SetActive(false);
    if (!showingCoroutine) return;
    CoroutineManager::Instance()->RemoveCoroutine(this, *std::exchange(showingCoroutine, {}));
    quits++;
    auto dropped = std::exchange(alarmQue, {});
    if (auto current = std::exchange(curMainlyShowingAlarm, {})) dropped.push_front(std::move(*current));
    StopShowing(); // before the after-work, which may hand it the next one
    for (const NotificationInfo& each : dropped) RunAfterWork(each);
}

bool NotificationBase::FindAlarmWithID(int id) const {
    return std::ranges::find(alarmQue, id, &NotificationInfo::id) != alarmQue.end();
}

void NotificationBase::OnLeftMap() {
    std::erase_if(alarmQue, std::mem_fn(&NotificationInfo::endsWithMap));
    if (curMainlyShowingAlarm && curMainlyShowingAlarm->endsWithMap) curMainlyShowingAlarm->showTime = 0;
}

NotificationInfo& NotificationBase::TakeNext() {
    curMainlyShowingAlarm = std::move(alarmQue.front());
    alarmQue.pop_front();
    return *curMainlyShowingAlarm;
}

bool NotificationBase::EndCurrent() {
    const int quitsBefore = quits;
    RunAfterWork(*std::exchange(curMainlyShowingAlarm, {}));
    return quits == quitsBefore;
}

float NotificationBase::ShowInTurn(const NoticeTurn& turn) {
    alarmBoxGO->SetActive(turn.HasCome());
    return turn.HasCome() ? Clock::DeltaTime() : 0;
}

Routine NotificationBase::alarmCoroutine() {
    while (!alarmQue.empty()) {
        const NoticeTurn turn(kind);
        while (!turn.HasCome() && !alarmQue.empty()) co_yield nullptr;
        if (alarmQue.empty()) break; // it told of a place that has been left
        NotificationInfo& info = TakeNext();
        alarmBoxGO->SetActive(true);
        OnAlarmBoxActivate();
        SetDetailDisplay(info);
        for (float elapsed = 0; elapsed < info.showTime; elapsed += ShowInTurn(turn)) co_yield nullptr;
        alarmBoxGO->SetActive(false);
        if (!EndCurrent()) co_return;
    }
    Finish();
}

void NotificationBase::NameFields(Fields& f) {
    f("alarmBoxGO", alarmBoxGO);
    f("alarmTMesh", alarmTMesh);
    f("kind", kind);
}
