#pragma once
#include "user/items/ItemConsumer.h"

class UnconsumableItemConsumer : public ItemConsumer {
public:
    void Use() override {}
    void OnReceieve(bool, const Reply&, const ResultCode*) override {}
};
