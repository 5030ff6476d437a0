#pragma once
#include "engine/DateTime.h"
#include "engine/net/GSObject.h"
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "game/events/StepByStepEvent.h"
#include "ground/data/tables/items/GiftData.h"

class RecordReader;

/// An event, as the server lists it. Each kind that has more to say has a record of its own.
struct EventData {
    virtual ~EventData() = default;
    /// Null for a kind that no list holds. A malformed record throws a FormatError.
    static std::shared_ptr<EventData> Make(const GSObject& record);

    int seq = 0;
    E_GAME_EVENT_TYPE eventType{};
    std::string eventName;
    DateTime startTime, endTIme;   // by the clock of ServerTime()
    std::string wwwUrl;            // of its picture, below the server's folder of such pictures
    uint8_t uiPos = 0;             // its place on the board
    int npcID = 0;                 // of the current map, for a crafting event
    std::string cafeLink, link;    // what its button opens
    int npc = 0, mapIdx = 0;       // where its other button leads
    bool isConditionClear = false; // the mark that something can be claimed

    std::string WWWUrl() const;   // the whole address
    std::string localUrl() const; // the name of the picture's file on the device
    virtual std::string ToString() const;

protected:
    virtual void Read(const RecordReader& read);
};

/// Goals of one season, reached one after another.
struct GoalEventData : EventData {
    /// What its goals count; the keys of AchieveContentType.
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

/// A prize of the box, and how often it can be drawn.
struct EventDetailData {
    int EventSeq = 0, DetailSeq = 0; // its place in the box, 0 to 9
    int DetailValue = 0, DetailValue2 = 0;
    std::vector<GiftData> GiftDatas;
};

/// A box of prizes, drawn with tickets until it is empty.
struct BoxGachaEventData : EventData {
    int seasonId = 0;
    int ticketId = 0; // an item
    uint8_t clearRewardType = 0;
    int clearRewardId = 0, clearRewardCount = 0;
    std::vector<EventDetailData> details; // in the order of their places
    std::string ToString() const override;

protected:
    void Read(const RecordReader& read) override;
};

/// More of the draws that a shop sells.
struct CashShopDropEventData : EventData {
    std::string ShopImageURL;

protected:
    void Read(const RecordReader& read) override;
};

/// A reward for each day with a sign-in.
struct DailyRewardEventData : EventData {
    explicit DailyRewardEventData(const GSObject& record);
    std::vector<GiftData> rewardList;

protected:
    void Read(const RecordReader& read) override;
};

/// What a StepByStepEvent climbs.
struct PaybackEventData : EventData {
    std::vector<std::shared_ptr<BaseStep>> stepList;

protected:
    void Read(const RecordReader& read) override;
};
