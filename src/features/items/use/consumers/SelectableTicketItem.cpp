#include "game/hud/notices/WindowAnswers.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

/// A ticket that is exchanged for a reward: the GiftData that the consumer's context contains as SelectedSeq.
class SelectableTicketItem : public ItemConsumer {
public:
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

ITEM_CONSUMER(SELECTABLE_TICKET_ITEM, SelectableTicketItem);

static constexpr int RewardReceivedText = 260421;

void SelectableTicketItem::SendRequest() {
    GiftData chosen;
    Context.Get(ContextType::SelectedSeq, chosen);
    Ask(Keys({{"1", baseItem->m_nNo}, {"5", chosen.gift_type}, {"6", chosen.gift}}));
}

void SelectableTicketItem::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (!isSuccess) return;
    const auto goods = AccountDataManager::GainGoods(RecordReader("a ticket's reward", *reply).Or<Record>("ir", {}));
    // if the reward was sent by mail, shows the badge of the mail button
    goods->ReplaceGainedItem()->PutNotificationItem();
    const int text =
        goods->GetOrvaneGoodsType() == E_GIFT_TYPE::MAIL ? PurchaseTexts::RewardMailed : RewardReceivedText;
    WindowAnswers::ShowItems(cText::GetText(text), 3);
}
