#include "features/costume/shop/BeautyShopNBuyPopup.h"

#include "features/costume/shop/BeautyShopSlots.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/Balance.h"

COMPONENT(BeautyShopNBuyPopup);

void BeautyShopNBuyPopup::NameFields(Fields& f) {
    f("slotRow", slotRow);
    f("originRoot", originRoot);
    f("saleRoot", saleRoot);
    f("priceText", priceText);
    f("saleLText", saleLText);
    f("saleRText", saleRText);
    f("saleDescText", saleDescText);
    f("priceIcon", priceIcon);
    f("saleLIcon", saleLIcon);
    f("saleRIcon", saleRIcon);
    f("saleSprite", saleSprite);
    f.Action("Buy", &BeautyShopNBuyPopup::OnClickYesBtn);
    f.Action("Hide", &BeautyShopNBuyPopup::Hide);
}

static int Weight(ItemBaseType type) {
    using enum ItemBaseType;
    constexpr ItemBaseType rising[] = {COSTUME_CLOAK, COSTUME_LOWER, COSTUME_UPPER, COSTUME_HELMET, COSTUME_WEAPON};
    const auto found = std::ranges::find(rising, type);
    return found == std::end(rising) ? 0 : static_cast<int>(found - rising) + 1;
}

BeautyGoods InSaleOrder(const BeautyGoods& goods, const BeautyGoods& saleSet) {
    const auto rank = [&](const CashShopData* each) {
        const ItemGameData* item = CostumeOf(*each);
        const bool isOnSale = std::ranges::count(saleSet, each) > 0;
        return std::tuple(!isOnSale, item ? -item->m_nSetTableId : 0, item ? -Weight(item->m_eItemBaseType) : 0);
    };
    BeautyGoods sorted = goods;
    std::ranges::stable_sort(sorted, {}, rank);
    return sorted;
}

void BeautyShopNBuyPopup::Show(const BeautyGoods& goods, const BeautyTotal& total, std::function<void()> buyReq) {
    constexpr int discountText = 264029;
    if (goods.empty()) return;
    onBuy = std::move(buyReq);
    const bool isSale = !total.saleSet.empty();
    const BeautyGoods shown = isSale ? InSaleOrder(goods, total.saleSet) : goods;
    const auto slots = slotRow->GetAllInChildren<BeautyShopNEquipSlot>(true);
    for (size_t i = 0; i < slots.size(); i++) {
        slots[i]->Object().SetActive(i < shown.size());
        slots[i]->Init(i < shown.size() ? shown[i] : nullptr);
    }
    payType = shown[0]->payType();
    Price = total.price;
    if (const std::string icon = BeautyCurrencyIcon(payType); !icon.empty())
        for (const auto& sprite : {priceIcon, saleLIcon, saleRIcon}) sprite->SetSprite(icon);

    originRoot->SetActive(!isSale);
    saleRoot->SetActive(isSale);
    priceText->SetText(Format("{0:n0}", Price));
    int full = 0;
    for (const CashShopData* each : shown) full += each->pay;
    saleLText->SetText(Format("{0:n0}", full));
    saleRText->SetText(Format("{0:n0}", Price));
    saleDescText->SetText(FilledText(discountText, {{"{value}", total.salePercent}}));

    // The sale mark covers the slots of the set, which come first.
    constexpr float slotWidth = 120, slotStep = 6.9f, firstSlot = -20.85f;
    const auto ofSet = static_cast<float>(std::ranges::count_if(
        shown, [&](const CashShopData* each) { return std::ranges::count(total.saleSet, each) > 0; }));
    saleSprite->Object().SetActive(isSale);
    saleSprite->SetDimensions({ofSet * slotWidth, saleSprite->Dimensions().y});
    saleSprite->Object().SetLocalPosition(
        {(ofSet - 1) * slotStep + firstSlot, saleSprite->Object().LocalPosition().y, -1});
    // Centres the row of goods.
    const Ref<SceneObject> row = slotRow->Parent();
    const float middle = static_cast<float>(shown.size() - 1) * slotStep + firstSlot;
    row->SetLocalPosition({-middle, row->LocalPosition().y, row->LocalPosition().z});
    SetDisplayData(shown);
    Object().SetActive(true);
}

void BeautyShopNBuyPopup::Hide() { Object().SetActive(false); }

bool BeautyShopNBuyPopup::CanPay() const {
    const bool isSoldForMore = payType == PayType::DIA || payType == PayType::ELLY;
    return isSoldForMore ? HasEnough(payType, Price) : IsBuyable(payType, Price, true);
}

void BeautyShopNBuyPopup::OnClickYesBtn() {
    if (!CanPay()) return;
    Hide();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
    if (const auto buy = std::exchange(onBuy, {})) buy();
}
