/*
 * Places a mark for each goal of a season once, in Init, and redraws the marks, bar and button in
 * Repaint. Enabling the page or receiving a reward only sets isStale; OnFrame then repaints, at
 * most once per frame. The state of the season stays in EventManager and is looked up through Info
 * each time. Its `id` is the goal whose reward is next, and a negative one means that no goal is
 * left. The lists achieveDataList and cutLine share their indices.
 */
#include "features/events/board/pages/EventBoardGoalEvent.h"

#include "engine/Pixels.h"
#include "game/Window.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/ui/widgets/controls/ProgressBars.h"

COMPONENT(EventBoardGoalEvent);
COMPONENT(EventBoardGoalEventCutLine);

using Goals = std::vector<const AchieveDatas*>;

static constexpr float BarLength = 500; // in pixels

void EventBoardGoalEventCutLine::NameFields(Fields& f) {
    f("value", value);
    f("line", line);
    f("completeMask", completeMask);
    f("reward", reward);
}

// Called at each Repaint, not just once, so it sets every part in both directions.
void EventBoardGoalEventCutLine::Init(const AchieveDatas& goal, const GoalEventInfo& info, bool isLast) {
    line->SetActive(!isLast);
    value->SetText((info.value >= goal.count ? "[B4FFB4FF]" : "") + goal.name);
    reward->Show(std::vector{goal.giftData});
    // The mask follows the claimed rewards, not the value: if the next goal is 12, goals 10 and 11
    // are masked, even if 12 is already reached. A negative id masks all.
    completeMask->SetActive(info.id < 0 || goal.id < info.id);
}

void EventBoardGoalEvent::NameFields(Fields& f) {
    EventBoardWindow::NameFields(f);
    f("title", title);
    f("canReceiveButton", canReceiveButton);
    f("cutLineRoot", cutLineRoot);
    f("cutLineTemplet", cutLineTemplet);
    f("progressBar", progressBar);
}

void EventBoardGoalEvent::OnWake() {
    canReceiveButton->Init(this, [this] {
        if (const GoalEventInfo* info = Info()) EventManager::Instance()->RequestGoalEventReward(*info);
    });
    // The next goal is set after this event, so update the page in the next frame.
    EventManager::Instance()->GetRewardGoalEvent.Add(this, [this](int, int) { isStale = true; });
}

// Returns a pointer to the manager's own entry, not to a copy, so the value raised in Repaint is
// also seen by the button's request.
GoalEventInfo* EventBoardGoalEvent::Info() const {
    auto& seasons = EventManager::Instance()->goalEventInfo;
    const int season = static_cast<const GoalEventData&>(*data).seasonId;
    const auto found = std::ranges::find(seasons, season, &GoalEventInfo::season);
    return found == seasons.end() ? nullptr : &*found;
}

void EventBoardGoalEvent::Init(const std::shared_ptr<EventData>& event) {
    EventBoardWindow::Init(event);
    title->SetText(event->eventName);
    const int season = static_cast<const GoalEventData&>(*event).seasonId;
    // Only addresses are kept, so the goals must outlive this page.
    for (const AchieveDatas& goal :
         AchieveDataManager::Instance()->GetAchieveDatasList(eAchieveCategoryType::Event, season))
        achieveDataList.push_back(&goal);
    // Must come before the marks are used: Repaint pairs marks and goals by index, and ProgressOf
    // expects the goals in order.
    std::ranges::sort(achieveDataList, {}, &AchieveDatas::id);
    for (size_t i = 0; i < achieveDataList.size(); i++) {
        const auto mark = cutLine.emplace_back(Instantiate(cutLineTemplet, cutLineRoot));
        // The last mark is at the end of the bar: four goals are at 125, 250, 375 and 500 pixels.
        const float x = BarLength * static_cast<float>(i + 1) / static_cast<float>(achieveDataList.size());
        mark->Object().SetLocalPosition({x / PixelsPerUnit, 0, -0.1f});
    }
}

void EventBoardGoalEvent::OnFrame() {
    if (std::exchange(isStale, false)) Repaint();
}

void EventBoardGoalEvent::Repaint() {
    GoalEventInfo* info = Info();
    // Without a season, -1 is searched for, which relies on no goal having that id. `goal` is then
    // null, so a goal that isn't null also means that `info` can be read.
    const auto current = std::ranges::find(achieveDataList, info ? info->id : -1, &AchieveDatas::id);
    const AchieveDatas* goal = current == achieveDataList.end() ? nullptr : *current;
    // Include the current level, even if the server hasn't counted it yet.
    if (goal && goal->contentType() == &*AchieveContentType::EVENT_LEVEL_UP)
        info->value = std::max<int>({info->value, AccountDataManager::Instance()->GetMostLevel(), OwnData().Level()});
    cutLineRoot->SetActive(info != nullptr);
    if (info)
        for (size_t i = 0; i < cutLine.size(); i++)
            cutLine[i]->Init(*achieveDataList[i], *info, i + 1 == cutLine.size());
    progressBar->SetValue(info ? ProgressOf(achieveDataList, info->id, info->value) : 1);
    canReceiveButton->SetBlock(!goal || info->value < goal->count);
}

// Each goal takes an equal part of the bar, however far apart the counts are. With counts of 10,
// 30 and 60, the second goal next and a value of 20, one goal is passed and half of the step from
// 10 to 30 is done: (1 + 0.5) / 3 = 0.5.
float EventBoardGoalEvent::ProgressOf(const Goals& goals, int nextId, int value) {
    // A value equal to the count still belongs to that goal's step and fills it up to the mark. A
    // value beyond an unclaimed goal moves on to a later step.
    const auto next = std::ranges::find_if(
        goals, [=](const AchieveDatas* goal) { return goal->id >= nextId && value <= goal->count; });
    if (nextId < 0 || next == goals.end()) return 1;
    const auto passed = static_cast<float>(next - goals.begin());
    const int from = next == goals.begin() ? 0 : (*std::prev(next))->count, step = (*next)->count - from;
    return std::max(0.f, (passed + ShareOf(value - from, step, 1)) / static_cast<float>(goals.size()));
}
