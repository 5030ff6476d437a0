#pragma once
#include "engine/DateTime.h"
#include "engine/net/GSObject.h"
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "game/events/StepByStepEvent.h"
#include "ground/data/tables/items/GiftData.h"

class RecordReader;

/// An event in the server's list. Kinds of events with more data have their own classes.
struct EventData {
    virtual ~EventData() = default;
    /// Returns null for kinds that aren't shown in lists. Throws FormatError if the record is malformed.
    static std::shared_ptr<EventData> Make(const GSObject& record);

    int seq = 0;
    E_GAME_EVENT_TYPE eventType{};
    std::string eventName;
    DateTime startTime, endTIme;   // compare these with ServerTime()
    std::string wwwUrl;            // picture's path in the server's folder
    uint8_t uiPos = 0;             // position on the event board
    int npcID = 0;                 // for a crafting event: the number of an NPC on the current map
    std::string cafeLink, link;    // web pages that the event's buttons open
    int npc = 0, mapIdx = 0;       // destination of the event's second button
    bool isConditionClear = false; // shows that something can be claimed

    std::string WWWUrl() const;   // the complete address
    std::string localUrl() const; // the picture's file name on the device
    virtual std::string ToString() const;

protected:
    virtual void Read(const RecordReader& read);
};

/// The goals of one season, which must be reached in order.
struct GoalEventData : EventData {
    /// What a goal counts. The values are keys of AchieveContentType.
    NAMED_MEMBER_ENUM(EventProcessType, uint8_t, LevelUp = 101, QuestComp = 102, Make = 103, PvpKill = 104,
                      MultiDungeon = 106, PetEnchant = 107, PetSkillEnchant = 108, PetEvolve = 109, PetSuper = 110,
                      EquipEnchant = 111, EquipUpgrade = 112, )
    int seasonId = 0, startEventId = 0;
    EventProcessType eventProcType{};
    uint8_t pos = 0;
    std::string ToString() const override;

protected:
    void Read(const RecordReader& read) override;
};

/// A prize in the box, and how often it can be drawn.
struct EventDetailData {
    int EventSeq = 0, DetailSeq = 0; // DetailSeq: position in the box, 0 to 9
    int DetailValue = 0, DetailValue2 = 0;
    std::vector<GiftData> GiftDatas;
};

/// A box of prizes. Players draw with tickets until it is empty.
struct BoxGachaEventData : EventData {
    int seasonId = 0;
    int ticketId = 0; // item id
    uint8_t clearRewardType = 0;
    int clearRewardId = 0, clearRewardCount = 0;
    std::vector<EventDetailData> details; // sorted by position
    std::string ToString() const override;

protected:
    void Read(const RecordReader& read) override;
};

/// Additional data for draws in a shop.
struct CashShopDropEventData : EventData {
    std::string ShopImageURL;

protected:
    void Read(const RecordReader& read) override;
};

/// A reward for each day on which the player signs in.
struct DailyRewardEventData : EventData {
    explicit DailyRewardEventData(const GSObject& record);
    std::vector<GiftData> rewardList;

protected:
    void Read(const RecordReader& read) override;
};

/// The steps of a StepByStepEvent.
struct PaybackEventData : EventData {
    std::vector<std::shared_ptr<BaseStep>> stepList;

protected:
    void Read(const RecordReader& read) override;
};
