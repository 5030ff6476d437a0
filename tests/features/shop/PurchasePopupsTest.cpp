#include "features/shop/cash/ItemListInfoPopup.h"
#include "features/shop/cash/PurchasePopups.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/ground/Player.h"
#include "tests/user/PlayingCharacter.h"

using testing::ElementsAre;
using T = UIControlType;

namespace {

using PurchasePopupsTest = Playing<PlayingCharacter>;

TEST_F(PurchasePopupsTest, BundleListsItsContentsAndTheFirstPurchaseBonus) {
    const CashShopData bundle{.goods_type = 6, .first_day_type = 1, .first_rate = 500, .realcash_goods_guroup_id = 1};
    const auto goods = [&](const T* type, bool withBonus) {
        std::vector<int> counts;
        for (const GiftData& each : ItemListInfoPopup::GetProducts(type, bundle, withBonus))
            counts.push_back(each.item_count);
        return counts;
    };
    EXPECT_THAT(goods(T::GAME_POPUP_CASHSHOP_DETAIL_ITEM_LIST, true), ElementsAre(700, 20, 1, 360));
    EXPECT_THAT(goods(T::GAME_POPUP_CASHSHOP_DETAIL_ITEM_LIST, false), ElementsAre(700, 20, 1));
    EXPECT_THAT(goods(T::GAME_POPUP_PACKAGE_DETAIL_ITEM_LIST, true), ElementsAre(700, 20, 1));
    EXPECT_THAT(goods(T::GAME_POPUP_NIGHTMARE_DETAIL_ITEM_LIST, true), ElementsAre());

    int bought = 0;
    const CashShopData& starter = *CashShopDataManager::Instance()->GetCashShopData(10002);
    ItemListInfoPopup::Open(T::GAME_POPUP_PACKAGE_DETAIL_ITEM_LIST, starter, false, [&] { bought++; });
    Wait(0.5);
    Picture("package_detail");
    Tap("YesButton");
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

TEST_F(PurchasePopupsTest, DetailsListAllContentsAndMarkTheBonus) {
    int bought = 0;
    std::vector<PurchaseDetailPopupData::SlotData> goods;
    for (int i = 0; i < 6; i++) goods.push_back({GiftData(E_GIFT_TYPE::DIA, 0, 10 + i), i == 1});
    OrvaneUIManager::OpenUIControl(
        std::make_shared<PurchaseDetailPopupData>("Pouch", "0.99", goods, [&] { bought++; }));
    Wait(0.5);
    Picture("purchase_sheet");
    EXPECT_TRUE(Sees("Bonus"));
    Drag("scroll", {0, 300});
    Wait(1);
    EXPECT_FALSE(Sees("Bonus")); // the row of the bonus now shows another item
    EXPECT_TRUE(Sees("15"));
    Tap("Buy");
    EXPECT_EQ(bought, 1);
    Back();
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

TEST_F(PurchasePopupsTest, PaymentAndDiamondNoticesAreShown) {
    OpenPurchaseCheck("Pouch of 100 Diamonds");
    Wait(0.5);
    Picture("purchase_notice");
    Tap("Later");
    Wait(0.5);

    const auto request = std::make_shared<CreateData>(T::GAME_POPUP_DIA_DETAIL_POPUP);
    request->Put("UPPER_DIA_POSITION", Vector3{20, 0, 0});
    request->Put("FREE_DIA_COUNT", 120);
    request->Put("PAID_DIA_COUNT", 30);
    OrvaneUIManager::OpenUIControl(request);
    Wait(0.5);
    Picture("diamond_note");
    TapAt({0, -100});
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

} // namespace
