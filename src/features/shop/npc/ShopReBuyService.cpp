#include "features/shop/npc/ShopReBuyService.h"

#include "game/Window.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/Protocol.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/Balance.h"
#include "user/items/UserItemData.h"
#include "user/slots/CustomUtilsBag.h"

static PerRun<RequestGuard> listing, buyingBack;

void ShopReBuyService::RequestList(std::function<void(std::vector<RebuyProductData>)> callback) const {
    const auto answered = [kind = kind, callback = std::move(callback)](const RequestGuard::Answer& answer) {
        std::vector<RebuyProductData> products;
        if (answer)
            for (const Record& entry : RecordReader("sold goods", *answer.reply).Objects("1")) {
                const RecordReader read("sold goods", *entry);
                RebuyProductData product{AccountDataManager::ConvertGoodsFromByteArray(read.Or<Record>("1", {}), kind),
                                         read.Get<uint8_t>("2"), read.Get<int>("3"),
                                         CommonUtil::LongToDateTime(read.Get<int64_t>("4"))};
                if (product.Data->GetSequence() > 0) products.push_back(std::move(product));
            }
        std::ranges::stable_sort(products, [](const RebuyProductData& a, const RebuyProductData& b) {
            return a.SoldTime != b.SoldTime ? a.SoldTime < b.SoldTime : a.Data->CompareTo(b.Data.get()) < 0;
        });
        if (callback) callback(std::move(products));
    };
    listing->Ask(kind == E_GIFT_TYPE::PET ? Protocol::REQUEST_REBUY_PET_LIST : Protocol::REQUEST_REBUY_ITEM_LIST,
                 Keys({}), {}, answered);
}

/// Whether the hero already has this item: the server may have added it to an existing stack, and reported that
/// earlier.
static bool Holds(const UserItemData& item) {
    const auto held = OwnData().CharItemInfo.GetUserItemByTempKey(item.m_nNo);
    return held && held->m_nItemCount >= item.m_nItemCount;
}

void ShopReBuyService::ReBuyItem(const RebuyProductData& product, TradeAnswer then) const {
    if (!CustomUtils::HasRoomFor(kind) || !HasEnough(PayType::ELLY, product.SellPrice)) return;
    const bool isPet = kind == E_GIFT_TYPE::PET;
    const auto bought = [=](const Record& reply) {
        const RecordReader read("purchase", *reply);
        const auto item = !isPet && read.Has("1") ? std::make_shared<UserItemData>(read.Get<Record>("1")) : nullptr;
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
        DeductPrice(PayType::ELLY, product.SellPrice);
        // The player owned it before, so the HUD doesn't announce it as received.
        if (isPet) AccountDataManager::TakeGoods(product.Data)->SetNewIcon(true);
        else if (item && !Holds(*item)) AccountDataManager::TakeGoods(item)->SetNewIcon(true);
    };
    buyingBack->Ask(isPet ? Protocol::REQUEST_REBUY_PET : Protocol::REQUEST_REBUY_ITEM,
                    Keys({{"1", product.ItemPos}, {"2", product.Data->GetSequence()}}), bought, std::move(then));
}
