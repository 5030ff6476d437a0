#include "user/account/AccountDataManager.h"
#include "user/items/ItemConsumer.h"

/// Starts a hot time, or makes it longer.
class HotTimeItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override {
        AccountDataManager::Instance()->OnReceiveHotTimeRequest_ConsumableItem(isSuccess, reply, code);
    }
};

ITEM_CONSUMER(HOT_TIME_ITEM, HotTimeItemConsumer);
