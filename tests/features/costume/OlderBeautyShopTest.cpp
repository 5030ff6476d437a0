#include "features/costume/older/BeautyShopWindowUI.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/social/Motions.h"
#include "tests/support/FieldTest.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"

using enum ItemBaseType;

namespace {

const UIControlType OlderShop{{16, "BeautyShopWindowUI"}, false, UIControlType::WINDOW}; // never opened in the game

struct OlderBeautyShopTest : FieldTest {
    OlderBeautyShopTest() {
        Join(Veteran());
        Wait(1);
        shop = OrvaneUIManager::OpenUIControl(&OlderShop);
        Wait(0.5);
    }
    UserCharacterData& Copy() { return shop->Object().GetInChildren<FittingModel>()->Wearer(); }
    static int Dia() { return AccountDataManager::Instance()->Dia(); }
    // covered by the confirmation popup
    const std::vector<std::string> Behind{"figure", "Menu", "Shops", "CloseButton", "Gold", "Dia"};
    ::Ref<OrvaneUIControl> shop;
};

TEST_F(OlderBeautyShopTest, SetIsBoughtWithoutDiscount) {
    Picture("older-costumes");
    Tap(Target("infoBtn").Beside("Bunny Ears"));
    Wait(0.3);
    Picture("older-info");
    TapAt({0, 0});
    Wait(0.3);
    Tap(Target("setBtn").Beside("Bunny Ears"));
    Wait(0.3);
    EXPECT_EQ(CostumePart::Of(COSTUME_HELMET)->Worn(Copy()).code, 71) << "the shop tries costumes on as worn ones";
    EXPECT_EQ(Read("costumeTab/totalPriceText"), "140") << "this shop gives no discount";
    const int dia = Dia();
    Tap("buyBtn");
    Wait(0.3);
    Picture("older-buy", Behind);
    EXPECT_TRUE(Sees("Snow Bunny")) << "the bonus of the whole set";
    Tap("Yes");
    WaitFor("Wear it at once?");
    Tap("OK");
    WaitFor("It's all yours. Enjoy!");
    EXPECT_EQ(Dia(), dia - 140);
    for (const auto& [part, look] : {std::pair(COSTUME_HELMET, 71), {COSTUME_UPPER, 72}, {COSTUME_LOWER, 73}})
        EXPECT_EQ(CostumePart::Of(part)->Worn(Own()).Word(), look);
}

TEST_F(OlderBeautyShopTest, WarningMarksCostumesOfOtherJobs) {
    constexpr int sailorCap = 2264;
    const auto warning =
        shop->Object().GetInChildren<BeautyShop_CostumeInventory>(true)->Object().Find("Page/jobWarningIcon");
    const_cast<ItemGameData*>(ItemDataManager::Instance()->GetItemData(sailorCap))->m_eJobBaseType =
        JobBaseType::WIZARD;
    for (const auto& [costume, isForOthers] : {std::pair("Bunny Ears", false), {"Sailor Cap", true}}) {
        Tap(Target("infoBtn").Beside(costume));
        Wait(0.3);
        Picture("older-warning");
        EXPECT_EQ(warning->ActiveSelf(), isForOthers) << costume;
        TapAt({0, 0});
        Wait(0.1);
        EXPECT_FALSE(warning->ActiveSelf()) << "the warning disappears with the tooltip";
    }
}

TEST_F(OlderBeautyShopTest, CurrentLooksAreNotOffered) {
    Tap("Looks");
    Wait(0.3);
    Picture("older-looks");
    EXPECT_FALSE(Sees("Brave Eyes"));
    Tap("Bright Eyes");
    Tap("buyBtn");
    Back();
    EXPECT_FALSE(CanTap("Yes")) << "the back key closes only the question";
    Tap("buyBtn");
    Tap("Yes");
    WaitFor("It's all yours. Enjoy!");
    EXPECT_EQ(Own().Face(), 3);
    Wait(2.5);
    EXPECT_TRUE(Sees("Brave Eyes") && !Sees("Bright Eyes"));
}

TEST_F(OlderBeautyShopTest, MotionsAreListedByKind) {
    Tap("Social");
    Wait(0.5);
    Picture("older-motions");
    Tap("Nap");
    Tap("Dances");
    Wait(0.3);
    Picture("older-dances");
    EXPECT_TRUE(Sees("Look in again soon!"));
    Tap("buyBtn");
    Tap("Yes");
    WaitFor("It's all yours. Enjoy!");
    OnServer([](::User& user) { EXPECT_TRUE(PlayedBy(user).Of<LearnedMotions>().ids.contains(104)); });
}

} // namespace
