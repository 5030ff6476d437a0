#include "features/sharing/ShareRewards.h"

#include "game/hud/notices/WindowAnswers.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/MakeData.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "user/account/Gains.h"
#include "user/goods/IOrvaneGoods.h"

void ShareRewards::Gain(const Record& reply) {
    for (const auto& goods : TakeGains(reply, {.goods = "1"})) goods->ReplaceGainedItem()->PutNotificationItem();
    WindowAnswers::ShowItems(cText::GetText(PurchaseTexts::YoursNow), 3);
}

std::vector<GiftData> ShareRewards::GiftsOf(const MakeData* row) {
    return row ? row->ToGiftDataList() : std::vector<GiftData>();
}
