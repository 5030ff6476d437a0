/*
 * Passes the server's answer for a used hot time item to the account data, which holds the end
 * time that the button counts down to.
 */
#include "user/account/AccountDataManager.h"
#include "user/items/ItemConsumer.h"

/// Starts hot time, or extends it.
class HotTimeItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override {
        AccountDataManager::Instance()->OnReceiveHotTimeRequest_ConsumableItem(isSuccess, reply, code);
    }
};

ITEM_CONSUMER(HOT_TIME_ITEM, HotTimeItemConsumer);
