/*
 * Counts down to a server time and calls a function once when it is reached. Until stores the end
 * and writes the first text; OnFrame then rewrites it when the shown second changes. The remaining
 * time is computed from the server time each time, so skipped frames cause no drift.
 */
#include "ground/ui/widgets/text/CountdownText.h"

#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(CountdownText);

static constexpr int DaysText = 269411;

void CountdownText::NameFields(Fields& f) { f("textId", textId); }

void CountdownText::Until(DateTime newEnd, std::function<void()> call) {
    end = newEnd;
    whenOver = std::move(call);
    // No real count is negative, so -1 makes Write set the text even if the number of seconds is
    // the same as before.
    shownSecond = -1;
    running = true;
    Write();
}

void CountdownText::Last(TimeSpan span, std::function<void()> call) { Until(ServerTime() + span, std::move(call)); }

TimeSpan CountdownText::Left() const { return std::max(TimeSpan(), end - ServerTime()); }

std::string CountdownText::Show(TimeSpan left) {
    if (left.Days())
        return FilledText(DaysText, {{ReplacingValueType::DAY, left.Days()}, {ReplacingValueType::HOUR, left.Hours()}});
    return left.Hours() ? Format("{0}:{1:D2}:{2:D2}", left.Hours(), left.Minutes(), left.Seconds())
                        : Format("{0}:{1:D2}", left.Minutes(), left.Seconds());
}

/// The text can also contain the days, hours and minutes as separate placeholders.
static std::string Around(int textId, const std::string& time, TimeSpan left) {
    return FilledText(textId, {{"{time}", time},
                               {ReplacingValueType::DAY, left.Days()},
                               {ReplacingValueType::HOUR, left.Hours()},
                               {ReplacingValueType::MINUTE, left.Minutes()}});
}

// Rounded up to seconds, so that it shows 0:00 only at the end.
void CountdownText::Write() {
    // With 6.2 seconds left this gives 7, and with exactly 6 it gives 6.
    const int64_t second = (Left().Ticks() + TimeSpan::PerSecond - 1) / TimeSpan::PerSecond;
    if (second == std::exchange(shownSecond, second)) return;
    std::string time = Show(TimeSpan(second * TimeSpan::PerSecond));
    if (textId) time = Around(textId, time, Left());
    if (!text) text = Object().Get<CustomTextMesh>();
    text->SetText(time);
}

void CountdownText::OnFrame() {
    if (!running) return;
    Write();
    if (Left() > TimeSpan()) return;
    // The state is cleared before the call, so that the function can start a new countdown with
    // Until. Clearing it afterwards would stop that countdown and drop its function.
    running = false;
    if (const auto call = std::exchange(whenOver, nullptr)) call();
}
