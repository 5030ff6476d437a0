#include "features/costume/shop/BeautyShopTabs.h"
#include "features/costume/shop/BeautyTill.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "user/items/CanWear.h"

COMPONENT(BeautyShopNCosmeticWindow);

BeautyShopNWindow::Pose BeautyShopNCosmeticWindow::PoseOfFigure() const {
    constexpr float closeUp = Constants::uiCharBuildScale_BeautyShop_CosmeticInventory;
    // Distance of the feet from the frame, in pixels. The hair needs more space than the face, since it may be long.
    constexpr float forFace = -285, forHair = -78, shareForHair = 0.56f;
    const bool isFace = eCosmeticType{slotMenuToggle->SelectedIndex() + 1} == eCosmeticType::FACE;
    return isFace ? Pose{closeUp, forFace, false} : Pose{closeUp * shareForHair, forHair, false};
}

void BeautyShopNCosmeticWindow::ShowWindow() {
    shop.figure->ShowHat(false);
    BeautyShopNWindow::ShowWindow();
}

void BeautyShopNCosmeticWindow::HideWindow() {
    shop.figure->ShowHat(true);
    BeautyShopNWindow::HideWindow();
}

int BeautyShopNCosmeticWindow::GetEquipSlotIndex(const CashShopData& goods) const {
    const int slot = goods.drop_list_id - static_cast<int>(eCosmeticType::FACE);
    return slot < SlotCount() ? slot : -1;
}

void BeautyShopNCosmeticWindow::InitData() {
    for (const ShopTabType tab : {ShopTabType::BeautyShop_Face, ShopTabType::BeautyShop_Dying})
        for (const CashShopData* goods : GoodsOf(static_cast<int>(tab), CommonUtil::CanWearItem))
            if (const int kind = GetEquipSlotIndex(*goods); kind >= 0)
                dataArray.at(static_cast<size_t>(kind)).push_back(goods);
    for (BeautyGoods& kind : dataArray) SortByOrder(kind);
    const auto filled = std::ranges::find_if(dataArray, [](const BeautyGoods& kind) { return !kind.empty(); });
    till->SetBuyIcon(filled != dataArray.end() ? filled->front()->payType() : nullptr);
}

bool BeautyShopNCosmeticWindow::IsOwnLook(const CashShopData& goods) const {
    const UserCharacterData& own = OwnData();
    switch (eCosmeticType{goods.drop_list_id}) {
    case eCosmeticType::FACE: return goods.drop_value == own.Face();
    case eCosmeticType::HAIR: return goods.drop_value == own.Hair();
    case eCosmeticType::HAIR_COLOR: return goods.drop_value == own.Hair_color();
    }
    return false;
}

void BeautyShopNCosmeticWindow::SetCharacterData(int slot) {
    const CashShopData* goods = InSlot(slot);
    UserCharacterData& copy = shop.figure->Wearer();
    switch (eCosmeticType{slot + 1}) {
    case eCosmeticType::FACE: return copy.SetFace(goods ? goods->drop_value : OwnData().Face());
    case eCosmeticType::HAIR: return copy.SetHair(goods ? goods->drop_value : OwnData().Hair());
    case eCosmeticType::HAIR_COLOR:
        return copy.SetHair_color(goods ? static_cast<uint8_t>(goods->drop_value) : OwnData().Hair_color());
    }
}

BeautyShopNListSlot::Buttons BeautyShopNCosmeticWindow::GetButtons() {
    return {.view = Bound(this, [this](const CashShopData& goods) { OnClickListSlot(goods); })};
}

void BeautyShopNCosmeticWindow::BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) {
    if (IsKeptByMotion()) return;
    std::array<int, 3> ids{};
    for (const CashShopData* each : goods) ids.at(static_cast<size_t>(GetEquipSlotIndex(*each))) = each->id;
    purchase.BuyLooks(ids, total.price, [this](const BeautyPurchase::Result& result) { BuyEndEvent(result.paid); });
}
