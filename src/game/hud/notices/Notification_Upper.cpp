#include "game/hud/notices/Notification_Upper.h"

#include "engine/Clock.h"
#include "engine/Template.h"
#include "game/hud/notices/SmallNotiShower.h"

COMPONENT(Notification_Upper);

bool Notification_Upper::IsNextDue() const {
    return !alarmQue.empty() && (!nowShowingShower || kind == NoticeTurn::Answer);
}

/// Many messages may have arrived while a window was open. Only the newest are shown, as the chat has them all.
bool Notification_Upper::IsNextStale() const {
    constexpr size_t fresh = 3;
    return (kind == NoticeTurn::News && alarmQue.size() > fresh) || NotificationBase::IsNextStale();
}

Routine Notification_Upper::alarmCoroutine() {
    std::optional<NoticeTurn> turn;
    while (nowShowingShower || !alarmQue.empty() || !hidingShowerList.empty()) {
        if (IsNextDue()) {
            if (nowShowingShower && !FadeCurrent()) co_return;
            if (!DropStale()) co_return;
        }
        if (!nowShowingShower && !alarmQue.empty()) {
            turn.emplace(kind);
            nowShowingShower = FreeShower();
            nowShowingShower->Show(TakeNext().text1);
        }
        if (nowShowingShower) {
            const bool shows = turn->HasCome();
            nowShowingShower->Object().SetActive(shows);
            nowShowingShower->UpdateProcess(shows ? Clock::DeltaTime() : 0);
            if (IsTold(nowShowingShower->elapsedTime, alarmShowingTime, !shows) && !FadeCurrent()) co_return;
        }
        if (!nowShowingShower) turn.reset();
        StepFading();
        co_yield nullptr;
    }
    Finish();
}

bool Notification_Upper::FadeCurrent() {
    nowShowingShower->StartHiding();
    hidingShowerList.push_back(std::exchange(nowShowingShower, nullptr));
    return EndCurrent();
}

Ref<SmallNotiShower> Notification_Upper::FreeShower() {
    for (const auto& each : showerList)
        if (each->state == SmallNotiShower::State::Hide) return each;
    return showerList.emplace_back(Instantiate(shower, &Object()));
}

void Notification_Upper::StepFading() {
    for (const auto& line : hidingShowerList) {
        line->UpdateProcess(Clock::DeltaTime());
        const float t = line->elapsedTime / hidingTime;
        if (t >= 1) line->Hide();
        line->SetAlpha(hidingAlphaCurve.Evaluate(t));
        line->Object().SetLocalPosition({0, hidingPosCurve.Evaluate(t) * hidingMoveDistance, 0});
    }
    std::erase_if(hidingShowerList, [](const auto& line) { return line->state == SmallNotiShower::State::Hide; });
}

void Notification_Upper::StopShowing() {
    nowShowingShower = nullptr;
    for (const auto& line : showerList) line->Hide();
    hidingShowerList.clear();
}

void Notification_Upper::NameFields(Fields& f) {
    NotificationBase::NameFields(f);
    f("shower", shower);
    f("alarmShowingTime", alarmShowingTime);
    f("hidingAlphaCurve", hidingAlphaCurve);
    f("hidingPosCurve", hidingPosCurve);
    f("hidingMoveDistance", hidingMoveDistance);
    f("hidingTime", hidingTime);
}
