#pragma once
#include "engine/Pending.h"
#include "engine/Ref.h"

class UserItemData;

/// What using an item does. Each owned item has one, chosen by its type (ItemConsumers.h).
class ItemConsumer : public Mortal {
public:
    virtual ~ItemConsumer() = default;
    virtual void Init(Ref<UserItemData> item) { baseItem = item; }
    virtual void Use() { PENDING("using items"); }

    Ref<UserItemData> baseItem;
};
