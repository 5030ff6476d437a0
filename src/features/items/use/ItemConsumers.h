#pragma once
#include "game/user/items/ItemConsumer.h"

struct ItemGameData;

/// A new handler for an item of that record, which may be null.
std::shared_ptr<ItemConsumer> MakeItemConsumer(const ItemGameData* data);

class UnconsumableItemConsumer : public ItemConsumer {
public:
    void Use() override {}
    void OnReceieve(bool, const Reply&, const ResultCode*) override {}
};
