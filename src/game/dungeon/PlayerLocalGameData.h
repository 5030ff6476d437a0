#pragma once
#include "engine/DateTime.h"
#include "engine/Routine.h"
#include "engine/net/GSObject.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"

class RecordReader;
struct InfiniteTowerData;

/// Where the player stands in one of the solo dungeons, as the server last told it.
class PlayerLocalGameData {
public:
    explicit PlayerLocalGameData(eLocalGameType type) : type(type) {}
    virtual ~PlayerLocalGameData() = default;

    eLocalGameType type;
    Record gsObj;                     // the server's last word
    DateTime updatedTime;             // when it came, by the server's clock; the smallest date once it is stale
    int curPoint = -1, maxPoint = -1; // entries left and in all; below 0 until they are known

    bool needUpdate() const; // there is none yet, or it is of another of the server's days
    void Update(const Record& reply);
    void ResetPoint() { curPoint = maxPoint; }

    /// Whether it may be entered now: a floor, difficulty or level, as the dungeon counts. If not, a popup may say why.
    virtual bool CheckPoint(int comp, bool createPopUp) const = 0;
    virtual void OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) = 0;
    /// The request that buys an entry; null where none can be bought.
    virtual Record GetCntBuySendObj() const { return nullptr; }

protected:
    virtual void Read(const RecordReader& reply) = 0;
    void SetPoint(int value); // within the bounds
    static bool Refuse(int textId, bool createPopUp);
};

class PlayerLocalGameData_InfiniteTower : public PlayerLocalGameData {
public:
    PlayerLocalGameData_InfiniteTower() : PlayerLocalGameData(eLocalGameType::INFINITE_TOWER) {}

    Record gsClearObj;           // what the last end of a stage, in any solo dungeon, was answered
    int TicketReloadTime = 1800; // seconds for a point to come back
    int Resource_id = 0;         // the season
    int floor = -1;              // the floors cleared in it, and so the index of the next
    bool InSeason = false;
    DateTime nextTicketGettableTime, EndSeasonTime;
    DateTime nextSeasonDate; // the smallest date where none is planned

    bool IsDoingReloadTicket() const { return curPoint != maxPoint; }
    bool CheckSeasonTime() const; // the season still runs
    int Reloaded() const;         // the points that have come back and weren't taken yet
    bool GetTicketIfReloaded();   // takes them

    bool HasCleared(int towerFloor) const { return BestTime(towerFloor) >= 0; }
    int BestTime(int towerFloor) const; // in hundredths of a second; below 0 for a floor that wasn't cleared

    bool CheckPoint(int comp, bool createPopUp) const override; // the index of a floor
    void OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) override;

private:
    void Read(const RecordReader& reply) override;
    void StartUpdateDungeonInducing(); // when the next point is back
    Routine requestRoutine;
};

class PlayerLocalGameData_DayDungeon : public PlayerLocalGameData {
public:
    PlayerLocalGameData_DayDungeon() : PlayerLocalGameData(eLocalGameType::DAY_DUNGEON) {}

    int lastEnterDiff = -1;                                                   // none yet
    int dayType = -1;                                                         // today's weekday: 1 is Sunday
    int diff = -1;                                                            // three bits a weekday
    int Unlocked(int weekday) const { return diff >> 3 * (weekday - 1) & 7; } // the highest difficulty that is open

    bool CheckPoint(int comp, bool createPopUp) const override; // a difficulty
    void OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) override;

private:
    void Read(const RecordReader& reply) override;
};

/// The experience and the elly dungeon. One message tells of both.
class PlayerLocalGameData_Resource : public PlayerLocalGameData {
public:
    using PlayerLocalGameData::PlayerLocalGameData;

    int lastEnterDungeon = -1; // the index of the stage; none yet
    int buyCnt = 0;            // the entries bought today
    int buyPrice() const;
    bool canBuyCnt() const; // only once none is left

    bool CheckPoint(int comp, bool createPopUp) const override; // a character's level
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
