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
    bool isWaitingMapLoad = false; // while true, replies are held back
    int roomID = -1, channelID = -1, seedNum = 0;
    ChannelData previousChannelData; // restored if a request fails
    double setUpTime = 0;            // real time of the last response to a request for a room
    double startedTime = 0;          // the room's age at setUpTime, in seconds

    /// Call before each request for another map. If it returns false, another request is still running, so send
    /// nothing.
    bool OnRequest();
    /// Like OnRequest, for a destination that the player chose. Also refuses while a map is loading, because another
    /// change of map would discard replies that are held back for the new map. Then it tells the player to wait.
    bool OnChoice() { return MayChoose() && OnRequest(); }
    bool MayChoose() const; // does only the check of OnChoice, without starting a request
    bool IsMoving() const { return isWaitingResponse || isWaitingMapLoad; }
    /// `upTime` is the room's age in milliseconds.
    void OnResponse(bool isSuccess, double upTime = 0);
    void OnRefused(); // call if the hero stays on the current map; does nothing if there was no request
    void SetInfo(int room, int channel, int seed) {
        roomID = room;
        channelID = channel;
        seedNum = seed;
    }
    void StartMapLoad() { isWaitingMapLoad = true; }
    void OnMapLoadComplete();

    double realTimeSinceEnter() const;
    // the room's age in seconds: equal for all players in the room
    double realTimeSinceStartup() const { return startedTime + realTimeSinceEnter(); }
};

/// The next map, and where the hero starts there. Positions are in map pixels.
struct RequestMapData {
    RequestMapData() = default;
    explicit RequestMapData(const MAPDATA& map, Routine waitTask = {}); // the hero starts at the map's default position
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
