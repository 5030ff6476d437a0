#include "features/shop/cash/ItemListInfoPopup.h"

#include "features/looks/NewCostumeBookEquipPopup.h"
#include "features/shop/cash/CashShopGoodsTemplate.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/shops/CashPaymentGoodsDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(ItemListInfoPopup);

using Gifts = std::vector<GiftData>;

// The goods of a product.

/// The item, or its contents if it is a box.
static Gifts GoodsOfItem(const CashShopData& product, bool opened) {
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(product.drop_list_id);
    if (!item) return {};
    if (opened && item->m_eItemBaseType == ItemBaseType::PACK_BOX_ITEM)
        return MakeDataManager::Instance()->GetGiftDataByMakeId(static_cast<int>(item->m_nMinValue));
    return {{E_GIFT_TYPE::ITEM, product.drop_list_id, product.drop_value}};
}

static Gifts GoodsOfBundle(const CashShopData& product) {
    Gifts goods;
    const auto manager = CashPaymentGoodsDataManager::Instance();
    for (const CashPaymentGoodsData& row : manager->GetCashGoodsData(product.realcash_goods_guroup_id))
        goods.emplace_back(static_cast<E_GIFT_TYPE>(row.goods_type), row.goods_id, row.goods_cnt);
    return goods;
}

Gifts ItemListInfoPopup::GetProducts(const UIControlType* type, const CashShopData& product, bool withBonus) {
    enum : uint8_t { Bundle = 6, Box = 19, Item = 20, NightmareGoods = 40 };
    if (type == UIControlType::GAME_POPUP_PACKAGE_DETAIL_ITEM_LIST) return GoodsOfBundle(product);
    if (type == UIControlType::GAME_POPUP_NIGHTMARE_DETAIL_ITEM_LIST)
        return product.goods_type == NightmareGoods ? GoodsOfItem(product, true) : Gifts();
    if (product.goods_type == Box || product.goods_type == Item) return GoodsOfItem(product, product.goods_type == Box);
    if (product.goods_type != Bundle) return {};
    Gifts goods = GoodsOfBundle(product);
    if (product.first_day_type < 1 || !withBonus) return goods;
    float bonus = 0; // single precision, like the server
    for (const GiftData& each : goods)
        bonus += static_cast<float>(each.item_count) * (static_cast<float>(product.first_rate) / 1000);
    goods.emplace_back(E_GIFT_TYPE::DIA, 0, static_cast<int>(bonus));
    return goods;
}

// Popup.

void ItemListInfoPopup::Open(const UIControlType* type, const CashShopData& product, bool withBonus,
                             std::function<void()> onBuy, bool isSoldOut) {
    const auto info = std::make_shared<ItemListInfo>();
    info->title = cText::GetText(product.desc_id);
    info->description = cText::GetText(product.goods_explain_id);
    info->showPrice = [row = &product](PriceButton& button) { ShowPrice(button, *row); };
    info->goods = GetProducts(type, product, withBonus);
    info->state = PurchaseManager::Instance()->GetProductPurchaseState(product);
    info->isBlocked = isSoldOut;
    info->onBuy = std::move(onBuy);
    OrvaneUIManager::OpenUIControl(type, info);
}

void ItemListInfoPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("_titleText", _titleText);
    f("_packageText", _packageText);
    f("_syncPurchaseButtonLabel", _syncPurchaseButtonLabel);
    f("well", well);
    f("gifts", gifts);
    f("_okButton", _okButton);
    f("_syncPurchaseButton", _syncPurchaseButton);
    f("_costumePreview", _costumePreview);
    f.Action("Buy", &ItemListInfoPopup::Buy);
}

void ItemListInfoPopup::SetScreen(const OpenRequest& data) {
    const auto& info = RequestAs<ItemListInfo>(data);
    onBuy = info.onBuy;
    _titleText->SetText(info.title);
    _packageText->SetText(info.description);
    gifts->Show(info.goods);
    well->SetActive(!info.goods.empty());
    const bool canBuy = info.state == ProductPurchaseState::Purchasable;
    _okButton->Object().SetActive(canBuy);
    info.showPrice(*_okButton);
    _okButton->SetBlock(info.isBlocked);
    _syncPurchaseButton->Object().SetActive(!canBuy);
    _syncPurchaseButtonLabel->SetText(PurchaseManagerHelper::GetcText(info.state));
    SetCharacterPreview(info.goods);
}

void ItemListInfoPopup::SetCharacterPreview(const Gifts& goods) {
    std::vector<const ItemGameData*> costumes;
    for (const GiftData& each : goods)
        if (each.Kind() == E_GIFT_TYPE::ITEM)
            if (const ItemGameData* item = ItemDataManager::Instance()->GetItemData(each.gift);
                item && item->IsCostume())
                costumes.push_back(item);
    _costumePreview->Object().SetActive(!costumes.empty());
    if (costumes.empty()) return;
    _costumePreview->Init(UserCharacterData(CommonUtil::GetJobBaseType(OwnData().Job()), GenderType::MALE), {});
    _costumePreview->Show(costumes, "");
}

void ItemListInfoPopup::Buy() {
    const auto buy = onBuy;
    if (buy) buy();
    Close();
}
