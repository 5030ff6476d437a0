#pragma once
#include "ground/ui/framework/windows/OrvaneUIWidget.h"

/// Counts down in real time, in a text with "{hour}", "{minute}" and "{second}". Notifies its owner once at the end.
class TimerTextWidget : public OrvaneUIWidget {
public:
    enum class TimeTextType : int { HourMinuteSecond, MinuteSecond };
    enum class Event : int { TimeFinished };

    Ref<CustomTextMesh> textMesh;

    /// If `remainTime` is negative, the owner isn't notified.
    void SetText(std::string text, float remainTime, TimeTextType timeTextType = TimeTextType::HourMinuteSecond);
    static Event ConvertData(const std::any& data) { return std::any_cast<Event>(data); }

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void Refresh();
    int SecondsLeft() const;
    std::string Filled(int seconds) const;

    std::string text;
    double timeToFinish = 0;
    float updateTimer = 1;
    bool sendMessage = false, isTelling = false;
    TimeTextType timeTextType = TimeTextType::HourMinuteSecond;
};
