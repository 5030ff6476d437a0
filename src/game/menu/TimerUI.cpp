#include "game/menu/TimerUI.h"

#include "game/gathering/GatheringCommands.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/travel/WayOut.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/badges/Notices.h"

COMPONENT(TimerUI);

static constexpr int ExitText = 262564, SecondsLeftText = 262854;

void TimerUI::StartTimer(float limitTime, std::function<void()> timerEndCallback) {
    EndTimer();
    LimitTime = Clock::RealTime() + limitTime;
    _timerEndCallback = std::move(timerEndCallback);
    beforeAlarmTime = -1;
    IsCounting = true;
    CoroutineManager::Instance()->AddCoroutine(this, Count());
}

void TimerUI::EndTimer() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    LimitTime = 0;
    _timerEndCallback = {};
}

Routine TimerUI::Count() {
    while (!IsCounting || LimitTime >= Clock::RealTime()) {
        if (IsCounting) {
            const int left = ToInt(LimitTime - Clock::RealTime());
            if (left == 30 || left == 10) ShowAlarm(left);
            DisplayTimer(left);
        }
        co_yield CoroutineManager::Wait(0.5f);
    }
    DisplayTimer(0);
    LimitTime = 0;
    // must be last: the callback may start the next timer
    if (const auto atEnd = std::exchange(_timerEndCallback, {})) atEnd();
}

void TimerUI::DisplayTimer(int remainTime) {
    const std::string text = Format("{0:D2}:{1:D2}", remainTime / 60, remainTime % 60);
    if (text != _customTextMesh->Text()) _customTextMesh->SetText(text);
}

void TimerUI::ShowAlarm(int remainTime) {
    if (std::exchange(beforeAlarmTime, remainTime) == remainTime) return;
    TellInField(FilledText(SecondsLeftText, {{ReplacingValueType::SECOND, remainTime}}));
}

void TimerUI::AskToExit() {
    if (GameSettingsManager::Instance()->IsTimeLimitField)
        WayOut::Ask(ExitText, GatheringCommands::RequestExitBehemoth);
}

void TimerUI::NameFields(Fields& f) {
    f("_customTextMesh", _customTextMesh);
    f.Action("OnClickExit", &TimerUI::OnClickExit);
}
