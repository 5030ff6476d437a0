/*
 * Draws an event's login gifts and counts down to the event's end. Init hides the panel and calls
 * the subclass's Request, which hands its data to Render. Render either fills the panel and starts
 * the countdown, or sets isOver when there are no gifts. OnFrame acts on these flags: it closes
 * the window or updates the remaining time.
 */
#include "features/events/rewards/LoginGiftUI.h"

#include "game/Window.h"
#include "game/events/EventManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(LoginGiftSlot);

namespace Place = ReplacingValueType;

static constexpr int DayText = 269432, LastDayText = 264056;

void LoginGiftSlot::NameFields(Fields& f) {
    f("reward", reward);
    f("dayText", dayText);
    f("rewardName", rewardName);
    f("receivedMask", receivedMask);
}

void LoginGiftSlot::SetData(int day, const GiftData& gift, bool isReceived) {
    reward->Show(std::vector{gift});
    dayText->SetText(FilledText(DayText, {{Place::DAY, day}}));
    rewardName->SetText(CommonUtil::GetGiftDataToNameAndCount(gift));
    receivedMask->SetActive(isReceived);
}

void LoginGiftUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("Panel", Panel);
    f("dateLimitText", dateLimitText);
    f("timeLimitText", timeLimitText);
    f("finalRewardDayText", finalRewardDayText);
    f("finalRewardItemText", finalRewardItemText);
    f("scroll", scroll);
    f("slotTemplate", slotTemplate);
    f("finalRewardItemSprite", finalRewardItemSprite);
    f("finalRewardCompleteMask", finalRewardCompleteMask);
}

void LoginGiftUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    Panel->SetActive(false); // hidden until the data has loaded
    Request();
}

void LoginGiftUI::Render(const std::shared_ptr<DailyRewardEventData>& event, int receivedDays) {
    // SetRewardList reads the last gift without a check, so an empty list must stop here.
    isOver = !event || event->rewardList.empty();
    if (isOver) return;
    Panel->SetActive(true);
    endTime = event->endTIme;
    isCounting = true;
    // No remaining time gives -1, so the text is written in the next frame even if Render runs
    // again within the same second.
    shownSecond = -1;
    dateLimitText->SetText(ParseDateLimitString(Times::OnDevice(event->startTime), Times::OnDevice(event->endTIme)));
    SetRewardList(event->rewardList, receivedDays);
}

// Can run again on an open window, as when AllocationUI moves to another season, so the old slots
// are removed first. They must be destroyed at once: with a delayed destruction the child count
// would not fall and the loop would not end.
void LoginGiftUI::SetRewardList(const std::vector<GiftData>& gifts, int receivedDays) {
    const int last = static_cast<int>(gifts.size());
    while (scroll->contentContainer->ChildCount() > 0) DestroyNow(scroll->contentContainer->Child(0));
    // Stops before the last gift, which has its own place. With 7 gifts and 3 received days, days
    // 1 to 6 get slots from gifts[0] to gifts[5], and days 1 to 3 are ticked.
    for (int day = 1; day < last; day++)
        Instantiate(slotTemplate, scroll->contentContainer)->SetData(day, gifts[day - 1], day <= receivedDays);
    // Up to four gifts leave at most three slots in the list, which then form a single column.
    scroll->contentContainer->Get<Grid>()->columns = last <= 4 ? 1 : 2;

    finalRewardDayText->SetText(FilledText(LastDayText, {{Place::DAY, last}}));
    finalRewardItemText->SetText(CommonUtil::GetGiftDataToNameAndCount(gifts.back()));
    CommonUtil::SetGiftDataToSprite(finalRewardItemSprite, gifts.back());
    finalRewardCompleteMask->SetActive(last <= receivedDays);
}

std::string LoginGiftUI::ParseDateLimitString(DateTime start, DateTime end) {
    return TimeWords::Date(start) + " ~ " + TimeWords::Date(TimeWords::LastDay(end));
}

// Shows the largest unit that isn't zero and the one below it, dropping the rest: 2 days, 5 hours
// and 40 minutes give 2 days and 5 hours. Below a minute only seconds remain.
std::string LoginGiftUI::TimeLeft(TimeSpan left) {
    constexpr int daysText = 262714, hoursText = 262708, minutesText = 262705;
    if (left.Days() > 0) return FilledText(daysText, {{Place::DAY, left.Days()}, {Place::HOUR, left.Hours()}});
    if (left.Hours() > 0) return FilledText(hoursText, {{Place::HOUR, left.Hours()}, {Place::MINUTE, left.Minutes()}});
    if (left.Minutes() > 0)
        return FilledText(minutesText, {{Place::MINUTE, left.Minutes()}, {Place::SECOND, left.Seconds()}});
    return FilledText(ValueTexts::Seconds, {{Place::SECOND, left.Seconds()}});
}

// The default is a countdown at zero; a subclass can override it with a text of its own.
std::string LoginGiftUI::EndText() const { return FilledText(ValueTexts::Seconds, {{Place::SECOND, 0}}); }

void LoginGiftUI::OnFrame() {
    // Clearing the flag while reading it makes the window close only once, and returning here
    // skips the timer.
    if (std::exchange(isOver, false)) return Close();
    if (isCounting) UpdateTimerText();
}

void LoginGiftUI::UpdateTimerText() {
    const TimeSpan left = endTime - ServerTime();
    // Compares whole seconds, so the text is rebuilt only when the shown value can change, not in
    // every frame.
    const int64_t second = left.Ticks() / TimeSpan::PerSecond;
    if (second == std::exchange(shownSecond, second)) return;
    // When no time is left, EndText is written and counting stops, so OnFrame no longer calls this
    // method until Render starts it again.
    isCounting = left > TimeSpan();
    timeLimitText->SetText(isCounting ? TimeLeft(left) : EndText());
}
