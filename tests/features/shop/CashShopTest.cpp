#include "engine/Clock.h"
#include "features/shop/cash/CashShopUI.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "game/friends/FriendManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/social/FriendPoints.h"
#include "tests/features/shop/StoreTest.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/character/BuffTimeData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

using testing::ElementsAre;

namespace {

class CashShopTest : public StoreTest {
protected:
    explicit CashShopTest(ProjectType edition = ProjectType::Castor_Global) : StoreTest(edition) {}
    static int Dia() { return AccountDataManager::Instance()->Dia(); }
    void Enter(int dia) {
        Join({.more = [=](::User& user, OwnedCharacter&) {
            Belongings& own = Belongings::Of(user);
            own.freeDia = dia;
            own.mileage = 1000;
            own.blueDia = 1000;
            user.account->Of<FriendPoints>().points = 25;
        }});
        Wait(6);
    }
    Ref<CashShopUI> Open(ShopTabType tab) {
        const auto shop = As<CashShopUI>(OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()));
        shop->ChangeShop(tab);
        Wait(1);
        return shop;
    }
    void Buy(const std::string& product) {
        Tap(Target("buyButton").Beside(product));
        Wait(0.5);
        Tap("OK");
        Wait(1);
    }
    void ExpectSameBalances() {
        const auto account = AccountDataManager::Instance();
        const int gold = Own().Gold(), dia = Dia(), mileage = account->Mileage();
        const int64_t blue = account->BlueDia();
        OnServer([=](::User& user) {
            const Belongings& own = Belongings::Of(user);
            EXPECT_EQ(gold, PlayedBy(user).gold);
            EXPECT_EQ(dia, own.freeDia + own.paidDia);
            EXPECT_EQ(mileage, own.mileage);
            EXPECT_EQ(blue, own.blueDia);
        });
    }
};

TEST_F(CashShopTest, GoldCanBeBoughtUpToTheLimit) {
    Enter(100);
    Open(ShopTabType::CashShop_Gold);
    Picture("cash_shop_gold");
    for (int bought = 0; bought < 2; bought++) {
        Buy("Purse of 1,500 Gold");
        EXPECT_EQ(Own().Gold(), 1500 * (bought + 1));
        Tap("OK");
        Wait(0.5);
    }
    EXPECT_TRUE(Sees("Today 2/2"));
    EXPECT_FALSE(CanTap(Target("buyButton").Beside("Purse of 1,500 Gold")));
    EXPECT_EQ(Dia(), 90);
    ExpectSameBalances();
}

class ExchangeTest : public CashShopTest, public testing::WithParamInterface<ProjectType> {
protected:
    ExchangeTest() : CashShopTest(GetParam()) {}
};

TEST_P(ExchangeTest, BlueDiamondsCanBeExchangedTwiceADay) {
    const std::string casket = "Casket of 100 Diamonds";
    const auto button = [&] { return Target("buyButton").Beside(casket); };
    Enter(0);
    Open(ShopTabType::CashShop_Dia);
    EXPECT_TRUE(Sees("Today 0/2"));
    for (int bought = 0; bought < 2; bought++) {
        Buy(casket);
        while (TryTap("OK")) Wait(0.5);
    }
    EXPECT_EQ(std::pair(Dia(), AccountDataManager::Instance()->BlueDia()), std::pair(210, int64_t{800}));
    EXPECT_TRUE(Sees("Today 2/2"));
    EXPECT_FALSE(CanTap(button()));
    Picture("cash_shop_exchanged");
    ExpectSameBalances();

    const DateTime now = ServerTime();
    Step((now.Date().AddDays(1) - now).TotalSeconds() - 5);
    Wait(8);
    EXPECT_TRUE(Sees("Today 0/2")) << "the open window must be updated";
    Buy(casket);
    while (TryTap("OK")) Wait(0.5);
    EXPECT_EQ(Dia(), 310);
    ExpectSameBalances();
}

INSTANTIATE_TEST_SUITE_P(Editions, ExchangeTest,
                         testing::Values(ProjectType::Castor_Global, ProjectType::Halden_Japan,
                                         ProjectType::Marlowe_TH, ProjectType::Tessary_ENG));

TEST_F(CashShopTest, EachTabSellsItsProducts) {
    Enter(1000);
    Own().SetGold(1000);
    OnServer([](::User& user) { PlayedBy(user).gold = 1000; });
    const struct {
        const char *tab, *product;
        int id; // an item in this product
    } cases[] = {{"Dia", "Handful of 20 Diamonds"}, {"Key", "Traveller's Chest", 3002},
                 {"Buff", "Cup of Courage (1 h)"}, {"Dye", "3 Violet Dyes", 3463}, {"Potion", "10 HP Potions"},
                 {"Mileage", "Ruby Piece", 3003}, {"Friend", "5 Carrot Seeds", 3004}};
    Open(ShopTabType::CashShop_Dia);
    for (const auto& [tab, product, id] : cases) {
        Tap(Target("Tabs/" + std::string(tab)));
        Wait(0.5);
        Picture("cash_shop_" + std::string(tab));
        const int before = id ? Own().CharItemInfo.GetUserItemCount(id) : 0;
        Buy(product);
        EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(260372))) << product;
        Tap("OK");
        Wait(0.5);
        if (id) EXPECT_GT(Own().CharItemInfo.GetUserItemCount(id), before);
        ExpectSameBalances();
    }
    Tap("Tabs/Buff");
    Wait(0.5);
    Buy("Cup of Courage (1 h)");
    Tap("OK");
    ASSERT_EQ(Own().BuffList.size(), 1u);
    OnServer([](::User& user) {
        const long long end = PlayedBy(user).Of<Buffs>().Find(user.world.Now(), OptionType::BAS_ATK)->endsAt;
        EXPECT_GT(end - user.world.Now(), 119 * 60'000) << "the second hour must start when the first ends";
    });
    EXPECT_EQ(Own().hp_potion, 15);
    EXPECT_EQ(FriendManager::Instance()->FriendPoint(), 15);
}

TEST_F(CashShopTest, BoughtBuffSurvivesOtherBuffsAndCharacterSelection) {
    constexpr int tonic = 3204, banner = 11005, spear = 1631;
    Join({.level = 60, .items = {{tonic, 1}, {spear, 1, ITEM_POS::WEAPON}}, .more = [](::User& user, OwnedCharacter&) {
              Belongings::Of(user).freeDia = 100;
          }});
    Wait(6);
    const auto attack = [] { return Me().playerStats->RealStat().attack; };
    const auto minutesLeft = [&] {
        const auto& buffs = Own().BuffList;
        return buffs.size() == 1 ? static_cast<int>(buffs[0]->buffEndTime - Clock::UnscaledTime()) / 60 : -1;
    };
    const int plain = attack();
    Open(ShopTabType::CashShop_Buff);
    Tap(Target("detailBtn").Beside("Cup of Courage (1 h)"));
    Wait(0.5);
    EXPECT_TRUE(Sees("For an hour, attack rises by 15.5%."));
    Picture("cash_shop_courage");
    Back();
    Wait(0.5);
    Buy("Cup of Courage (1 h)");
    Tap("OK");
    Back();
    Wait(0.5);
    const int brave = attack();
    EXPECT_NEAR(brave, plain * 1.155, 2) << "the server calculates the same bonus";
    EXPECT_EQ(minutesLeft(), 59);

    for (const auto& item : Own().CharItemInfo.UserItemList())
        if (item->m_nItemId() == tonic) {
            item->ItemConsumer->Use();
            break;
        }
    Wait(0.5);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(tonic), 0);
    EXPECT_NEAR(attack(), brave, 2);
    Wait(40);
    EXPECT_EQ(minutesLeft(), 59);

    Hub().RequestAuraSkill_Toggle(banner, banner);
    Wait(0.5);
    EXPECT_GT(minutesLeft(), 1000);
    Wait(40);
    Hub().RequestAuraSkill_Toggle(banner, banner);
    Wait(0.5);
    EXPECT_EQ(minutesLeft(), 58);

    PlayInstead(*AccountDataManager::Instance()->FindCharacter(Own().CID));
    Wait(1);
    EXPECT_EQ(minutesLeft(), 58);
    EXPECT_NEAR(attack(), brave, 2);
    OnServer([](::User& user) {
        const Buffs::Active* courage = PlayedBy(user).Of<Buffs>().Find(user.world.Now(), OptionType::BAS_ATK);
        ASSERT_TRUE(courage);
        EXPECT_EQ((courage->endsAt - user.world.Now()) / 60'000, 58);
    });
}

TEST_F(CashShopTest, PurchasesWorkInPortrait) {
    Enter(100);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Open(ShopTabType::CashShop_Dia);
    Picture("cash_shop_upright");
    Tap("Tabs/Gold");
    Wait(0.5);
    Buy("Purse of 1,500 Gold");
    EXPECT_EQ(Own().Gold(), 1500);
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(Sees("Payments") || Sees("What you pay for with real money"))
        << "this edition sells nothing for real money";
    Tap("Tabs/Potion");
    Wait(0.5);
    EXPECT_TRUE(Sees("10 HP Potions"));
}

TEST_F(CashShopTest, FirstPurchaseHasABonus) {
    Enter(1000);
    Open(ShopTabType::CashShop_Dia);
    const auto buy = [&] {
        Buy("Casket of 100 Diamonds");
        Tap("OK");
        Wait(0.5);
    };
    buy();
    EXPECT_EQ(Dia(), 1110);
    EXPECT_TRUE(Sees("Bonus again in 6 d 23 h"));
    buy();
    EXPECT_EQ(Dia(), 1210);
    ExpectSameBalances();
    Back();
    Wait(1);
    Clock::Advance(4 * 24 * 3600);
    server.AdvanceTo(Clock::UtcMilliseconds());
    Wait(5);
    Open(ShopTabType::CashShop_Dia);
    EXPECT_TRUE(Sees("Bonus again in 2 d 23 h"));
    buy();
    EXPECT_TRUE(Sees("Bonus again in 2 d 23 h")) << "a purchase without a bonus must not delay the next one";
    Clock::Advance(24 * 3600);
    server.AdvanceTo(Clock::UtcMilliseconds());
    Wait(1);
    EXPECT_TRUE(Sees("Bonus again in 1 d 23 h")) << "the time must be updated while the shop is open";
    Tap("Purse/Gold");
    Wait(1); // a tap on a balance opens the tab that sells this currency
    Buy("Chest of 60,000 Gold");
    Tap("OK");
    Wait(0.5);
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), 63000);
    ExpectSameBalances();
}

struct JapaneseCashShopTest : CashShopTest {
    JapaneseCashShopTest() : CashShopTest(ProjectType::Halden_Japan) {}
};
TEST_F(JapaneseCashShopTest, MileageBalanceIsShown) {
    Enter(0);
    Open(ShopTabType::CashShop_Mileage);
    EXPECT_EQ(Read("Purse/Mileage"), "1,000");
    Buy("Ruby Piece");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Read("Purse/Mileage"), "960");
    Picture("cash_shop_mileage_japan");
}

/// An edition in which the market and the draws don't use blue diamonds.
struct FirstCashShopTest : CashShopTest {
    FirstCashShopTest() : CashShopTest(ProjectType::Tessary_ENG) {}
};
TEST_F(FirstCashShopTest, BlueDiamondsCanBeExchanged) {
    Enter(0);
    Open(ShopTabType::CashShop_Dia);
    Picture("cash_shop_first");
    Tap(Target("buyButton").Nth(2));
    Wait(0.5);
    Tap("OK");
    Wait(1);
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Dia(), 110);
    ExpectSameBalances();
}

TEST_F(CashShopTest, RefusedPurchaseCostsNothing) {
    Enter(0);
    Open(ShopTabType::CashShop_Dia);
    EXPECT_FALSE(Sees("0.99")) << "this edition sells nothing for real money";
    Tap("Tabs/Gold");
    Buy("Purse of 1,500 Gold");
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(260400)));
    Tap("OK");
    Wait(0.5);

    Tap("Tabs/Mileage");
    Wait(0.5);
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [times = 0](::User&, const GSObject&, GSObject& reply) mutable {
        if (times++ == 0) throw Refused{ResultCode::BUY_LIMITED};
        reply = *Keys({{"0", ResultCode::RESULT_CODE_MESSAGE->Key}, {"1", 262611}});
    });
    Buy("Ruby Piece");
    EXPECT_EQ(AccountDataManager::Instance()->Mileage(), 1000);
    EXPECT_THAT(PopupMessages(), ElementsAre("Couldn't buy from the shop."));
    Picture("cash_shop_refused");
    Tap("OK");
    Wait(0.5);
    Buy("Ruby Piece");
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(262611))) << "the message that the server has sent";
    Tap("OK");
    Wait(0.5);
    Back();
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(CashShopService::GetCurrentCashShopUIType()));
}

TEST_F(CashShopTest, MalformedReplyChangesNothingAndTheShopStaysOpen) {
    Enter(100);
    Open(ShopTabType::CashShop_Gold);
    ExpectError("purchase");
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP,
                 [](::User&, const GSObject&, GSObject& reply) { reply.PutString("m", "lots"); });
    Buy("Purse of 1,500 Gold");
    EXPECT_EQ(Dia(), 100);
    EXPECT_EQ(Own().Gold(), 0);
    Tap("CloseButton");
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(CashShopService::GetCurrentCashShopUIType()));
}

TEST_F(CashShopTest, MissingCurrencyLeadsToTheTabThatSellsIt) {
    Enter(0);
    const std::pair<const UIControlType*, const char*> cases[] = {
        {UIControlType::GAME_POPUP_BUY_BLUE_DIA, "Handful of 20 Diamonds"}, // this edition doesn't sell blue diamonds
        {UIControlType::GAME_POPUP_BUY_DIA, "Handful of 20 Diamonds"},
        {UIControlType::GAME_POPUP_BUY_KEY, "Handful of 20 Diamonds"},
        {UIControlType::GAME_POPUP_BUY_ELLY_MILEAGE, "Handful of 20 Diamonds"}};
    for (const auto& [popup, product] : cases) {
        OrvaneUIManager::OpenCostUIControl(popup);
        Wait(0.5);
        Tap("To the cash shop");
        Wait(1);
        EXPECT_TRUE(Sees(product)) << popup->Value;
        Back();
        Wait(1);
    }
    OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_ELLY);
    Wait(0.5);
    Tap("Buy/Shortcut");
    Wait(1);
    EXPECT_TRUE(Sees("Purse of 1,500 Gold"));
}

TEST_F(CashShopTest, ProductsCanBeBoughtFromTheirDetails) {
    Enter(100);
    Open(ShopTabType::CashShop_Mileage);
    ScrollTo(Target("detailBtn").Beside("Straw Hat"), "goodsScroll");
    Tap(Target("detailBtn").Beside("Straw Hat"));
    Wait(1);
    Picture("cash_shop_costume");
    Tap("YesButton");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    while (CanTap("OK")) {
        Tap("OK");
        Wait(0.5);
    }
    ScrollTo(Target("detailBtn").Beside("Straw Hat"), "goodsScroll");
    Tap(Target("detailBtn").Beside("Straw Hat"));
    Wait(1);
    EXPECT_FALSE(CanTap("YesButton")) << "only one was for sale";
    Picture("cash_shop_costume_sold_out");
    Tap("Cancel");
    Wait(0.5);
    Tap("Tabs/Key");
    Wait(0.5);
    Tap(Target("detailBtn").Beside("Traveller's Chest"));
    Wait(0.5);
    Picture("cash_shop_detail");
    Tap("YesButton");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_EQ(Dia(), 98);
    ExpectSameBalances();
}

TEST_F(CashShopTest, ShopClosesIfItCannotLoad) {
    Enter(0);
    ChangeAnswer(Protocol::REQUEST_USER_FIRST_GOODS_INFO,
                 [](::User&, const GSObject&, GSObject&) { throw Refused{ResultCode::NOT_VALUE}; });
    Open(ShopTabType::CashShop_Dia);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(262612)));
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(CashShopService::GetCurrentCashShopUIType()));
}

// Other editions

struct WebShopTest : FieldTest {
    WebShopTest() : FieldTest(Start{ProjectType::Pollworth_TW_WebShop}) {}
};
struct BlueDiamondShopTest : FieldTest {
    BlueDiamondShopTest() : FieldTest(Start{ProjectType::Marlowe_TH}) {}
};

TEST_F(WebShopTest, DiamondsAreSoldInThePublishersWebShop) {
    Join();
    Wait(6);
    OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType());
    Wait(1);
    Picture("cash_shop_web");
    EXPECT_FALSE(CanTap("buyButton"));
    Tap("To the web shop");
    Tap("Tabs/Gold");
    Wait(0.5);
    EXPECT_TRUE(CanTap(Target("buyButton").Nth(0)));
    EXPECT_FALSE(Sees("To the web shop"));
}

TEST_F(BlueDiamondShopTest, OpensAtTheBlueDiamonds) {
    Join();
    Wait(6);
    OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType());
    Wait(1);
    Picture("cash_shop_blue");
    EXPECT_TRUE(CanTap(Target("buyButton").Beside("20 Blue Diamonds")));
}

} // namespace
