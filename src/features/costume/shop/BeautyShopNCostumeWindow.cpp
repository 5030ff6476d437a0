#include "features/costume/shop/BeautyShopTabs.h"
#include "features/costume/shop/BeautyTill.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/CostumePart.h"
#include "user/goods/Letters.h"
#include "user/items/CanWear.h"
#include "user/requests/Window_ItemBook_Detail.h"

COMPONENT(BeautyShopNCostumeWindow);

BeautyShopNWindow::Pose BeautyShopNCostumeWindow::PoseOfFigure() const {
    constexpr float roomForHatAndWeapon = 0.72f, toTheMiddle = 32;
    return {Constants::uiCharBuildScale_BeautyShop_CostumeInventory * roomForHatAndWeapon, toTheMiddle, true};
}

/// Tabs and slots are in the order of CostumePart.
int BeautyShopNCostumeWindow::GetEquipSlotIndex(const CashShopData& goods) const {
    const CostumePart* part = CostumePart::Of(ItemBaseType{static_cast<uint8_t>(goods.drop_value)});
    return part ? static_cast<int>(part - CostumePart::All().data()) : -1;
}

void BeautyShopNCostumeWindow::SplitByPart(const BeautyGoods& goods) {
    for (const CashShopData* each : goods)
        if (const int part = GetEquipSlotIndex(*each); part >= 0)
            dataArray.at(static_cast<size_t>(part)).push_back(each);
}

void BeautyShopNCostumeWindow::InitData() {
    BeautyGoods goods = GoodsOf(static_cast<int>(ShopTabType::BeautyShop_Costume), CommonUtil::CanEquip_CheckJob);
    std::ranges::sort(goods, {}, [](const CashShopData* each) {
        return std::tuple(!each->CanBuyCostume(), each->tab_order, each->id);
    });
    SplitByPart(goods);
    till->SetBuyIcon(!goods.empty() && goods[0]->CanBuyCostume() ? goods[0]->payType() : nullptr);
}

// Trying on.

bool BeautyShopNCostumeWindow::IsSame(const CashShopData& a, const CashShopData& b) const {
    return a.drop_list_id == b.drop_list_id;
}

void BeautyShopNCostumeWindow::SetCharacterData(int slot) {
    const CostumePart& part = CostumePart::All()[static_cast<size_t>(slot)];
    shop.figure->PutBack(part, OwnData());
    if (const CashShopData* goods = InSlot(slot))
        if (const ItemGameData* costume = CostumeOf(*goods)) PutOn(part, *costume);
}

void BeautyShopNCostumeWindow::PutOn(const CostumePart&, const ItemGameData& costume) { shop.figure->PutOn(costume); }

BeautyShopNListSlot::Buttons BeautyShopNCostumeWindow::GetButtons() {
    const auto showDetail = [](const CashShopData& goods) {
        OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(CostumeOf(goods), false));
    };
    return {.view = showDetail, .set = Bound(this, [this](const CashShopData& goods) { OnClickItemSetBtn(goods); })};
}

/// Tries on the whole set, and takes off everything else.
void BeautyShopNCostumeWindow::OnClickItemSetBtn(const CashShopData& goods) {
    const ItemGameData* costume = CostumeOf(goods);
    if (!costume || costume->m_nSetTableId == 0) return;
    ResetEquipSlot();
    ItemDataManager::Instance()->MemorizeSetList();
    for (const auto& [item, product] : ItemDataManager::Instance()->m_CostumeSetList[costume->m_nSetTableId]) {
        const int slot = GetEquipSlotIndex(*product);
        if (slot >= 0 && std::ranges::count(dataArray.at(static_cast<size_t>(slot)), product) > 0)
            FillEquipSlot(slot, product);
    }
    RefreshDisplayData();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_EQUIP);
}

// Buying.

static bool FitsInHand(const CashShopData* goods) {
    const ItemGameData* costume = CostumeOf(*goods);
    return !costume || CommonUtil::CheckAndNotice_CostumeWeaponCondition(*costume, false, false, false);
}

void BeautyShopNCostumeWindow::BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) {
    constexpr int doesNotFitText = 963517;
    const auto misfit = std::ranges::find_if_not(goods, FitsInHand);
    if (misfit == goods.end()) return Buy(goods, total);
    const std::string question = FilledText(doesNotFitText, {{"{item_name}", CostumeOf(**misfit)->m_strName}});
    OrvaneUIManager::YesNoPopup(question, Bound(this, [=, this] { Buy(goods, total); }));
}

void BeautyShopNCostumeWindow::Buy(const BeautyGoods& goods, const BeautyTotal& total) {
    const auto wear = [this](const BeautyPurchase::Result& result) {
        if (!result.paid.empty()) wearing.Offer(result.costumes, [this, paid = result.paid] { BuyEndEvent(paid); });
    };
    if (goods.size() > 1) return purchase.BuySet(goods, total.price, wear);
    purchase.BuyOneByOne(goods, [=, this](const BeautyPurchase::Result& result) {
        if (result.mailed == 0) return wear(result);
        TellOfFullBag(result.mailed, Bound(this, [this, paid = result.paid] { BuyEndEvent(paid); }));
    });
}
