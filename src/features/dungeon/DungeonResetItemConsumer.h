#pragma once
#include "user/items/ItemConsumer.h"

struct ItemGameData;

/// Items that give new entries: for the day dungeon, the tower, and party dungeons with or without an event.
class DungeonResetItemConsumer : public ItemConsumer {
public:
    explicit DungeonResetItemConsumer(const ItemGameData* kind) : kind(kind) {}
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;

    /// Uses the item from the bag, but not while entries are left, since these would be lost.
    static void Offer(const Item& item);

private:
    const ItemGameData* kind;
};
