#include "game/events/EventManager.h"

#include "game/events/AchieveDataManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Gains.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/items/UserItemData.h"

COMPONENT(EventManager);

using enum E_GAME_EVENT_TYPE;

static constexpr int GoalRewardText = 262125, PrizeText = 262121, MailedText = 260517;

void EventManager::OnWake() { NetworkManager::Instance()->OnLoadUserInfo.Add(this, &EventManager::ClearAllList); }

// The list.

void EventManager::ClearAllList() {
    isInited = isInitedBox = false;
    curEventVer = -1;
    ForgetLoginGifts();
    ClearEventList();
}

void EventManager::ClearEventList() {
    EventDataList.clear();
    SortedEventDataList.clear();
}

void EventManager::Init(bool ignoreExtraData, AfterWork afterAction) {
    ClearAllList();
    RequestEventList(ignoreExtraData, std::move(afterAction), curEventVer);
}

void EventManager::RequestEventList(bool ignoreExtraData, AfterWork afterAction, int eventVer) {
    asking.Free().Ask(Protocol::REQUEST_EVENT_LIST, Keys({{"1", eventVer}, {"2", uint8_t{!ignoreExtraData}}}),
                      Bound(this, [this](const Record& reply) { TakeEventList(*reply); }),
                      [afterAction = std::move(afterAction)](const auto&) {
                          if (afterAction) afterAction();
                      });
}

/// The reply may lack the claimed steps. Then the steps of an event that is already known stay unchanged.
static void TakeSteps(StepByStepEvent& event, const std::vector<std::shared_ptr<EventData>>& listed,
                      const RecordReader& read, const char* score, const char* claimed) {
    for (const auto& each : listed)
        if (each->eventType == event.gameEventType && (read.Has(claimed) || each->seq != event.eventSeq))
            event.Init(static_cast<const PaybackEventData&>(*each));
    if (read.Has(score)) read(score, event.currScore);
    const auto mask = static_cast<uint32_t>(read.Get<int>(claimed));
    for (int bit = 0; bit < 32; bit++)
        if (mask >> bit & 1) event.StepComplete(bit);
    if (mask) event.CalcCurrStep();
}

void EventManager::TakeEventList(const GSObject& reply) {
    const RecordReader read("events", reply);
    std::vector<Event> listed; // read all events first, so that nothing changes if a record is malformed
    for (const Record& each : read.Objects("2"))
        if (auto event = EventData::Make(*each)) listed.push_back(std::move(event));

    const int version = read.Or<int>("1", curEventVer);
    if (version != curEventVer || read.Has("2")) ClearEventList();
    curEventVer = version;
    for (const Event& event : listed) EventDataList[event->eventType].push_back(event);

    if (read.Has("4")) {
        boxEventInfo.emplace().totalGachaCnt = read.Get<int16_t>("4");
        if (read.Has("3"))
            for (auto counts = read.Bytes("3"); int16_t & count : boxEventInfo->eventRewardCnt)
                if (counts.Has(2)) counts(count);
        isInitedBox = true;
        maxBoxGachaCnt = CalcualteMaxBoxGachaCnt();
    }
    TakeSteps(accumulatedChargeEvent, listed, read, "5", "6");
    TakeSteps(paybackEvent, listed, read, "7", "8");
    TakeSteps(blueDiaPaybackEvent, listed, read, "9", "10");
    isInited = true;
    CreateSortedEventDataListByPos();
    InitedEvent();
}

void EventManager::CreateSortedEventDataListByPos() {
    CheckGoalEventNewIcon();
    SortedEventDataList.clear();
    for (const auto& [type, events] : EventDataList)
        SortedEventDataList.insert(SortedEventDataList.end(), events.begin(), events.end());
    std::ranges::stable_sort(SortedEventDataList, {}, [](const Event& event) { return event->uiPos; });
}

// Goals.

const AchieveDatas* EventManager::GoalOf(const GoalEventInfo& info) const {
    if (info.id < 0 || !info.isProgress) return nullptr;
    const auto goals = AchieveDataManager::Instance()->GetAchieveDatasList(eAchieveCategoryType::Event, info.season);
    const auto found = std::ranges::find(goals, info.id, &AchieveDatas::id);
    return found == goals.end() ? nullptr : &*found;
}

void EventManager::CheckGoalEventNewIcon() {
    for (GoalEventInfo& info : goalEventInfo) {
        if (info.id < 0 || !info.isProgress) continue;
        if (const AchieveDatas* goal = GoalOf(info)) info.isConditionClear = info.value >= goal->count;
        const auto& seasons = EventDataList[Goal];
        const auto season = std::ranges::find(seasons, info.season, [](const Event& event) {
            return static_cast<const GoalEventData&>(*event).seasonId;
        });
        if (season != seasons.end()) (*season)->isConditionClear = info.isConditionClear;
    }
}

void EventManager::CreateGoalEventAndSetInProgress(bool isProgress) {
    goalEventInfo.push_back({.isProgress = isProgress});
}

void EventManager::SetGoalEventInfo(int idx, int season, int eventid, int value) {
    if (idx < 0 || idx >= std::ssize(goalEventInfo) || !goalEventInfo[idx].isProgress) return;
    goalEventInfo[idx].season = season;
    goalEventInfo[idx].id = eventid;
    goalEventInfo[idx].value = value;
}

void EventManager::CheckGoalEventCount(const AchieveContentType* type, int addCount) {
    const bool isOfLevel = type == AchieveContentType::EVENT_LEVEL_UP;
    bool reached = false; // whether the last matching goal has been reached
    for (GoalEventInfo& info : goalEventInfo) {
        const AchieveDatas* goal = GoalOf(info);
        if (!goal || goal->contentType() != type) continue;
        if (isOfLevel && !AccountDataManager::Instance()->IsMostLevelChar(OwnData().CID)) continue;
        info.value = Sum(info.value, addCount);
        reached = info.value >= goal->count;
    }
    if (!isInited || !reached) return;
    CreateSortedEventDataListByPos();
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::EVENT);
}

void EventManager::RequestGoalEventReward(const GoalEventInfo& info) {
    goalClaim.Ask(Protocol::REQUEST_GOAL_EVENT_REWARD, Keys({{"1", info.id}}),
                  Bound(this, [this, claimed = info.id](const Record& reply) { TakeGoalReward(claimed, *reply); }));
}

void EventManager::TakeGoalReward(int claimed, const GSObject& reply) {
    const RecordReader read("reward of a goal", reply);
    const int next = read.Or<int>("1", -1);
    if (read.Has("2"))
        AccountDataManager::GainGoods(read.Get<Record>("2"))->ShowNotification(cText::GetText(GoalRewardText));
    GetRewardGoalEvent(claimed, next);
    // Updated here because hidden pages don't receive the event above, and the next claim needs the new goal.
    const auto slot = std::ranges::find(goalEventInfo, claimed, &GoalEventInfo::id);
    if (slot != goalEventInfo.end()) slot->id = next;
}

// The box of prizes.

int EventManager::CalcualteMaxBoxGachaCnt() const {
    const auto boxes = EventDataList.find(BoxGacha);
    int count = 0;
    if (boxes != EventDataList.end() && !boxes->second.empty())
        for (const auto& prize : static_cast<const BoxGachaEventData&>(*boxes->second.front()).details)
            count += prize.DetailValue;
    return count;
}

void EventManager::RequestBoxGacha(std::vector<int64_t> tickets, int16_t useCnt, std::function<void(bool)> afterWork) {
    if (!boxEventInfo || boxEventInfo->totalGachaCnt >= maxBoxGachaCnt || tickets.empty()) return;
    const int64_t ticket = tickets.front();
    boxDraw.Ask(Protocol::REQUEST_BOX_GACHA, Keys({{"1", std::move(tickets)}, {"2", useCnt}}),
                Bound(this, [this, ticket, useCnt](const Record& reply) { TakeBoxPrize(ticket, useCnt, *reply); }),
                [afterWork = std::move(afterWork)](const RequestGuard::Answer& answer) {
                    if (afterWork) afterWork(bool(answer));
                });
}

static void GainPrize(const Record& record) {
    const bool isMailed = record->ContainsKey("m");
    AccountDataManager::GainGoods(record)->ShowNotification(cText::GetText(isMailed ? MailedText : PrizeText));
}

void EventManager::TakeBoxPrize(int64_t ticket, int16_t useCnt, const GSObject& reply) {
    const RecordReader read("prize of a box", reply);
    CharacterItemInfo& bag = OwnData().CharItemInfo;
    if (const auto item = bag.GetUserItemByTempKey(ticket)) bag.RemoveUserItemData(item->m_nItemId(), useCnt);
    GainPrize(read.Get<Record>("1"));
    if (read.Has("3")) GainPrize(read.Get<Record>("3")); // extra prize for emptying the box
    if (boxEventInfo) {
        boxEventInfo->totalGachaCnt = static_cast<int16_t>(read.Get<int>("2"));
        const uint8_t place = read.Get<uint8_t>("4");
        if (place < boxEventInfo->eventRewardCnt.size()) boxEventInfo->eventRewardCnt[place]++;
    }
    OnRefreshBoxGacha();
}
