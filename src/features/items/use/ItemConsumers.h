#pragma once
#include "engine/Pending.h"
#include "features/items/use/ItemConsumer.h"

struct ItemGameData;

/// A new handler for an item of that record, which may be null.
std::shared_ptr<ItemConsumer> MakeItemConsumer(const ItemGameData* data);

class UnconsumableItemConsumer : public ItemConsumer {
public:
    void Use() override {}
    void OnReceieve(bool, const Reply&, const ResultCode*) override {}
};

/// None of these can be used yet. Each moves to a file of its own when it can.
class FutureItemConsumer : public ItemConsumer {
public:
    void SendRequest() override { PENDING("using such an item"); }
    void OnReceieve(bool, const Reply&, const ResultCode*) override {}
};
class DayDungeonItemConsumer : public FutureItemConsumer {};
class InfiniteTowerResetItemConsumer : public FutureItemConsumer {};
class MultiDungeonResetItemConsumer : public FutureItemConsumer {};
class EventMultiDungeonResetItemConsumer : public FutureItemConsumer {};
