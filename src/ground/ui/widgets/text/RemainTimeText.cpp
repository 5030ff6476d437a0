/*
 * Keeps a countdown in words up to date in a text, recalculating it each frame once Until has set
 * the end.
 */
#include "ground/ui/widgets/text/RemainTimeText.h"

#include "engine/Fields.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(RemainTimeText);

void RemainTimeText::NameFields(Fields& f) {
    f("textId", textId);
    f("text", text);
}

DateTime RemainTimeText::NextDay() { return ServerTime().Date().AddDays(1); }

void RemainTimeText::Until(DateTime moment) {
    end = moment;
    isRunning = true;
    OnFrame();
}

void RemainTimeText::Keep(CustomTextMesh& text, int textId, DateTime until) {
    auto keeper = text.Object().Get<RemainTimeText>();
    if (!keeper) keeper = text.Object().Add<RemainTimeText>();
    // The text and its id must be set before Until, which fills in the text at once.
    keeper->text = &text;
    keeper->textId = textId;
    keeper->Until(until);
}

void RemainTimeText::OnFrame() {
    if (!isRunning) return;
    // After the end, the time left stays at zero instead of becoming negative.
    const TimeSpan left = std::max(TimeSpan(), end - ServerTime());
    const std::string now = TimeWords::Filled(textId, left);
    // Stores the new words and compares them with the old ones, so the text is set only when they
    // differ.
    if (std::exchange(shown, now) != now) text->SetText(now);
}
