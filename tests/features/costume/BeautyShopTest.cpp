#include "features/costume/model/CostumePart.h"
#include "features/costume/model/FittingModel.h"
#include "features/costume/shop/BeautyShopNUI.h"
#include "game/Window.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/notices/BattlePowerMsgbar.h"
#include "game/user/items/UserItemData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/social/Motions.h"
#include "tests/support/FieldTest.h"
#include "tests/support/LoggedErrors.h"

using namespace testing;

namespace {

const CashShopData& Goods(int id) { return *CashShopDataManager::Instance()->GetCashShopData(id); }

struct BeautyShopTest : FieldTest {
    void Enter(BeautyShopType type = BeautyShopType::COSTUME) {
        Join(Veteran());
        Wait(1);
        shop = As<BeautyShopNUI>(Window_Beauty_Shop::Open(type));
        ASSERT_TRUE(shop);
        Wait(0.5);
    }
    UserCharacterData& Copy() { return shop->Object().GetInChildren<FittingModel>()->Wearer(); }
    static AppearanceValue Shown(const UserCharacterData& character, ItemBaseType type) {
        const CostumePart& part = *CostumePart::Of(type);
        return part.Chosen(character).code ? part.Chosen(character) : part.Worn(character);
    }
    static int Dia() { return AccountDataManager::Instance()->Dia(); }
    const std::vector<std::string> Behind{"figure", "Menu", "Shops", "CloseButton", "Gold", "Dia"}; // the question
    ::Ref<BeautyShopNUI> shop;
};

using enum ItemBaseType;
enum : int { BunnyEars = 2261, BunnyCoat = 2262, SailorCap = 2264 };

TEST_F(BeautyShopTest, CostumesAreTriedOnASetAtOnceAndTakenOff) {
    Enter();
    Picture("beauty-costumes");
    const AppearanceValue own = Shown(Own(), COSTUME_HELMET);
    Tap("Bunny Ears"), Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 71);
    EXPECT_EQ(Read("costumeTab/totalPriceText"), "90");
    Tap("Sailor Cap"), Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 74);
    Tap("Sailor Cap"), Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).Word(), own.Word());
    EXPECT_FALSE(CanTap("buyBtn")) << "nothing is tried on";

    Tap(Target("setBtn").Beside("Bunny Ears")), Wait(0.3);
    EXPECT_EQ(Read("costumeTab/totalSalePriceLText"), "309");
    EXPECT_EQ(Read("costumeTab/totalSalePriceRText"), "216") << "30 percent less";
    Drag("touchArea", {-50, 0});
    Picture("beauty-set");
    Tap(Target("close").Nth(0)), Wait(0.3);
    EXPECT_FALSE(Sees("216"));
    Tap("Reset"), WaitFor("You wear your own things again."), Wait(2.5);
    for (const CostumePart& part : CostumePart::All()) {
        EXPECT_EQ(part.Chosen(Copy()).Word(), part.Chosen(Own()).Word());
        EXPECT_EQ(part.Worn(Copy()).Word(), part.Worn(Own()).Word());
    }
    Tap("Weapons"), Wait(0.3), Picture("beauty-weapons");
    Back();
    EXPECT_FALSE(shop);
}

TEST_F(BeautyShopTest, ASetIsBoughtForItsPriceAndWornAtOnce) {
    Enter();
    const int dia = Dia();
    Tap(Target("setBtn").Beside("Bunny Ears")), Tap("buyBtn"), Wait(0.3);
    Picture("beauty-buy-set", Behind);
    EXPECT_TRUE(Sees("The whole set costs 30% less."));
    Tap("Yes"), WaitFor("Wear it at once?");
    EXPECT_EQ(Dia(), dia - 216);
    OnServer([&](::User& user) { EXPECT_EQ(Belongings::Of(user).freeDia + Belongings::Of(user).paidDia, Dia()); });
    Tap("OK"), WaitFor("Thank you for your purchase!");
    for (const auto& [part, look] : {std::pair(COSTUME_HELMET, 71), {COSTUME_UPPER, 72}, {COSTUME_LOWER, 73}}) {
        EXPECT_EQ(CostumePart::Of(part)->Worn(Own()).Word(), look) << "undyed";
        EXPECT_EQ(Shown(Copy(), part).code, look);
    }
    EXPECT_FALSE(BattleFieldUI::Instance()->m_BattlePowerMsgBar->IsLocked());
    Wait(2.5), Picture("beauty-bought");
}

TEST_F(BeautyShopTest, WhatDoesNotFitInTheBagComesByMail) {
    Enter();
    OnServer([](::User& user) {
        while (FreeBagSlots(PlayedBy(user)) > 0) PlayedBy(user).Give(user.world, SailorCap, 0);
    });
    Tap("Bunny Ears"), Tap("buyBtn"), Wait(0.3), Picture("beauty-buy", Behind), Tap("Yes");
    WaitFor("Your bag is full");
    Picture("beauty-mailed"), Tap("OK"), WaitFor("Thank you for your purchase!");
}

TEST_F(BeautyShopTest, ARefusalTakesNothingAndLeavesWhatIsTriedOn) {
    Enter();
    const int dia = Dia();
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    Tap("Bunny Ears"), Tap("buyBtn"), Tap("Yes"), Wait(1);
    EXPECT_EQ(Dia(), dia);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 71);
    AccountDataManager::Instance()->UseDia(dia - 91);
    Tap("buyBtn"), Wait(0.3);
    AccountDataManager::Instance()->UseDia(90);
    Tap("Yes"), Wait(0.5), Picture("beauty-short");
    EXPECT_TRUE(Sees("You are short of diamonds"));
}

TEST_F(BeautyShopTest, FaceHairAndColourAreBoughtTogetherAndSeenByOthers) {
    Join(Veteran());
    FieldBot isa(server, {.name = "Isa", .map = Veteran().map});
    Wait(1);
    shop = As<BeautyShopNUI>(Window_Beauty_Shop::Open(BeautyShopType::COSMETIC)), Wait(0.5);
    Picture("beauty-looks");
    Tap("Dreamy Eyes"), Tap("Hair"), Wait(0.3), Picture("beauty-hair"), Tap("Two Tails");
    Tap("Dye"), Wait(0.3), ScrollTo("Mint", "slotScroll"), Tap(Target("viewBtn").Beside("Sky")), Wait(0.5);
    Picture("beauty-colour");
    EXPECT_THAT(std::tuple(Copy().Face(), Copy().Hair(), Copy().Hair_color()), FieldsAre(4, 5, 5));
    EXPECT_NE(Own().Hair(), 5) << "only tried on";
    const int dia = Dia();
    Tap("buyBtn"), Tap("Yes"), WaitFor("Thank you for your purchase!");
    EXPECT_THAT(std::tuple(Own().Face(), Own().Hair(), Own().Hair_color(), Dia()), FieldsAre(4, 5, 5, dia - 140));
    EXPECT_EQ(isa.Await(Protocol::BUY_ALL_BEAUTY)->GetByte("3"), 5);
}

TEST_F(BeautyShopTest, MotionsArePreviewedAndThreeAreBought) {
    Enter(BeautyShopType::SOCIAL);
    Picture("beauty-motions");
    Tap(Target("viewBtn").Nth(0)), Wait(0.6), Picture("beauty-preview");
    Tap(Target("itemName").Nth(0)), Tap(Target("itemName").Nth(1)), Tap(Target("itemName").Nth(2)), Wait(0.3);
    const int dia = Dia();
    // The second is refused: it alone stays in the basket.
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [](auto&, const GSObject& request, auto&) {
        if (request.GetInt("1") == 3282) throw Refused{ResultCode::NOT_EXISTS};
    });
    Tap("buyBtn"), Tap("Yes"), Wait(1);
    EXPECT_EQ(Dia(), dia - 40 - 60);
    EXPECT_EQ(Read("socialTab/totalPriceText"), "50");
    OnServer([](::User& user) { EXPECT_THAT(PlayedBy(user).Of<LearnedMotions>().ids, AllOf(Contains(103), Contains(105))); });
}

} // namespace
