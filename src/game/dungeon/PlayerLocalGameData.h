#pragma once
#include "engine/DateTime.h"
#include "engine/Routine.h"
#include "engine/net/GSObject.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"

class RecordReader;
struct InfiniteTowerData;

/// The player's progress in one of the solo dungeons, as the server last reported it.
class PlayerLocalGameData {
public:
    explicit PlayerLocalGameData(eLocalGameType type) : type(type) {}
    virtual ~PlayerLocalGameData() = default;

    eLocalGameType type;
    Record gsObj;                     // the server's last reply
    DateTime updatedTime;             // server time of that reply; the smallest date if the reply is out of date
    int curPoint = -1, maxPoint = -1; // entries left, and the maximum; negative if unknown

    bool needUpdate() const; // true if there is no data yet, or only from another day (server time)
    void Update(const Record& reply);
    void ResetPoint() { curPoint = maxPoint; }

    /// Whether the player can enter now. `comp` is a floor, a difficulty or a level, depending on the dungeon. With
    /// `createPopUp`, a popup tells the player why not.
    virtual bool CheckPoint(int comp, bool createPopUp) const = 0;
    virtual void OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) = 0;
    /// The request that buys an entry, or null if none can be bought.
    virtual Record GetCntBuySendObj() const { return nullptr; }

protected:
    virtual void Read(const RecordReader& reply) = 0;
    void SetPoint(int value); // clamps to 0 ... maxPoint
    static bool Refuse(int textId, bool createPopUp);
};

class PlayerLocalGameData_InfiniteTower : public PlayerLocalGameData {
public:
    PlayerLocalGameData_InfiniteTower() : PlayerLocalGameData(eLocalGameType::INFINITE_TOWER) {}

    Record gsClearObj;           // the reply to the last end of a stage, in any solo dungeon
    int TicketReloadTime = 1800; // seconds until an entry comes back
    int Resource_id = 0;         // id of the season
    int floor = -1;              // floors cleared this season, so also the index of the next one
    bool InSeason = false;
    DateTime nextTicketGettableTime, EndSeasonTime;
    DateTime nextSeasonDate; // the smallest date if none is planned

    bool IsDoingReloadTicket() const { return curPoint != maxPoint; }
    bool CheckSeasonTime() const; // whether the season is still running
    int Reloaded() const;         // entries that have come back, but weren't added yet
    bool GetTicketIfReloaded();   // adds the entries that have come back, and returns whether there were any

    bool HasCleared(int towerFloor) const { return BestTime(towerFloor) >= 0; }
    int BestTime(int towerFloor) const; // in hundredths of a second; negative if the floor wasn't cleared

    bool CheckPoint(int comp, bool createPopUp) const override; // comp: floor index
    void OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) override;

private:
    void Read(const RecordReader& reply) override;
    void StartUpdateDungeonInducing(); // updates the badge when the next entry comes back
    Routine requestRoutine;
};

class PlayerLocalGameData_DayDungeon : public PlayerLocalGameData {
public:
    PlayerLocalGameData_DayDungeon() : PlayerLocalGameData(eLocalGameType::DAY_DUNGEON) {}

    int lastEnterDiff = -1; // the difficulty that was played last; -1: none yet
    int dayType = -1;       // today's weekday: 1 is Sunday
    int diff = -1;          // highest unlocked difficulties, three bits for each weekday
    int Unlocked(int weekday) const { return diff >> 3 * (weekday - 1) & 7; } // the highest unlocked difficulty

    bool CheckPoint(int comp, bool createPopUp) const override; // comp: difficulty
    void OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) override;

private:
    void Read(const RecordReader& reply) override;
};

/// The experience and gold dungeons. One message has the data of both.
class PlayerLocalGameData_Resource : public PlayerLocalGameData {
public:
    using PlayerLocalGameData::PlayerLocalGameData;

    int lastEnterDungeon = -1; // index of the stage that was played last; -1: none yet
    int buyCnt = 0;            // entries bought today
    int buyPrice() const;
    bool canBuyCnt() const; // true only if no entries are left

    bool CheckPoint(int comp, bool createPopUp) const override; // comp: the hero's level
    void OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) override;
    Record GetCntBuySendObj() const override;

private:
    struct Row;
    const Row& OfType() const;
    void Read(const RecordReader& reply) override;
};

struct PlayerLocalGames {
    PlayerLocalGameData_InfiniteTower tower;
    PlayerLocalGameData_DayDungeon day;
    PlayerLocalGameData_Resource exp{eLocalGameType::EXP_DUNGEON}, elly{eLocalGameType::ELLY_DUNGEON};
};
inline PerHero<PlayerLocalGames> OwnLocalGames;
