#include "features/items/use/ItemConsumer.h"

#include "game/field/MultiGameManager.h"
#include "game/user/items/UserItemData.h"

void ItemConsumer::SendUseItem() {
    const auto answered = [this](bool isSuccess, const std::shared_ptr<GSObject>& reply, const ResultCode* code) {
        OnReceieve(isSuccess, reply, code);
        PENDING("using items up");
    };
    MultiGameManager::Instance()->Send_USE_ITEM(baseItem->m_nNo, Bound(this, answered));
}
