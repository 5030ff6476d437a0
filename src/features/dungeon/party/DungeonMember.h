#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/items/GiftData.h"

#include <cstdlib>
#include <optional>
#include <string>

/// One of the eight places in a party dungeon's room.
struct DungeonMember {
    enum class eSlotType : int { EMPTY = 0, INVITING = 1, PLAYER = 2, LEADER = 3 };
    /// Where the hero in that place stands as a stage begins: all on one spot would look like one.
    static int StartX(int baseX, int place) { return baseX - 28 * place; }

    eSlotType SlotType = eSlotType::EMPTY;
    int CID = 0, Index = 0;
    bool isEnterRoom = false; // false: invited only
    bool isReady = false;     // the room is loaded on its side

    /// One who is invited and hasn't come yet has a negative id.
    void Init(eSlotType slotType, int index, int cid) {
        if (std::abs(cid) != CID) isReady = false;
        isEnterRoom = cid > 0;
        CID = std::abs(cid);
        Index = index;
        SlotType = CID == 0 ? eSlotType::EMPTY : slotType;
    }
    bool IsPlayer() const { return SlotType == eSlotType::PLAYER || SlotType == eSlotType::LEADER; }
    bool IsReady() const; // the leader and the own character always are
};

/// What one member did in a run, and what it gets.
struct DungeonRewardMember {
    int accrueDamage = 0, killCount = 0;
    int rank = 0; // given by the ranking
    std::string nickName;
    JobBaseType job{};
    int level = 0, cid = 0;
    std::optional<GiftData> reward;
};
using DungeonRewards = std::vector<DungeonRewardMember>;

/// Who has chosen which of the cards at a run's end.
struct DungeonPick {
    int cid, position;
};
