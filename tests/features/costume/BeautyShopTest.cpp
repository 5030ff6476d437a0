#include "features/costume/shop/BeautyShopNUI.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/BFMenuUIData.h"
#include "game/menu/notices/BattlePowerMsgbar.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/net/Protocol.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/social/Motions.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"
#include "user/records/DCharSimpleInfo.h"

using testing::Contains, testing::ElementsAre, testing::FieldsAre, testing::IsEmpty;

namespace {

const CashShopData& GoodsOf(int id) { return *CashShopDataManager::Instance()->GetCashShopData(id); }

/// Copies of table rows that a test can change.
struct BeautyPricesTest : SampleWorld {
    using SampleWorld::SampleWorld;
    struct Row : CashShopData {
        explicit Row(int id) : CashShopData(GoodsOf(id)) { cachedTimeOut = ServerTime().AddDays(1); }
    };
    static auto Prices(const BeautyGoods& goods) {
        const BeautyTotal total = TotalOf(goods);
        return std::tuple(total.full, total.price, total.salePercent, SoldOf(goods).size());
    }
    Row ears{3201}, coat{3202}, slippers{3203}, cap{3204}, blouse{3205}, trousers{3206};
};

TEST_F(BeautyPricesTest, SetDiscountNeedsTheWholeSetAndTwoPiecesForSale) {
    EXPECT_THAT(Prices({}), FieldsAre(0, 0, 0, 0));
    EXPECT_THAT(Prices({&ears, &coat}), FieldsAre(100, 100, 0, 2));
    EXPECT_THAT(Prices({&ears, &coat, &slippers}), FieldsAre(140, 98, 30, 3));
    EXPECT_THAT(Prices({&cap, &blouse, &trousers}), FieldsAre(370, 370, 0, 3)) << "this set has no discount";
    coat.visable = 1;
    EXPECT_THAT(Prices({&ears, &coat, &slippers}), FieldsAre(140, 56, 30, 2));
    slippers.cachedTimeOut = ServerTime().AddDays(-1);
    EXPECT_THAT(Prices({&ears, &coat, &slippers}), FieldsAre(140, 40, 0, 1)) << "a single piece has no discount";
}

TEST_F(BeautyPricesTest, TimeLeftIsShownInTheLargestUnit) {
    for (const auto& [minutes, text] : std::map<int, std::string>{
             {-5, ""}, {0, ""}, {20, "20 min left"}, {90, "1 h left"}, {30 * 60, "1 d left"}, {356 * 1440, ""}}) {
        ears.cachedTimeOut = ServerTime().AddMinutes(minutes + 0.5);
        EXPECT_EQ(SaleTimeLeft(ears, 356), text) << minutes;
    }
}

struct JapanesePricesTest : BeautyPricesTest {
    JapanesePricesTest() : BeautyPricesTest(Start{ProjectType::Halden_Japan}) {}
};

TEST_F(JapanesePricesTest, SomeCostumesAreSoldOnlyWithTheirSet) {
    coat.visable = 1;
    coat.not_sell_item_flag = 1;
    EXPECT_THAT(Prices({&ears, &coat}), FieldsAre(100, 40, 0, 1));
    EXPECT_THAT(Prices({&ears, &coat, &slippers}), FieldsAre(140, 98, 30, 3));
}

struct BeautyShopTest : FieldTest {
    using FieldTest::FieldTest;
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
    void Rejoin() {
        LoseConnection();
        UntilPlaying(Veteran().map);
        Wait(1);
    }
    static int Dia() { return AccountDataManager::Instance()->Dia(); }
    // covered by the confirmation popup
    const std::vector<std::string> Behind{"figure", "Menu", "Shops", "CloseButton", "Gold", "Dia"};
    ::Ref<BeautyShopNUI> shop;
};

using enum ItemBaseType;
enum : int { BunnyEars = 2261, BunnyCoat = 2262, SailorCap = 2264, DragonFang = 2271 };

TEST_F(BeautyShopTest, SaleEndsWhileTheShopIsOpen) {
    Enter();
    CashShopDataManager::Instance()->GetCashShopData(3201)->cachedTimeOut = ServerTime().AddHours(30);
    Step(60);
    Tap("Bunny Ears");
    Wait(0.3);
    EXPECT_TRUE(Sees("1 d left"));
    EXPECT_TRUE(CanTap("buyBtn"));
    Step(25 * 3600); // the phone is asleep
    Wait(1);
    EXPECT_TRUE(Sees("4 h left"));
    Step(5 * 3600);
    Wait(1);
    EXPECT_TRUE(Sees("Not for sale"));
    EXPECT_FALSE(CanTap("buyBtn"));
    Picture("beauty-sale-over");
}

TEST_F(BeautyShopTest, ServerRefusesExpiredOffers) {
    Enter();
    // Only the server uses this row.
    auto& ears = const_cast<CashShopData&>(*SampleTable<&CashShopData::id>().Find(3201));
    const std::string end = ears.timeout;
    OnServer([&](::User&) { ears.timeout = "2000-01-01"; });
    const int dia = Dia();
    Tap("Bunny Ears");
    Tap("buyBtn");
    Wait(0.3);
    Tap("Yes");
    Wait(1);
    Picture("beauty-too-late");
    OnServer([&](::User& user) {
        ears.timeout = end;
        EXPECT_EQ(Belongings::Of(user).freeDia + Belongings::Of(user).paidDia, dia);
    });
    EXPECT_EQ(Dia(), dia);
}

TEST_F(BeautyShopTest, CostumesAndSetsCanBeTriedOnAndTakenOff) {
    Enter();
    Picture("beauty-costumes");
    const AppearanceValue own = Shown(Own(), COSTUME_HELMET);
    Tap("Bunny Ears");
    Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 71);
    EXPECT_EQ(Read("costumeTab/totalPriceText"), "40");
    shop->ChangeShop(ShopTabType::BeautyShop_Face);
    Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 0) << "hats are hidden in the hair shop";
    shop->ChangeShop(ShopTabType::BeautyShop_Costume);
    Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 71);
    Tap("Sailor Cap");
    Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 74);
    Tap("Sailor Cap");
    Wait(0.3);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).Word(), own.Word());
    EXPECT_FALSE(CanTap("buyBtn")) << "nothing has been selected to try on";

    Tap(Target("setBtn").Beside("Bunny Ears"));
    Wait(0.3);
    EXPECT_EQ(Read("costumeTab/totalSalePriceLText"), "140");
    EXPECT_EQ(Read("costumeTab/totalSalePriceRText"), "98") << "30 percent off";
    Drag("touchArea", {-50, 0});
    Picture("beauty-set");
    Tap(Target("close").Nth(0));
    Wait(0.3);
    EXPECT_FALSE(Sees("98"));
    Tap("Reset");
    WaitFor("You wear your own things again.");
    Wait(2.5);
    for (const CostumePart& part : CostumePart::All()) {
        EXPECT_EQ(part.Chosen(Copy()).Word(), part.Chosen(Own()).Word());
        EXPECT_EQ(part.Worn(Copy()).Word(), part.Worn(Own()).Word());
    }
    Tap("Weapons");
    Wait(0.3);
    Picture("beauty-weapons");
    Back();
    EXPECT_FALSE(shop);
}

TEST_F(BeautyShopTest, NewDiamondsEnableTheBuyButton) {
    Enter();
    const auto account = AccountDataManager::Instance();
    account->SetFreeDia(0);
    account->SetPaidDia(0);
    Tap("Bunny Ears");
    Wait(0.3);
    EXPECT_FALSE(CanTap("buyBtn"));
    account->SetFreeDia(500);
    Wait(0.1);
    EXPECT_TRUE(CanTap("buyBtn"));
}

TEST_F(BeautyShopTest, SetIsBoughtWithDiscountAndWornImmediately) {
    CustomConfig::LoadDefault();
    // without entries for the menu's window, the menu in the upper bar is shown
    CustomConfig::BFMenuUIData()->upperItems = CustomConfig::BFMenuUIData()->lowerItems = {};
    Join(Veteran());
    FieldBot isa(server, {.name = "Isa", .map = Veteran().map});
    Wait(8);
    Tap("Menu");
    Tap("Beauty");
    Wait(0.5);
    shop = Scene::Find<BeautyShopNUI>();
    ASSERT_TRUE(shop);
    const int dia = Dia();
    Tap(Target("setBtn").Beside("Bunny Ears"));
    Tap("buyBtn");
    Wait(0.3);
    Picture("beauty-buy-set", Behind);
    EXPECT_TRUE(Sees("The whole set costs 30% less."));
    Tap("Yes");
    WaitFor("Wear it at once?");
    EXPECT_EQ(Dia(), dia - 98);
    OnServer([&](::User& user) { EXPECT_EQ(Belongings::Of(user).freeDia + Belongings::Of(user).paidDia, Dia()); });
    Tap("OK");
    WaitFor("It's all yours. Enjoy!");
    for (const auto& [part, look] : {std::pair(COSTUME_HELMET, 71), {COSTUME_UPPER, 72}, {COSTUME_LOWER, 73}}) {
        EXPECT_EQ(CostumePart::Of(part)->Worn(Own()).Word(), look) << "undyed";
        EXPECT_EQ(Shown(Copy(), part).code, look);
    }
    EXPECT_FALSE(BattleFieldUI::Instance()->m_BattlePowerMsgBar->IsLocked());
    EXPECT_TRUE(isa.Await(Protocol::RESULT_EQUIP_ITEM)) << "other players see the new costume";
    Wait(2.5); // until the thank-you message, which covers the name, has disappeared
    EXPECT_EQ(Read(Target("ownedTag").Beside("Bunny Ears")), "OWNED");
    Picture("beauty-bought");
    Rejoin();
    EXPECT_EQ(CostumePart::Of(COSTUME_UPPER)->Worn(Own()).code, 72);
    EXPECT_EQ(Dia(), dia - 98);
}

TEST_F(BeautyShopTest, OtherCostumesAreWornIfOneIsRefused) {
    Enter();
    ChangeAnswer(Protocol::REQUEST_EQUIP_ITEM, [](auto&, auto&, const GSObject& reply) {
        if (reply.GetInt("2") == BunnyEars) throw Refused{ResultCode::NOT_VALUE};
    });
    Tap(Target("setBtn").Beside("Bunny Ears"));
    Tap("buyBtn");
    Tap("Yes");
    WaitFor("Wear it at once?");
    Tap("OK");
    Wait(2);
    EXPECT_EQ(CostumePart::Of(COSTUME_HELMET)->Worn(Own()).code, 0);
    EXPECT_EQ(CostumePart::Of(COSTUME_UPPER)->Worn(Own()).code, 72);
    EXPECT_FALSE(BattleFieldUI::Instance()->m_BattlePowerMsgBar->IsLocked());
}

TEST_F(BeautyShopTest, WarnsBeforeBuyingAWeaponThatDoesNotFit) {
    Enter();
    auto& fang = const_cast<ItemGameData&>(*ItemDataManager::Instance()->GetItemData(DragonFang));
    const auto before = std::exchange(fang.CostumeWeaponItemType, uint8_t{99});
    const int dia = Dia();
    Tap("Weapons");
    Wait(0.3);
    Tap("Dragon Fang");
    Tap("buyBtn");
    Tap("Yes");
    WaitFor("Dragon Fang doesn't fit what you carry now.");
    Picture("beauty-misfit", Behind);
    Tap("NoButton");
    Wait(0.5);
    EXPECT_EQ(Dia(), dia);
    Tap("buyBtn");
    Tap("Yes");
    Wait(0.3);
    Tap("YesButton");
    WaitFor("It's all yours. Enjoy!"); // the game doesn't ask whether to wear the weapon
    EXPECT_EQ(Dia(), dia - 180);
    fang.CostumeWeaponItemType = before;
}

TEST_F(BeautyShopTest, PurchaseIsMailedIfTheBagIsFull) {
    Enter();
    OnServer([](::User& user) {
        while (FreeBagSlots(PlayedBy(user)) > 0) PlayedBy(user).Give(user.world, SailorCap, 0);
    });
    Tap("Bunny Ears");
    Tap("buyBtn");
    Wait(0.3);
    Picture("beauty-buy", Behind);
    Tap("Yes");
    WaitFor("Your bag is full");
    Picture("beauty-mailed");
    Tap("OK");
    WaitFor("It's all yours. Enjoy!");
}

TEST_F(BeautyShopTest, RefusedPurchaseCostsNothing) {
    Enter();
    const int dia = Dia();
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [times = 0](auto&, auto&, GSObject& reply) mutable {
        if (times++ == 0) throw Refused{ResultCode::NOT_EXISTS};
        reply = GSObject();
    });
    Tap("Bunny Ears");
    Tap("buyBtn");
    Tap("Yes");
    Wait(1);
    EXPECT_TRUE(Sees("Couldn't buy from the shop."));
    Tap("OK");
    Wait(0.5);
    Tap("buyBtn");
    Tap("Yes");
    Wait(1); // the second reply contains no items
    EXPECT_EQ(Dia(), dia);
    EXPECT_EQ(Shown(Copy(), COSTUME_HELMET).code, 71);
    AccountDataManager::Instance()->UseDia(dia - 41);
    Tap("buyBtn");
    Wait(0.3);
    AccountDataManager::Instance()->UseDia(40);
    Tap("Yes");
    Wait(0.5);
    Picture("beauty-short");
    EXPECT_TRUE(Sees("You are short of diamonds"));
}

TEST_F(BeautyShopTest, OtherPlayersSeeABoughtFaceHairAndColour) {
    Join(Veteran());
    FieldBot isa(server, {.name = "Isa", .map = Veteran().map});
    Wait(1);
    shop = As<BeautyShopNUI>(Window_Beauty_Shop::Open(BeautyShopType::COSMETIC));
    Wait(0.5);
    Picture("beauty-looks");
    Tap("Dreamy Eyes");
    Tap("Hair");
    Wait(0.3);
    Picture("beauty-hair");
    Tap("Two Tails");
    Tap("Dye");
    Wait(0.3);
    ScrollTo("Mint", "slotScroll");
    Tap(Target("viewBtn").Beside("Sky"));
    Wait(0.5);
    Picture("beauty-colour");
    EXPECT_THAT(std::tuple(Copy().Face(), Copy().Hair(), Copy().Hair_color()), FieldsAre(4, 5, 5));
    EXPECT_NE(Own().Hair(), 5) << "it was only tried on";
    const int dia = Dia();
    Tap("buyBtn");
    Tap("Yes");
    WaitFor("It's all yours. Enjoy!");
    EXPECT_THAT(std::tuple(Own().Face(), Own().Hair(), Own().Hair_color(), Dia()), FieldsAre(4, 5, 5, dia - 140));
    EXPECT_EQ(isa.Await(Protocol::BUY_ALL_BEAUTY)->GetByte("3"), 5);
    Wait(2);
    Tap(Target("viewBtn").Beside("Sky"));
    Wait(0.2);
    EXPECT_EQ(Read("totalPriceText"), "0") << "the current hair is free";

    server.Do([&](World& world) {
        for (auto& [id, account] : world.accounts) account.Of<Belongings>().freeDia += 100;
    });
    isa.Ask(Protocol::BUY_ALL_BEAUTY, Keys({{"1", 0}, {"2", 3255}, {"3", 0}, {"4", 60}}));
    Settle();
    Wait(0.5);
    EXPECT_EQ(Seen(isa.cid)->userCharacterData->Hair(), 3) << "other players' new hair is visible";

    Rejoin();
    EXPECT_THAT(std::tuple(Own().Face(), Own().Hair(), Own().Hair_color()), FieldsAre(4, 5, 5));
    const DCharSimpleInfo listed = Listed(Own().CID);
    EXPECT_THAT(std::tuple(listed.face, listed.hair, listed.hair_color), FieldsAre(4, 5, 5));
}

TEST_F(BeautyShopTest, AnotherPlayersPurchaseDoesNotCompleteOurs) {
    constexpr int twoTails = 3255;
    Join(Veteran());
    FieldBot isa(server, {.name = "Isa", .map = Veteran().map});
    server.Do([&](World& world) {
        for (auto& [id, account] : world.accounts) account.Of<Belongings>().freeDia += 100;
    });
    Wait(1);
    ChangeAnswer(Protocol::BUY_ALL_BEAUTY, [own = Own().CID](::User& user, auto&, auto&) {
        if (PlayedBy(user).cid == own) throw Refused{ResultCode::NOT_ENOUGHT_DIA};
    });
    OnServer([](::User& user) { user.Lag(); });
    BeautyPurchase purchase;
    std::vector<size_t> sold;
    purchase.BuyLooks({0, twoTails, 0}, 60, [&](const auto& result) { sold.push_back(result.paid.size()); });
    isa.Ask(Protocol::BUY_ALL_BEAUTY, Keys({{"1", 0}, {"2", twoTails}, {"3", 0}, {"4", 60}}));
    Wait(0.5);
    EXPECT_THAT(sold, IsEmpty());
    EXPECT_TRUE(Masked()) << "the player's own reply hasn't arrived yet";
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.5);
    EXPECT_THAT(sold, ElementsAre(0));
    EXPECT_FALSE(Masked());
}

TEST_F(BeautyShopTest, RefusedMotionsStayInTheBasket) {
    Enter();
    shop->ChangeShop(ShopTabType::BeautyShop_SocialMotion);
    Wait(0.5); // players can also reach the motions from the other shops
    Picture("beauty-motions");
    Tap(Target("viewBtn").Nth(0));
    Wait(0.6);
    Picture("beauty-preview");
    Tap(Target("itemName").Nth(0));
    Tap(Target("itemName").Nth(1));
    Tap(Target("itemName").Nth(2));
    Wait(0.3);
    const int dia = Dia();
    // Refused motions stay in the basket.
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [](auto&, const Request& request, auto&) {
        if (request.GetInt("1") != 3281) throw Refused{ResultCode::NOT_EXISTS};
    });
    Tap("buyBtn");
    Tap("Yes");
    Wait(1);
    EXPECT_EQ(Dia(), dia - 40);
    Picture("beauty-refused");
    EXPECT_TRUE(Sees("Couldn't buy from the shop."));
    EXPECT_EQ(OpenPopups().size(), 1u) << "one message for both motions";
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Read("socialTab/totalPriceText"), "110");
    OnServer([](::User& user) {
        EXPECT_THAT(PlayedBy(user).Of<LearnedMotions>().ids, Contains(103));
    });
}

struct JapaneseShopTest : BeautyShopTest {
    JapaneseShopTest() : BeautyShopTest(Start{ProjectType::Halden_Japan}) {}
};

TEST_F(JapaneseShopTest, SomeCostumesAreFreeOrSoldOnlyAsASet) {
    Join(Veteran());
    Wait(1);
    auto& cap = const_cast<CashShopData&>(GoodsOf(3204));
    auto& hood = const_cast<CashShopData&>(GoodsOf(3207));
    const auto before = std::pair(cap, hood);
    cap.pay = 0;
    hood.visable = 1;
    hood.not_sell_item_flag = 1;
    shop = As<BeautyShopNUI>(Window_Beauty_Shop::Open(BeautyShopType::COSTUME));
    Wait(0.5);
    EXPECT_TRUE(Sees("Free"));
    ScrollTo("Only as a set", "slotScroll");
    Picture("beauty-japan");
    std::tie(cap, hood) = before;
}

TEST_F(BeautyShopTest, EveryCostumeSetFitsBothGenders) {
    Join(Veteran());
    Wait(8);
    const std::vector<std::vector<int>> sets{
        {2261, 2262, 2263}, {2264, 2265, 2266}, {2267, 2268, 2269, 2270, 2271}, {2221, 2222, 2225}, {2223, 2224, 2226}};
    const auto window = OrvaneUIManager::YesPopup(" ");
    const auto place = [&](const char* piece, Vector3 at) {
        const auto made = Instantiate(Resources::Load<SceneObject>(piece), ::Ref<SceneObject>(&window->Object()));
        made->SetLayerOfTree(window->Object().layer);
        made->SetLocalPosition(at);
        return made;
    };
    place("Kit/Panel", {0, 0, -20});
    for (int row = 0; row < 2; row++)
        for (int column = 0; column < 10; column++) {
            const auto fitting =
                place("Kit/Figure", {static_cast<float>(column) * 10.8f - 48.6f, row ? -12.f : 14.f, -30})
                    ->Get<FittingModel>();
            UserCharacterData wearer(Own());
            if (column % 2) {
                wearer.Gender = GenderType::FEMALE;
                wearer.SetFace(2);
                wearer.SetHair(2);
            }
            fitting->Show(wearer, 17);
            fitting->TakeOffCostumes();
            for (const int id : sets[static_cast<size_t>(column / 2)])
                fitting->PutOn(*ItemDataManager::Instance()->GetItemData(id),
                               static_cast<int16_t>(row ? 101 + column / 2 : 0));
            fitting->Figure()->ShowWeapon(CostumePart::Of(COSTUME_WEAPON)->Chosen(fitting->Wearer()).code != 0);
        }
    Wait(0.5);
    Picture("beauty-sets", {"touchArea", "Board", "YesButton", "OK", "CloseButton"});
}

} // namespace
