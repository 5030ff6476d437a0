#include "ground/core/time/TimeScheduler.h"

#include "engine/Clock.h"
#include "ground/core/util/CustomUtils.h"

bool ATimerItem::IsTimeUp() const { return Clock::Time() >= endTime; }

bool ARepeatTimerItem::IsInterval() {
    if (Clock::Time() < nextInterval) return false;
    nextInterval += repeatInterval;
    return true;
}

template <class Item>
static void Insert(std::vector<Item>& list, Item item) {
    const auto place = std::upper_bound(list.begin(), list.end(), item,
                                        [](const Item& a, const Item& b) { return a->endTime < b->endTime; });
    list.insert(place, std::move(item));
}

TimeScheduler::Single TimeScheduler::EnlistSingleTimer(float duration, std::function<void()> OnEnd) {
    auto item = std::make_shared<ATimerItem>(ATimerItem{Clock::Time() + duration, std::move(OnEnd)});
    Insert(singleTimerList, item);
    return item;
}
void TimeScheduler::EnlistSingleTimer(Single item) { Insert(singleTimerList, std::move(item)); }
void TimeScheduler::DelistSingleTimer(const Single& item) { std::erase(singleTimerList, item); }

TimeScheduler::Repeat TimeScheduler::EnlistRepeatTimer(float duration, float interval, std::function<void()> OnEnd,
                                                       std::function<void()> OnInterval, bool allowEcho, bool preTick) {
    const double now = Clock::Time();
    auto item = std::make_shared<ARepeatTimerItem>(ARepeatTimerItem{{now + duration, std::move(OnEnd)},
                                                                    interval,
                                                                    preTick ? now + interval : now,
                                                                    std::move(OnInterval),
                                                                    allowEcho});
    Insert(repeatTimerList, item);
    return item;
}
void TimeScheduler::EnlistRepeatTimer(Repeat item) { Insert(repeatTimerList, std::move(item)); }
void TimeScheduler::DelistRepeatTimer(const Repeat& item) { std::erase(repeatTimerList, item); }

void TimeScheduler::OnFixedStep() {
    while (!singleTimerList.empty() && singleTimerList.front()->IsTimeUp()) {
        const Single item = singleTimerList.front();
        singleTimerList.erase(singleTimerList.begin()); // before its callback, which may change the list
        CustomUtils::Execute(item->OnEnd);
    }
    stepping = repeatTimerList;
    for (const Repeat& item : stepping) {
        const auto place = std::find(repeatTimerList.begin(), repeatTimerList.end(), item);
        if (place == repeatTimerList.end()) continue; // another timer's callback removed it
        const bool ends = item->IsTimeUp();
        if (ends) repeatTimerList.erase(place);
        if ((!ends || item->allowEcho) && item->IsInterval()) CustomUtils::Execute(item->OnInterval);
        if (ends) CustomUtils::Execute(item->OnEnd);
    }
    stepping.clear();
}
