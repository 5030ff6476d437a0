#pragma once
#include "user/items/ItemConsumer.h"

/// Calls its text out to everybody, and rests a while.
class MegaphoneItemConsumer : public ItemConsumer {
public:
    bool CanUse() override;
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};
