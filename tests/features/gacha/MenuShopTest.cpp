#include "tests/features/gacha/DrawShopTest.h"

#include "features/gacha/shops/RenewalGachaShopUI.h"
#include "game/events/FreeDrawTimers.h"
#include "game/friends/FriendManager.h"
#include "ground/ui/widgets/controls/PriceButton.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "sample/files/Files.h"
#include "sample/files/SampleBundles.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/gacha/FreeDraws.h"
#include "sample/server/social/FriendPoints.h"

namespace {

using testing::ElementsAre;

/// The shops with a menu for the three kinds of draws.
class MenuShopTest : public DrawShopTest {
protected:
    explicit MenuShopTest(ProjectType edition)
        : DrawShopTest(edition), files({0, identity.certificate, identity.key, "sample/web", 0}) {
        SampleBundles::Offer(files);
        server.Do([&](World& world) { world.Of<EventPictures>().address = files.Url("/resources/eventimg/"); });
    }
    void EnterWithPoints(int points) {
        Enter();
        OnServer([=](::User& user) { FriendPoints::Of(user).points = points; });
        FriendManager::Instance()->SetFriendPoint(points);
    }
    void AwaitEventPictures() {
        EXPECT_TRUE(Until([] {
            const auto shop = Scene::FindAll<GachaMenuShop>().at(0);
            return std::ranges::all_of(shop->tabs,
                                       [](const auto& tab) { return tab.dropEventSprite->Object().ActiveSelf(); });
        }));
        Wait(0.3);
    }
    /// Checks that the free draw for pets can be used as soon as its countdown has ended.
    void ExpectFreeDrawAfterItsCountdown() {
        Enter();
        constexpr int64_t left = 4000;
        const auto draws = FreeDrawTimers::Instance();
        draws->SetFreePetTime(left);
        draws->SetFreeItemTime(1000 * left);
        draws->SetFreeNormalPetLeftTime(1000 * left);
        OnServer([](::User& user) { user.account->Of<FreeDraws>().draws[31].readyAt = user.world.Now() + left; });
        InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::GACHA);
        OpenShop();
        Tap("Pets");
        Wait(0.5);
        const Target button = Target("freeBtn").Beside("A New Friend");
        EXPECT_FALSE(CanTap(button));
        Wait(2.5);
        Tap(button);
        Wait(1);
        EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI));
        WatchTheShow();
        Wait(2);
        EXPECT_FALSE(CanTap(button));
    }
    Files files;
};

struct FirstShopTest : MenuShopTest {
    FirstShopTest() : MenuShopTest(ProjectType::Tessary_ENG) {}
};

TEST_F(FirstShopTest, OddsMatchTheOpenKindOfDraw) {
    Enter();
    const auto& asked = Watch(Protocol::CASH_SHOP_WEIGHT);
    OpenShop();
    for (const auto& [kind, product, withBonus] :
         {std::tuple{"Pets", 2, 2}, {"Gear", 149, 0}, {"Costumes", 4004, 4002}}) {
        Tap(Target("GachaMenuScene/" + std::string(kind)));
        Wait(0.5);
        EXPECT_EQ(CanTap("BonusOdds"), withBonus != 0);
        for (const auto& [button, shown] : {std::pair{"Odds", product}, {"BonusOdds", withBonus}}) {
            if (!shown) continue;
            Tap(button);
            Wait(1);
            ASSERT_FALSE(asked.empty());
            EXPECT_EQ(asked.back()->GetInt("1"), shown) << kind;
            EXPECT_EQ(asked.back()->GetBool("5"), button == std::string("BonusOdds"));
            if (shown == 4002) EXPECT_TRUE(Sees("100%")) << "the bonus odds list only costumes";
            Picture("first-" + std::string(button) + "-" + kind);
            Back();
            Wait(0.5);
        }
        Back();
        Wait(0.5);
    }
}

TEST_F(FirstShopTest, EachTabSellsItsDraws) {
    EnterWithPoints(95);
    OpenShop();
    AwaitEventPictures();
    Picture("first-menu");
    Tap("Pets");
    Wait(0.5);
    Picture("first-pets");
    Tap(Target("freeBtn").Nth(0));
    Wait(1);
    WatchTheShow();
    EXPECT_TRUE(Sees(cText::GetText(260372)));
    Wait(2);
    Tap(Target("freeBtn").Beside("Friendly Pet"));
    Wait(1);
    WatchTheShow();
    Wait(2);
    Picture("first-pets-waiting");
    ExpectSameBalances();

    const int points = FriendManager::Instance()->FriendPoint();
    Tap(Target("GachaButton").Beside("Ten Friendly Pets"));
    Wait(0.5);
    Picture("first-price");
    Tap("OK");
    Wait(1);
    WatchTheShow();
    Wait(2);
    EXPECT_EQ(FriendManager::Instance()->FriendPoint(), points - 90);
    Tap(Target("GachaButton").Beside("Ten Friendly Pets"));
    Wait(0.5);
    EXPECT_THAT(PopupMessages(), ElementsAre("You don't have enough friend points."));
    Tap("OK");
    Wait(0.5);

    Back();
    Wait(0.5);
    Tap("GachaMenuScene/Gear");
    Wait(0.5);
    Picture("first-gear");
    Tap(Target("freeBtn").Nth(0));
    Wait(1);
    WatchTheShow();
    Wait(2);
    const int gold = Own().Gold();
    Tap(Target("GachaButton").Beside("Old Iron"));
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_EQ(Own().Gold(), gold - 1000);
    WatchTheShow();
    Wait(2);
    ExpectSameBalances();
    Tap("closeButton");
    Wait(0.5);
    Tap("Costumes");
    Wait(0.5);
    Picture("first-outfits");
    EXPECT_TRUE(Sees("Second-hand Costume")) << "Mira mentions this draw";
    Back();
    Back();
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_GACHA_SHOP));
}

TEST_F(FirstShopTest, DrawOfAnEndedEventWorksAtTheSecondAttempt) {
    Enter();
    OpenShop();
    AwaitEventPictures();
    server.Do([](World& world) {
        for (const Record& event : EventCalendar::Of(world)) event->PutLong("5", world.Now() - 1);
    });
    Tap("Pets");
    Wait(0.5);
    const auto buy = [&] {
        Tap(Target("GachaButton").Beside("Grand Draw"));
        Wait(0.5);
        Tap("OK");
        Wait(1);
    };
    buy();
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(263962)));
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Dia(), 2000);
    buy();
    WatchTheShow();
    EXPECT_LT(Dia(), 2000);
    Wait(2);
    AccountDataManager::Instance()->SetFreeDia(10);
    Tap(Target("GachaButton").Beside("Grand Draw"));
    Wait(0.5);
    Tap("To the cash shop");
    Wait(1);
    EXPECT_TRUE(Sees("Handful of 20 Diamonds"));
}

TEST_F(FirstShopTest, FreeDrawIsAvailableAfterItsCountdown) { ExpectFreeDrawAfterItsCountdown(); }

struct OneRowShopTest : MenuShopTest {
    OneRowShopTest() : MenuShopTest(ProjectType::Tessary_JPN) {}
};
TEST_F(OneRowShopTest, RowScrollsSideways) {
    Enter();
    OpenShop();
    Tap("Pets");
    Wait(0.5);
    Picture("first-row");
    EXPECT_FALSE(Sees("Ten Friendly Pets"));
    for (int i = 0; i < 4; i++) {
        Drag("rowArea", {-300, 0});
        Wait(0.3);
    }
    EXPECT_TRUE(Sees("Ten Friendly Pets"));
}

struct RenewalShopTest : MenuShopTest {
    RenewalShopTest() : MenuShopTest(ProjectType::Marlowe_TH) {}
};
TEST_F(RenewalShopTest, HasAMachineForEachKind) {
    Enter();
    OpenShop();
    AwaitEventPictures();
    Picture("renewal-menu");
    Tap("Pets");
    Wait(0.5);
    Picture("renewal-pets");
    Tap(Target("freeBtn").Nth(0));
    Wait(1);
    Picture("renewal-machine-pets");
    WatchTheShow();
    Wait(2);
    const Target blue = Target("GachaButton").Beside("First Friend");
    ScrollTo(blue, "rowArea", {-300, 0});
    Picture("renewal-blue");
    Tap(blue);
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), 1980);
    Picture("renewal-machine-blue");
    WatchTheShow();
    Wait(2);
    ExpectSameBalances();
    Back();
    Wait(0.5);
    Tap("Costumes");
    Wait(0.5);
    Picture("renewal-outfits");
    EXPECT_TRUE(Sees("New Costume")) << "another machine starts at its first draw";
}

TEST_F(RenewalShopTest, FreeDrawIsAvailableAfterItsCountdown) { ExpectFreeDrawAfterItsCountdown(); }

} // namespace
