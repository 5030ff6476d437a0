#pragma once
#include "engine/Routine.h"
#include "engine/Vector.h"

struct MAPDATA;

/// The server's room of the current map, and the guard that allows one request for another map at a time.
struct ChannelInfo {
    struct ChannelData {
        int RoomID = -1, ChannelID = -1, SeedNum = 0;
    };
    bool isWaitingResponse = false;
    bool isWaitingMapLoad = false; // replies are parked meanwhile
    int roomID = -1, channelID = -1, seedNum = 0;
    ChannelData previousChannelData; // for a request that fails
    double setUpTime = 0;            // the real time of the last response,
    double startedTime = 0;          // and the room's age then, in seconds

    /// Before every request for another map. False: one is under way, so send nothing.
    bool OnRequest();
    /// The same for a place that the player chooses. It waits for the map that loads, too: a new move throws away what
    /// waits for that one, such as who else is there. If he has to wait, he is told.
    bool OnChoice() { return MayChoose() && OnRequest(); }
    bool MayChoose() const; // for a choice that is asked for otherwise
    bool IsMoving() const { return isWaitingResponse || isWaitingMapLoad; }
    /// `upTime` is the room's age in milliseconds.
    void OnResponse(bool isSuccess, double upTime = 0);
    void OnRefused(); // the player stays here. Nothing, if no request is under way
    void SetInfo(int room, int channel, int seed) {
        roomID = room;
        channelID = channel;
        seedNum = seed;
    }
    void StartMapLoad() { isWaitingMapLoad = true; }
    void OnMapLoadComplete();

    double realTimeSinceEnter() const;
    double realTimeSinceStartup() const { return startedTime + realTimeSinceEnter(); } // alike for all in the room
};

/// Where the next map starts. Positions are map pixels.
struct RequestMapData {
    RequestMapData() = default;
    explicit RequestMapData(const MAPDATA& map, Routine waitTask = {}); // at its base point
    RequestMapData(int mapIndex, int mapID, int mapX, int mapY, Routine waitTask = {});

    const MAPDATA* mapData = nullptr; // null for an unknown map
    Routine waitTask;                 // an effect that plays before the change
    int mapIndex = 0, mapID = 0, mapX = 0, mapY = 0;

    void StartGame() const;
    Vector2 mapPos() const { return {static_cast<float>(mapX), static_cast<float>(mapY)}; }
    int GetMapIndex() const { return mapIndex; }
    bool isPvpMap() const;
};

// The hub's. MultiGameManager has them as `channelInfo` and `requestMapData`.
ChannelInfo& OwnChannel();
RequestMapData& NextMap();
