#pragma once
#include "user/items/ItemConsumer.h"

/// Becomes the reward that its context holds under SelectedSeq, a GiftData.
class SelectableTicketItem : public ItemConsumer {
public:
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};
