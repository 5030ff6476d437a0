#include "game/hud/notices/NotificationBase.h"

#include "engine/Clock.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

// An exception here must not block the box.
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
    alarmQue.insert(info.goesFirst ? alarmQue.begin() : alarmQue.end(), std::move(info));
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
    StopShowing(); // hide the box first, as afterWork may add the next notice
    for (const NotificationInfo& each : dropped) RunAfterWork(each);
}

bool NotificationBase::FindAlarmWithID(int id) const {
    return std::ranges::find(alarmQue, id, &NotificationInfo::id) != alarmQue.end();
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

bool NotificationBase::DropStale() {
    while (!alarmQue.empty() && IsNextStale()) {
        TakeNext();
        if (!EndCurrent()) return false;
    }
    return true;
}

bool NotificationBase::HasNextsTurnCome(std::optional<NoticeTurn>& turn) const {
    const auto due = alarmQue.front().goesFirst ? NoticeTurn::FirstNews : kind;
    if (!turn || turn->kind != due) turn.emplace(due);
    return turn->HasCome();
}

bool NotificationBase::IsTold(float shown, float seconds, bool isHidden) const {
    const NewsWorth& worth = curMainlyShowingAlarm->worth;
    return shown >= seconds || !worth.IsTrue() || (isHidden && (shown >= NewsWorth::ReadIn || !worth.IsWorthTelling()));
}

/// Shows the box if its turn has come. Returns for how long it was visible in this frame.
float NotificationBase::ShowInTurn(const NoticeTurn& turn) {
    alarmBoxGO->SetActive(turn.HasCome());
    return turn.HasCome() ? Clock::DeltaTime() : 0;
}

Routine NotificationBase::alarmCoroutine() {
    std::optional<NoticeTurn> turn;
    while (true) {
        if (!DropStale()) co_return;
        if (alarmQue.empty()) break;
        if (!HasNextsTurnCome(turn)) {
            co_yield nullptr;
            continue;
        }
        NotificationInfo& info = TakeNext();
        alarmBoxGO->SetActive(true);
        OnAlarmBoxActivate();
        SetDetailDisplay(info);
        for (int page = 0; info.showTime > 0 && ShowPage(page); page++)
            for (float shown = 0; !IsTold(shown, PageSeconds(), !alarmBoxGO->ActiveSelf());
                 shown += ShowInTurn(*turn)) {
                Move(shown / PageSeconds());
                co_yield nullptr;
            }
        alarmBoxGO->SetActive(false);
        StopShowing();
        turn.reset();
        if (!EndCurrent()) co_return;
    }
    Finish();
}

void NotificationBase::NameFields(Fields& f) {
    f("alarmBoxGO", alarmBoxGO);
    f("alarmTMesh", alarmTMesh);
    f("kind", kind);
}
