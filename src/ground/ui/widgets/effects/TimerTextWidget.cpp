#include "ground/ui/widgets/effects/TimerTextWidget.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(TimerTextWidget);

void TimerTextWidget::NameFields(Fields& f) { f("textMesh", textMesh); }

void TimerTextWidget::SetText(std::string newText, float remainTime, TimeTextType type) {
    text = std::move(newText);
    timeTextType = type;
    timeToFinish = Clock::RealTime() + remainTime;
    sendMessage = remainTime >= 0;
    Refresh();
}

void TimerTextWidget::OnFrame() {
    updateTimer -= Clock::DeltaTime();
    if (updateTimer > 0) return;
    updateTimer = 1;
    Refresh();
}

int TimerTextWidget::SecondsLeft() const {
    // Tolerance, so that the short time between setting and reading doesn't cost a whole second.
    return ToInt(std::floor(timeToFinish - Clock::RealTime() + 0.001));
}

void TimerTextWidget::Refresh() {
    if (sendMessage && !isTelling && SecondsLeft() <= 0) {
        sendMessage = false;
        isTelling = true; // if the handler starts a countdown of less than a second, its end is reported later
        const Ref<TimerTextWidget> self = this;
        if (const auto handler = EventHandler) handler(WidgetID, typeid(TimerTextWidget), Event::TimeFinished);
        if (!self) return;
        isTelling = false;
    }
    textMesh->SetText(Filled(SecondsLeft())); // calculated again, as the handler may have started another countdown
    textMesh->ForceRebuild();
    if (const auto bounds = WidgetBounds()) bounds->alignDirLength = textMesh->m_fcurWidth;
}

std::string TimerTextWidget::Filled(int seconds) const {
    const bool withHours = timeTextType == TimeTextType::HourMinuteSecond;
    if (withHours && text.empty()) return Object().Parent() ? Object().Parent()->name : "";
    auto filled = TextLocalizerExtensions::GetReplacer(text);
    if (withHours) filled.AddValue(ReplacingValueType::HOUR, FormatNumber(seconds / 3600, "00"));
    filled.AddValue(ReplacingValueType::MINUTE, FormatNumber((withHours ? seconds % 3600 : seconds) / 60, "00"));
    return filled.AddValue(ReplacingValueType::SECOND, FormatNumber(seconds % 60, "00")).Replace();
}
