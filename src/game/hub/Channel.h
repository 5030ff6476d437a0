#pragma once
#include "engine/Routine.h"
#include "engine/Vector.h"

struct MAPDATA;

/// The server's room for the current map. Allows only one request for another map at a time.
struct ChannelInfo {
    struct ChannelData {
        int RoomID = -1, ChannelID = -1, SeedNum = 0;
    };
    bool isWaitingResponse = false;
    bool isWaitingMapLoad = false; // replies are held back meanwhile
    int roomID = -1, channelID = -1, seedNum = 0;
    ChannelData previousChannelData; // restored if a request fails
    double setUpTime = 0;            // real time of the last response,
    double startedTime = 0;          // and the room's age at that time, in seconds

    /// Call before each request for another map. If it returns false, one is already running, so send nothing.
    bool OnRequest();
    /// The same for a destination that the player chose. Also refuses while a map is loading, because another move
    /// would discard replies held back for it, such as who else is there. Tells the player to wait.
    bool OnChoice() { return MayChoose() && OnRequest(); }
    bool MayChoose() const; // only the check, without starting a request
    bool IsMoving() const { return isWaitingResponse || isWaitingMapLoad; }
    /// `upTime` is the room's age in milliseconds.
    void OnResponse(bool isSuccess, double upTime = 0);
    void OnRefused(); // the player stays here; does nothing if there was no request
    void SetInfo(int room, int channel, int seed) {
        roomID = room;
        channelID = channel;
        seedNum = seed;
    }
    void StartMapLoad() { isWaitingMapLoad = true; }
    void OnMapLoadComplete();

    double realTimeSinceEnter() const;
    double realTimeSinceStartup() const { return startedTime + realTimeSinceEnter(); } // equal for all in the room
};

/// The next map, and where the hero starts there. Positions are in map pixels.
struct RequestMapData {
    RequestMapData() = default;
    explicit RequestMapData(const MAPDATA& map, Routine waitTask = {}); // at the map's default position
    RequestMapData(int mapIndex, int mapID, int mapX, int mapY, Routine waitTask = {});

    const MAPDATA* mapData = nullptr; // null if the map is unknown
    Routine waitTask;                 // an effect to play before the map changes
    int mapIndex = 0, mapID = 0, mapX = 0, mapY = 0;

    void StartGame() const;
    Vector2 mapPos() const { return {static_cast<float>(mapX), static_cast<float>(mapY)}; }
    int GetMapIndex() const { return mapIndex; }
    bool isPvpMap() const;
};

// Shortcuts for MultiGameManager's `channelInfo` and `requestMapData`.
ChannelInfo& OwnChannel();
RequestMapData& NextMap();
