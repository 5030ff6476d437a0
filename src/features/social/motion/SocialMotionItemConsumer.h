#pragma once
#include "user/items/ItemConsumer.h"

/// An item that teaches a social motion.
class SocialMotionItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};
