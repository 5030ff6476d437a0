#pragma once
#include <cstdint>
#include <optional>
#include <string>

struct DungeonData;

/// A room of a party dungeon that is looking for players.
struct DungeonPromoteData {
    struct ChangeServerInfo { // for a room on another game server
        int serverKey = 0;
        std::string accountKey;
    };
    const DungeonData* dungeonData = nullptr;
    int dungeonKey = 0; // id of the room
    std::string inviterName;
    uint8_t currentCount = 0;
    int uid = 0, cid = 0; // of the player who invites
    std::optional<ChangeServerInfo> changeServerInfo;
};
