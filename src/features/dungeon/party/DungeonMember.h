#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/items/GiftData.h"

#include <cstdlib>
#include <optional>
#include <string>

/// One of the eight places in the room of a party dungeon.
struct DungeonMember {
    enum class eSlotType : int { EMPTY = 0, INVITING = 1, PLAYER = 2, LEADER = 3 };
    /// Where the hero in that place starts a stage. They start side by side, since heroes on the same spot would look
    /// like one.
    static int StartX(int baseX, int place) { return baseX - 28 * place; }

    eSlotType SlotType = eSlotType::EMPTY;
    int CID = 0, Index = 0;
    bool isEnterRoom = false; // false if only invited
    bool isReady = false;     // that player has loaded the room

    /// `cid` is negative for an invited player who hasn't joined yet.
    void Init(eSlotType slotType, int index, int cid) {
        if (std::abs(cid) != CID) isReady = false;
        isEnterRoom = cid > 0;
        CID = std::abs(cid);
        Index = index;
        SlotType = CID == 0 ? eSlotType::EMPTY : slotType;
    }
    bool IsPlayer() const { return SlotType == eSlotType::PLAYER || SlotType == eSlotType::LEADER; }
    bool IsReady() const; // always true for the leader and the player's own hero
};

/// What a member did in a run, and the rewards.
struct DungeonRewardMember {
    int accrueDamage = 0, killCount = 0;
    int rank = 0; // set when the ranking is shown
    std::string nickName;
    JobBaseType job{};
    int level = 0, cid = 0;
    std::optional<GiftData> reward;
};
using DungeonRewards = std::vector<DungeonRewardMember>;

/// Which card a member chose at the end of a run.
struct DungeonPick {
    int cid, position;
};
