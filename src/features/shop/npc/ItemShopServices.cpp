#include "features/shop/npc/ItemShopServices.h"

#include "game/Window.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/shops/ItemShopData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/account/Balance.h"
#include "user/badges/Notices.h"
#include "user/items/UserItemData.h"

using namespace TextLocalizerExtensions;

// Independent of the windows, since even a partly refused sale changes the account.
static PerRun<RequestGuard> buying, selling;

// Buying.

/// Deducts the price and adds the goods. Returns null if the item went to another player.
static std::shared_ptr<UserItemData> Take(const ItemShopData& line, const Record& reply) {
    const RecordReader read("purchase", *reply);
    const auto item = read.Has("1") ? std::make_shared<UserItemData>(read.Get<Record>("1")) : nullptr;
    if (const auto [currency, amount] = line.Price(); currency) DeductPrice(currency->ConvertToPayType(), amount);
    if (item) AccountDataManager::GainGoods(item);
    return item;
}

void ItemShopBuyService::BuyQuietly(const ItemShopData& shopData, TradeAnswer then) {
    const bool isAsked = buying->Ask(
        Protocol::REQUEST_BUY_ITEM_SHOP, Keys({{"1", shopData.id}, {"2", shopData.npc_id}}),
        [line = &shopData](const Record& reply) { Take(*line, reply); }, then);
    if (!isAsked) then({RequestGuard::Outcome::NotSent, nullptr});
}

void ItemShopBuyService::BuyItem(const ItemShopData& shopData, TradeAnswer then) {
    constexpr int giftSentText = 263865;
    const auto bought = [line = &shopData](const Record& reply) {
        const auto item = Take(*line, reply);
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
        if (line->IsWeddingGift()) OrvaneUIManager::YesPopup(giftSentText);
        if (!item) return;
        TellBriefly(PurchaseTexts::Bought, 3);
    };
    buying->Ask(Protocol::REQUEST_BUY_ITEM_SHOP, Keys({{"1", shopData.id}, {"2", shopData.npc_id}}), bought,
                std::move(then));
}

// Selling.

void ItemShopSellService::TakeGold(int gold) {
    constexpr int soldText = 262859;
    GainGold(gold);
    TellInField(FilledText(soldText, {{"{elly}", TextOf(gold)}}));
}

static void Remove(const std::vector<int64_t>& serials) {
    for (const int64_t serial : serials) OwnData().CharItemInfo.RemoveUserItemData(serial);
}

/// `corrected` is called if the server refuses with NOT_SELL_ITEM.
static void Sell(const std::vector<int64_t>& serials, GSObject::Entry details, TradeAnswer then,
                 std::function<void(const RecordReader& reply)> corrected = {}) {
    const auto sold = [serials](const Record& reply) {
        const RecordReader read("sale", *reply);
        if (!read.Has("1")) return;
        const int gold = read.Get<int>("1");
        Remove(serials);
        ItemShopSellService::TakeGold(gold);
    };
    selling->Ask(Protocol::REQUEST_SELL_ITEM, Keys({{"1", serials}, std::move(details)}), sold,
                 [=](const RequestGuard::Answer& answer) {
                     if (corrected && answer.code == ResultCode::NOT_SELL_ITEM && answer.reply)
                         corrected(RecordReader("sale", *answer.reply));
                     if (then) then(answer);
                 });
}

void ItemShopSellService::SellItemToNPC(const std::vector<int64_t>& itemNoList, int npcNo, TradeAnswer then) {
    Sell(itemNoList, {"2", npcNo}, std::move(then));
}

void ItemShopSellService::SellItem(int64_t itemNo, int itemCount, TradeAnswer then) {
    Sell({itemNo}, {"3", itemCount}, std::move(then), [itemNo](const RecordReader& reply) {
        const int count = reply.Get<int>("1");
        if (const auto item = OwnData().CharItemInfo.GetUserItemByTempKey(itemNo))
            item->m_nItemCount = static_cast<int16_t>(count);
    });
}

void ItemShopSellService::SellBulkItem(const std::vector<Amount>& itemInfoList, TradeAnswer then) {
    std::vector<int64_t> serials;
    const auto amounts = std::make_shared<GSArray>();
    for (const auto& [itemNo, count] : itemInfoList) {
        serials.push_back(itemNo);
        amounts->AddGSObject(Keys({{"1", itemNo}, {"2", count}}));
    }
    Sell(serials, {"4", amounts}, std::move(then), [serials](const RecordReader& reply) {
        const int gold = reply.Get<int>("1");
        std::vector<int64_t> gone = serials;
        for (const Record& kept : reply.Objects("4")) std::erase(gone, kept->GetLong("1"));
        if (reply.Has("4")) Remove(gone);
        if (reply.Has("1")) TakeGold(gold);
    });
}

void ItemShopSellService::Sort(std::vector<std::shared_ptr<UserItemData>>& items) {
    std::ranges::sort(items, {}, [](const std::shared_ptr<UserItemData>& item) {
        const ItemGameData* row = item->m_Data;
        return std::tuple(!(row && row->m_bIsSoul), row ? -row->m_nItemGrade : 0, item->m_nNo);
    });
}
