/*
 * Handles the answer to a used title item: tells the player the result and, if the title was
 * granted, adds it to the hero's data.
 */
#include "game/Window.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

/// Gives the hero a title.
class CallNameItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

ITEM_CONSUMER(CALL_NAME, CallNameItemConsumer);

static constexpr int RefusedText = 260497, EarnedText = 260499, HasItText = 263918;

void CallNameItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) {
    if (!isSuccess) return TellBriefly(code == ResultCode::ALREADY_USED_COUPON ? HasItText : RefusedText, 1);
    if (!reply->ContainsKey("4")) return;
    // A successful request can still be refused by this value.
    const bool granted = reply->GetBool("4");
    TellBriefly(granted ? EarnedText : RefusedText, 1);
    // For title items, the minimum value is the title's id.
    if (granted) OwnData().AddNewTitle(static_cast<int>(baseItem->m_Data->m_nMinValue));
}
