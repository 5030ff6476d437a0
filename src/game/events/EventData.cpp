#include "game/events/EventData.h"

#include "engine/Format.h"
#include "game/events/EventImageCache.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/RecordReader.h"

using enum E_GAME_EVENT_TYPE;

std::shared_ptr<EventData> EventData::Make(const GSObject& record) {
    const RecordReader read("event", record);
    std::shared_ptr<EventData> made;
    switch (E_GAME_EVENT_TYPE{read.Get<uint8_t>("2")}) {
    case Basic:
    case LimitGood:
    case E_GAME_EVENT_TYPE::Make:
    case CafeLink:
    case AllocationLoginBonus: made = std::make_shared<EventData>(); break;
    case Goal: made = std::make_shared<GoalEventData>(); break;
    case BoxGacha: made = std::make_shared<BoxGachaEventData>(); break;
    case CashShopPetDrop:
    case CashShopItemDrop:
    case CashShopCostumeDrop: made = std::make_shared<CashShopDropEventData>(); break;
    case AccumulatedCharge:
    case Payback:
    case BlueDiaPayback: made = std::make_shared<PaybackEventData>(); break;
    default: return nullptr;
    }
    made->Read(read);
    return made;
}

void EventData::Read(const RecordReader& read) {
    read("1", seq)("3", eventName)("6", wwwUrl)("15", uiPos);
    eventType = E_GAME_EVENT_TYPE{read.Get<uint8_t>("2")};
    startTime = CommonUtil::LongToDateTime(read.Get<int64_t>("4"));
    endTIme = CommonUtil::LongToDateTime(read.Get<int64_t>("5"));
    read("16", cafeLink)("17", npcID)("url", link)("npc", npc)("map", mapIdx);
}

void GoalEventData::Read(const RecordReader& read) {
    EventData::Read(read);
    read("7", seasonId)("8", startEventId)("10", pos);
    eventProcType = EventProcessType{read.Get<uint8_t>("9")};
}

static GiftData GiftAt(const RecordReader& row, int key) {
    const auto next = [&] { return std::to_string(key++); };
    GiftData gift;
    row(next(), gift.gift_type);
    row(next(), gift.gift);
    row(next(), gift.item_count);
    return gift;
}

/// Reads up to four gifts, at every third key. A gift without a kind doesn't exist.
static std::vector<GiftData> GiftsOf(const RecordReader& row) {
    std::vector<GiftData> gifts;
    for (const int key : {4, 7, 10, 13})
        if (row.Has(std::to_string(key))) gifts.push_back(GiftAt(row, key));
    return gifts;
}

void BoxGachaEventData::Read(const RecordReader& read) {
    EventData::Read(read);
    read("7", seasonId)("11", ticketId)("12", clearRewardType)("13", clearRewardId)("14", clearRewardCount);
    for (const Record& each : read.Objects("detail")) {
        const RecordReader row("prize of a box", *each);
        EventDetailData& prize = details.emplace_back();
        row("1", prize.EventSeq)("2", prize.DetailSeq)("3", prize.DetailValue)("3_2", prize.DetailValue2);
        prize.GiftDatas = GiftsOf(row);
    }
    std::ranges::stable_sort(details, {}, &EventDetailData::DetailSeq);
}

void CashShopDropEventData::Read(const RecordReader& read) {
    EventData::Read(read);
    read("18", ShopImageURL);
}

DailyRewardEventData::DailyRewardEventData(const GSObject& record) { Read({"login event", record}); }
void DailyRewardEventData::Read(const RecordReader& read) {
    EventData::Read(read);
    for (const Record& row : read.Objects("detail")) rewardList.push_back(GiftAt({"reward of a day", *row}, 4));
}

void PaybackEventData::Read(const RecordReader& read) {
    EventData::Read(read);
    for (const Record& each : read.Objects("detail")) {
        const RecordReader row("step of an event", *each);
        const auto step = stepList.emplace_back(std::make_shared<BaseStep>());
        step->kind = eventType;
        step->level = static_cast<int>(stepList.size()) - 1;
        row("2", step->seq)("3", step->score);
        step->rewardList = GiftsOf(row);
        std::erase_if(step->rewardList, [](const GiftData& gift) { return gift.gift_type == 0; });
    }
}

std::string EventData::WWWUrl() const { return NetworkManager::Instance()->orvaneServerInfo.imageURL + wwwUrl; }
std::string EventData::localUrl() const { return EventImageCache::EncodeURLFileSafe(WWWUrl()); }

std::string EventData::ToString() const {
    return Format("seq: {0}\neventType: {1}\neventName: {2}\nstartTime: {3}\nendTime: {4}\nimgUrl: {5}\n", seq,
                  EnumName(eventType), eventName, startTime.ToString(), endTIme.ToString(), WWWUrl());
}
std::string GoalEventData::ToString() const {
    return EventData::ToString() + Format("seasonId: {0}\nstartEventId: {1}\neventProcessType: {2}\npos: {3}\n",
                                          seasonId, startEventId, EnumName(eventProcType), int{pos});
}
std::string BoxGachaEventData::ToString() const {
    const std::string line(56, '=');
    return EventData::ToString() +
           Format("{0}\n[RewardList]\n{0}\nseaonID: {1}\nclearRewardType: {2}\nclearRewartId: {3}\n"
                  "clearRewardCount: {4}\n",
                  line, seasonId, int{clearRewardType}, clearRewardId, clearRewardCount);
}
