#include "tests/features/gacha/DrawShopTest.h"

#include "features/gacha/info/ProbabilityDetailPopup.h"
#include "features/gacha/shops/FourthGachaShopUI.h"
#include "game/events/FreeDrawTimers.h"
#include "game/hud/NotificationUI.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/gacha/FreeDraws.h"
#include "sample/services/SamplePhone.h"
#include "tests/support/Pad.h"
#include "tests/support/SameDeeds.h"
#include "tests/support/ground/Mutated.h"
#include "user/account/CostumeBookService.h"
#include "user/services/InAppTracker.h"
#include "user/services/TrackerSetting.h"
#include "user/slots/CommonUtilRewards.h"
#include "user/slots/lists/SlotListUI.h"

namespace {

using testing::ElementsAre;

TEST_F(DrawShopTest, EachButtonStartsItsDraw) {
    SamplePhone phone;
    InAppTracker::Init(CustomConfig::TrackerSetting());
    Enter();
    OpenShop();
    EXPECT_EQ(phone.attribution->events.back().token, "draws");
    Picture("draws-shop");
    EXPECT_TRUE(Sees("A New Friend, Free"));
    const struct {
        const char *button, *name;
        int price;
    } cases[] = {{"First", "wardrobe", 380}, {"Second", "parade", 330}, {"Fourth", "grand", 300}};
    for (const auto& [button, name, price] : cases) {
        const int before = Dia();
        Tap(button);
        Wait(0.5);
        Tap("OK");
        Wait(1);
        EXPECT_TRUE(NotificationUI::waitServerNotification());
        EXPECT_LE(Dia(), before - price + 10) << "the bonus may give back some diamonds";
        ExpectSameBalances();
        OnServer(ExpectSameDeeds);
        Picture(std::string("draws-machine-") + name);
        Drag("touchButton", {60, 0});
        Wait(6);
        Tap("Skip");
        Wait(1);
        Picture(std::string("draws-list-") + name);
        Tap("touchButton");
        WaitFor(260372);
        EXPECT_FALSE(NotificationUI::waitServerNotification());
        Wait(2);
    }
    Back();
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::FOURTH_GACHASHOP));
}

TEST_F(DrawShopTest, AwaitedCostumeIsAnnouncedOverTheShop) {
    constexpr int hat = 2221;
    Enter();
    const ItemGameData& look = *ItemDataManager::Instance()->GetItemData(hat);
    CostumeBookService().SetListeningCostumeAlarm(look.m_nItemAppear, look.m_eItemBaseType, true);
    NextDraws({{E_GIFT_TYPE::ITEM, hat, 1}});
    OpenShop();
    Tap("First");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    WatchTheShow();
    WaitFor("A new look");
    picturesShowNotices = true;
    Picture("draws-new-look");
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::FOURTH_GACHASHOP));
}

TEST_F(DrawShopTest, FreeDrawReturnsAfterItsCountdown) {
    Enter();
    OpenShop();
    const auto countdown = [] { return Scene::FindAll<FourthGachaShopButton>().at(2)->leftTimeText->Text(); };
    NextDraws({{E_GIFT_TYPE::PET, 9014, 1}});
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::PET);
    const Vector2 button = PlaceOf("Third");
    TapAt(button);
    TapAt(button);
    Wait(1);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::PET));
    EXPECT_FALSE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::GACHA));
    WatchTheShow();
    Wait(2);
    EXPECT_EQ(Dia(), 2000);
    ExpectSameBalances();
    EXPECT_THAT(countdown(), testing::StartsWith("Free in 47:59"));
    Picture("draws-waiting");

    FreeDrawTimers::Instance()->SetFreePetTime(3'725'000);
    Wait(0.1);
    EXPECT_EQ(countdown(), "Free in 01:02:05");
    FreeDrawTimers::Instance()->SetFreePetTime(0);
    Wait(1.2);
    EXPECT_TRUE(Sees("A New Friend, Free"));
    Tap("Third");
    Wait(1); // by the server's clock, the draw isn't free yet
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI));
    ExpectSameBalances();
    while (CanTap("OK")) {
        Tap("OK");
        Wait(0.5);
    }
    OnServer([](::User& user) { user.account->Of<FreeDraws>().draws[31].readyAt = user.world.Now(); });
    Tap("Third");
    Wait(1);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI));
    ExpectSameBalances();
}

TEST_F(DrawShopTest, PrizesAreMailedIfTheBagIsFull) {
    Enter();
    OnServer(
        [](::User& user) { Belongings::Of(user).petSlots = static_cast<int16_t>(Belongings::Of(user).pets.size()); });
    OpenShop();
    NextDraws({{E_GIFT_TYPE::PET, 9001, 1}, {E_GIFT_TYPE::GOLD, 0, 500}, {E_GIFT_TYPE::PET, 9003, 1}});
    Tap("Second");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    WatchTheShow();
    Wait(2);
    EXPECT_THAT(PopupMessages(), ElementsAre("Your bag is full. Waiting in the mailbox: 10"));
    Picture("draws-mailed");
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
}

TEST_F(DrawShopTest, PortraitShopCanDraw) {
    Enter();
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    OpenShop();
    Picture("draws-upright");
    Tap("Fourth");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    WatchTheShow();
    Wait(2);
    EXPECT_LT(Dia(), 2000);
    ExpectSameBalances();
}

/// The animation goes on after the reconnect, or is closed with all windows; either way the shop can draw again.
TEST_F(DrawShopTest, ReconnectDuringADrawLeavesTheShopUsable) {
    Enter();
    for (const double moment : {0.0, 0.5, 3.0, 7.0}) {
        OpenShop();
        Tap("Second");
        Wait(0.5);
        Tap("OK");
        Wait(1);
        if (moment > 0) {
            Drag("touchButton", {60, 0});
            Wait(moment);
        }
        LoseConnection();
        UntilPlaying(101);
        Wait(1);
        for (int i = 0; i < 60 && OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI); i++) {
            PullTheLever(*this);
            TapAt({356, 206});
            Wait(0.4);
            TapAt({0, 0});
            Wait(0.4);
        }
        Wait(2);
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.5);
        EXPECT_FALSE(NotificationUI::waitServerNotification()) << moment;
        EXPECT_TRUE(CanTap("Jump")) << moment << ": " << WhyNot("Jump");
        ExpectSameBalances();
    }
}

TEST_F(DrawShopTest, RefusedDrawCostsNothing) {
    Enter(310);
    EventManager::Instance()->Init();
    Wait(1);
    OpenShop();
    Tap("Second");
    Wait(0.5);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(260400)));
    Picture("draws-short");
    Back();
    Wait(0.5);

    AccountDataManager::Instance()->SetFreeDia(400);
    OnServer([](::User& user) { Belongings::Of(user).freeDia = 400; });
    const auto& asked = Watch(Protocol::REQUEST_CHOICE_ITEMSHOP);
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [](::User&, const Request& request, GSObject&) {
        if (request.ContainsKey("5")) throw Refused{ResultCode::NOT_IN_PROGRESS};
        throw Refused{ResultCode::NOT_VALUE};
    });
    const char* answers[] = {"This event has ended. The draw is still there, at its usual odds.",
                             "Couldn't buy from the shop."};
    for (const char* answer : answers) {
        Tap("Second");
        Wait(0.5);
        Tap("OK");
        Wait(1);
        EXPECT_THAT(PopupMessages(), ElementsAre(answer));
        Tap("OK");
        Wait(0.5);
    }
    ASSERT_EQ(asked.size(), 2u);
    EXPECT_TRUE(asked[0]->ContainsKey("5"));
    EXPECT_FALSE(asked[1]->ContainsKey("5"));
    EXPECT_EQ(Dia(), 400);
}

TEST_F(DrawShopTest, EachDrawShowsItsOwnOdds) {
    Enter();
    const auto& asked = Watch(Protocol::CASH_SHOP_WEIGHT);
    OpenShop();
    Picture("draws-with-odds");
    constexpr struct {
        const char* draw;
        int product;
        bool hasBonus;
        const char* prizes;
    } draws[] = {{"First", 4004, false, "Costumes"},
                 {"Second", 4006, false, "Equipment"},
                 {"Third", 1, false, "Equipment"},
                 {"Fourth", 2, true, "Equipment"}};
    for (const auto& [draw, product, hasBonus, prizes] : draws) {
        Tap(Target(std::string(draw) + "/odds"));
        Wait(1);
        ASSERT_FALSE(asked.empty());
        EXPECT_EQ(asked.back()->GetInt("1"), product);
        EXPECT_EQ(asked.back()->GetBool("5"), hasBonus) << draw;
        EXPECT_TRUE(Sees(prizes)) << draw;
        Back();
        Wait(0.5);
    }
}

TEST_F(DrawShopTest, DrawsMatchTheShownOdds) {
    Enter();
    OpenShop();
    Tap("Fourth/odds");
    Wait(1);
    EXPECT_TRUE(Sees("Warrior"));
    Picture("odds-bonus");
    Tap("_bonusToggle");
    Wait(1);
    Picture("odds");
    Tap("_jobDropDown/Open");
    Wait(0.3);
    Picture("odds-jobs");
    Tap("Knight");
    Wait(1);
    EXPECT_TRUE(Sees("Knight"));
    Tap("Detail");
    Wait(0.7);
    Picture("odds-detail");
    Tap(Scene::FindAll<ProbabilitySlotItem>().at(0)->slot);
    Wait(0.7);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::PET_INFO_POPUP));
    Picture("odds-book");
    Back();
    Wait(0.5);
    Back();
    Wait(0.5);
    Back();
    Wait(0.5);

    CommonUtil::OpenProbabilityDetail(false, 5);
    Wait(1);
    Tap("Detail");
    Wait(0.7); // this draw gives equipment
    Tap(Scene::FindAll<ProbabilitySlotItem>().at(0)->slot);
    Wait(0.7);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_ITEMBOOK_DETAIL));
    Picture("odds-item-book");

    // Each grade is drawn as often as the odds say.
    std::map<int, int> drawn;
    constexpr int times = 20'000;
    OnServer([&](::User& user) {
        const Odds odds = Odds::Of(2, JobBaseType::KNIGHT, false);
        for (int i = 0; i < times; i++) drawn[odds.Draw(user.world).gift]++;
        for (const auto& [gift, weight] : odds.prizes) {
            const double expected = double(times) * double(weight) / double(odds.Total());
            EXPECT_NEAR(drawn[gift.gift], expected, 5 * std::sqrt(expected) + 1) << gift.gift;
        }
    });
}

TEST_F(DrawShopTest, UnreadableOddsAndHistoryShowAnError) {
    Enter();
    OpenShop();
    ExpectError("odds");
    ChangeAnswer(Protocol::CASH_SHOP_WEIGHT, [readable = 1](auto&, auto&, GSObject& reply) mutable {
        if (readable-- <= 0) reply.PutInt("2", 2'000'000'000);
    });
    Tap("Fourth/odds");
    Wait(1);
    EXPECT_FALSE(Read("_petProbabilityListContent/_totalProbabilityText").empty());
    Tap("_jobDropDown/Open");
    Wait(0.3);
    Tap("Knight");
    Wait(1);
    EXPECT_THAT(PopupMessages(), testing::ElementsAre(cText::GetText(269596)));
    Tap("OK");
    Wait(0.5);
    Picture("odds-unreadable");
    EXPECT_TRUE(Read("_petProbabilityListContent/_totalProbabilityText").empty());
    Back();
    Wait(0.5);
    ExpectError("past draws");
    ChangeAnswer(Protocol::REQUEST_GACHA_HISTORY, [](auto&, auto&, GSObject& reply) { reply.PutInt("1", 7); });
    Tap("History");
    Wait(1);
    EXPECT_THAT(PopupMessages(), testing::ElementsAre(cText::GetText(269495)));
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GACHA_HISTORY));
}

TEST_F(DrawShopTest, OddsWindowClosesForAnUnknownProduct) {
    Enter();
    ExpectError("There is no product 999");
    CommonUtil::OpenProbabilityDetail(false, 999);
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GACHA_PROBABILITY_POPUP));
    EXPECT_TRUE(CanTap("Jump"));
}

TEST_F(DrawShopTest, HistoryListsPastDraws) {
    Enter();
    OpenShop();
    Tap("Third");
    Wait(1);
    WatchTheShow();
    Wait(2);
    NextDraws({{E_GIFT_TYPE::PET, 9014, 1}, {E_GIFT_TYPE::ITEM, 2001, 1}});
    Tap("Fourth");
    Wait(0.5);
    const DateTime drawn = DateTime::Now(); // in the player's local time
    Tap("OK");
    Wait(1);
    WatchTheShow();
    Wait(2);
    Tap("historyButton");
    Wait(1);
    Picture("history");
    EXPECT_TRUE(Sees(drawn.ToString("yyyy-MM-dd")));
    EXPECT_TRUE(Sees(drawn.ToString("HH:mm")));
    Tap(Target("Goods").Beside("Grand Draw"));
    Wait(0.7);
    EXPECT_TRUE(Sees("Blazefox"));
    EXPECT_TRUE(Sees("Leather Cap"));
    Picture("history-detail");
}

/// Whatever the server answers, the shop stays usable for the next draw.
TEST_F(DrawShopTest, SurvivesMutatedReplies) {
    Enter(2'000'000);
    AllowUnreadable();
    std::mt19937 random(7);
    bool isSound = false;
    for (const Protocol* command :
         {Protocol::REQUEST_CHOICE_ITEMSHOP, Protocol::REQUEST_GACHA_HISTORY, Protocol::CASH_SHOP_WEIGHT})
        ChangeAnswer(command, [&](::User&, const GSObject&, GSObject& reply) {
            if (!isSound) reply = *Mutated(reply, random);
        });
    const auto leave = [this] {
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.3);
    };
    for (int round = 0; round < 40; round++) {
        OpenShop();
        for (const char* button : {"Fourth", "Fourth/odds", "historyButton"}) {
            if (CanTap(button)) {
                Tap(button);
                Wait(0.3);
            }
            if (button == std::string("Fourth")) TryTap("OK");
            Wait(0.5);
            if (CanTap("Skip")) {
                Tap("Skip");
                Wait(0.3);
            }
            if (CanTap("Detail")) {
                Tap("Detail");
                Wait(0.3);
            }
            leave();
            OpenShop();
        }
        leave();
    }
    isSound = true;
    OpenShop();
    NextDraws({{E_GIFT_TYPE::PET, 9001, 1}});
    Tap("Second");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GACHA_RESULT_UI));
}

TEST_F(DrawShopTest, TicketPopupOpensARandomBox) {
    Join({.items = {{3207, 2}, {3001, 1}}});
    Wait(6);
    OrvaneUIManager::OpenUIControl(627);
    Wait(0.5);
    const auto boxes = [] { return Own().CharItemInfo.GetUserItemCount(3207); };
    Picture("ticket-popup");
    Tap(Scene::FindAll<SlotListUI>().at(0)->SlotList().at(0));
    Wait(0.5);
    Picture("ticket-popup-detail");
    Tap("Use");
    Wait(1);
    EXPECT_EQ(boxes(), 1);
}

} // namespace
