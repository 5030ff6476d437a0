#pragma once
#include "user/items/ItemConsumer.h"

/// Grants a title.
class CallNameItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};
