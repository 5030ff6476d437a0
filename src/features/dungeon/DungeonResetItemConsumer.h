#pragma once
#include "user/items/ItemConsumer.h"

struct ItemGameData;

/// The items that give new entries: into the day dungeon, the tower, and party dungeons with and without an event.
class DungeonResetItemConsumer : public ItemConsumer {
public:
    explicit DungeonResetItemConsumer(const ItemGameData* kind) : kind(kind) {}
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;

    /// From the bag: not while entries are left, for they would be lost.
    static void Offer(const Item& item);

private:
    const ItemGameData* kind;
};
