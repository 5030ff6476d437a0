#pragma once
#include <cstdint>
#include <optional>
#include <string>

struct DungeonData;

/// A party dungeon's room that looks for players.
struct DungeonPromoteData {
    struct ChangeServerInfo { // of a room on another game server
        int serverKey = 0;
        std::string accountKey;
    };
    const DungeonData* dungeonData = nullptr;
    int dungeonKey = 0; // the room
    std::string inviterName;
    uint8_t currentCount = 0;
    int uid = 0, cid = 0; // of the inviter
    std::optional<ChangeServerInfo> changeServerInfo;
};
