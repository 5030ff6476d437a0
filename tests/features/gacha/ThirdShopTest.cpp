#include "tests/features/gacha/DrawShopTest.h"

#include "engine/Rects.h"
#include "engine/Scene.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/gacha/GachaPromotionItemSetting.h"
#include "features/gacha/comet/ThirdGachaResultUI.h"
#include "features/gacha/shops/ThirdGachaShopUI.h"
#include "game/hud/NotificationUI.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/ground/Sight.h"

namespace {

using testing::ElementsAre;

class ThirdShopTest : public DrawShopTest {
protected:
    ThirdShopTest() : DrawShopTest(ProjectType::Halden_Japan) {}
    void WatchTheComet() {
        Wait(1);
        Tap("Skip");
        Wait(0.3);
        Tap("Show all");
        Wait(0.3);
        TapAt({0, -150});
        Wait(0.5);
    }
};

TEST_F(ThirdShopTest, SellsDrawsOnTabsAndForTickets) {
    Join({.job = 1, .level = 20, .items = {{3442, 2}}, .more = [](::User& user, OwnedCharacter&) {
              Belongings::Of(user).freeDia = 500;
              Belongings::Of(user).petSlots = 60;
          }});
    Wait(6);
    OpenShop();
    Picture("third-shop", {"starTemplate"});
    UseScreen(1800, 720);
    float left = 1800, right = 0;
    for (const auto& each : Scene::FindAll<Kit2dSprite>())
        if (each->Object().name == "starTemplate") {
            const Rect star = Sight::OnScreen(each->Object(), RectOf(each->Bounds()));
            left = std::min(left, star.x), right = std::max(right, star.Right());
        }
    EXPECT_LT(left, 100) << "a wider window has more stars";
    EXPECT_GT(right, 1700);
    UseScreen(1280, 720);
    Tap("First");
    Wait(1); // this draw is free
    EXPECT_EQ(Dia(), 500);
    WatchTheComet();
    EXPECT_TRUE(Sees(cText::GetText(260372)));
    Wait(2);
    Picture("third-waiting", {"starTemplate"});

    NextDraws({{E_GIFT_TYPE::ITEM, 1033, 1}});
    Tap("Second");
    Wait(0.5);
    Tap("OK");
    Wait(1); // this draw is paid for with a ticket
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(3442), 1);
    WatchTheComet();
    Wait(2);
    EXPECT_GE(Dia(), 500);
    ExpectSameBalances();
    EXPECT_TRUE(Sees("A soul item!")); // the popup that asks for a review after a good draw
    Back();
    Wait(0.5);

    Tap("More");
    Wait(0.3);
    Picture("third-promotion", {"starTemplate"});
    Tap("popupOnRoot/Close");
    Wait(0.3);
    Tap("Tab1");
    Wait(0.3);
    EXPECT_TRUE(Sees("Warriors' draw"));
    Picture("third-job", {"starTemplate"});
    const int before = Dia();
    Tap("First");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_EQ(Dia(), before - 300);
    WatchTheComet();
    Wait(2);
    Tap("Tab2");
    Wait(0.3);
    Picture("third-carnival", {"starTemplate"});
    Tap("Notice");
    Wait(0.5);
    Picture("third-notice", {"starTemplate"});
    Back();
    Wait(0.5);
    Tap("Odds");
    Wait(1);
    Picture("third-odds", {"starTemplate"});
    Back();
    Wait(0.5);
    Back();
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::THIRD_GACHASHOP));
}

TEST_F(ThirdShopTest, FreeDrawsStayOnTheirTabsUntilUsed) {
    Enter();
    OpenShop();
    const auto draw = [this] {
        Tap(Target("Free").Nth(0));
        Wait(1);
        WatchTheComet();
        Wait(3);
        while (!PopupMessages().empty()) {
            Tap("OK");
            Wait(0.3);
        }
    };
    const int dia = Dia();
    for (const char* tab : {"Tab0", "Tab3", "Tab4", "Tab5"}) { // pets, gear and the daily free draws
        Tap(tab);
        Wait(0.3);
        Picture(std::string("third-free-") + tab, {"starTemplate"});
        draw();
    }
    EXPECT_GE(Dia(), dia);
    for (const char* tab : {"Tab0", "Tab3"}) {
        Tap(tab);
        Wait(0.3);
        EXPECT_FALSE(CanTap("Free")) << tab;
    }
    ExpectSameBalances();
}

TEST_F(ThirdShopTest, DrawsOnATabGiveTheSameKindOfPrize) {
    Enter();
    OpenShop();
    const auto kindOf = [](const CashShopData& draw) {
        const GiftData prize = Odds::Of(draw.id, JobBaseType::WARRIOR, false).prizes.front().gift;
        const ItemGameData* item =
            prize.Kind() == E_GIFT_TYPE::ITEM ? ItemDataManager::Instance()->GetItemData(prize.gift) : nullptr;
        return !item ? "pets" : item->IsCostume() ? "costumes" : "gear";
    };
    for (int tab = 0; tab < 6; tab++) {
        Tap(Format("Tab{0}", tab));
        Wait(0.3);
        std::set<std::string> kinds;
        for (const auto& each : Scene::FindAll<ThirdGachaShopButton>())
            if (each->Object().ActiveInScene()) kinds.insert(kindOf(*each->Data()));
        EXPECT_EQ(kinds.size(), 1u) << tab;
        Picture(Format("third-tab-{0}", tab), {"starTemplate"});
    }
}

TEST_F(ThirdShopTest, RefusedFreeDrawIsExplained) {
    Enter();
    OpenShop();
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [](auto&&...) { throw Refused{ResultCode::DAILY_TRY_LIMIT}; });
    Tap("First");
    Wait(1);
    EXPECT_TRUE(Sees("Couldn't buy from the shop."));
    EXPECT_TRUE(Sees(cText::GetText(ResultCode::DAILY_TRY_LIMIT->msgID())));
}

TEST_F(ThirdShopTest, DrawWithOnlyUnknownPrizesStillFinishes) {
    Enter();
    OpenShop();
    ChangeAnswer(Protocol::REQUEST_CHOICE_ITEMSHOP, [](::User&, const GSObject&, GSObject& reply) {
        const auto goods = std::make_shared<GSArray>();
        goods->AddGSObject(Keys({{"1", uint8_t{99}}}));
        // an item that this client doesn't know yet
        goods->AddGSObject(Keys({{"1", uint8_t(E_GIFT_TYPE::ITEM)}, {"m", true}, {"5", 424242}}));
        reply = *Keys({{"0", ResultCode::SUCCESS->Key}, {"1", goods}});
    });
    ExpectError("424242");
    Tap("Second");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_TRUE(Sees(cText::GetText(260372)));
    EXPECT_FALSE(NotificationUI::waitServerNotification());
    Wait(2);
    EXPECT_THAT(PopupMessages(), ElementsAre("Your bag is full. Waiting in the mailbox: 1"));
}

TEST_F(ThirdShopTest, ReconnectDuringTheCometLeavesTheShopUsable) {
    const auto music = [] {
        return SoundManager::Instance()->GetAudioChannel(SoundManager::Channel::BGM_Map)->m_fVolume();
    };
    Enter();
    const float loud = music();
    for (const double moment : {0.0, 2.0, 5.0}) {
        OpenShop();
        Tap("Second");
        Wait(0.5);
        Tap("OK");
        Wait(1);
        for (double time = 0; time < moment; time += 0.5) {
            TapAt({0, -150});
            Wait(0.5);
        }
        LoseConnection();
        UntilPlaying(101);
        Wait(1);
        for (int i = 0; i < 60 && Scene::Find<ThirdGachaResultUI>(); i++) {
            TapAt({356, 206});
            TapAt({0, -194});
            Wait(0.3);
            TapAt({0, -150});
            Wait(0.3);
        }
        Wait(2);
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.5);
        EXPECT_FALSE(NotificationUI::waitServerNotification()) << moment;
        EXPECT_EQ(music(), loud) << moment;
        EXPECT_TRUE(CanTap("Jump")) << moment << ": " << WhyNot("Jump");
        ExpectSameBalances();
    }
}

TEST_F(ThirdShopTest, EachJobDrawsThePromisedItemsAndUsableWeapons) {
    Join();
    const auto canDraw = [](JobBaseType job, const GiftData& gift) {
        for (const int product : {2, 4001}) // the grand draw and the costumes
            for (const auto& [prize, weight] : Odds::Of(product, job, false).prizes)
                if (std::pair(prize.gift_type, prize.gift) == std::pair(gift.gift_type, gift.gift)) return true;
        return false;
    };
    std::map<JobBaseType, int> finest;
    for (const JobType& job : JobType::GetAll()) {
        if (job.Key == JobBaseType::ALL) continue;
        const Odds gear = Odds::Of(5, job.Key, false);
        int64_t weapons = 0;
        for (const auto& [gift, weight] : gear.prizes) {
            const ItemGameData* item = ItemDataManager::Instance()->GetItemData(gift.gift);
            if (!item->IsWeapon()) continue;
            weapons += weight;
            EXPECT_TRUE(std::ranges::count(job.primaryWeaponSet, item->m_eWeaponType))
                << item->m_strName << " doesn't suit job " << static_cast<int>(job.Key);
            finest[job.Key] = std::max(finest[job.Key], item->m_nMaxValue);
        }
        EXPECT_GE(weapons * 3, gear.Total())
            << "one of three prizes should be a weapon, for job " << static_cast<int>(job.Key);
        EXPECT_EQ(finest[job.Key], finest.at(JobBaseType::WARRIOR)) << static_cast<int>(job.Key);
    }
    for (const auto& entry : GachaPromotionItemSetting::Instance()->promotionItems)
        for (const auto* list : {&entry.MainItemList, &entry.SubItemList})
            for (const auto& [type, id, count] : *list)
                EXPECT_TRUE(canDraw(entry.Job, {type, id, count}))
                    << id << " can't be drawn by job " << static_cast<int>(entry.Job);
}

TEST(GachaPromotionTest, FirstEntryOfAJobIsUsed) {
    GachaPromotionItemSetting setting;
    using Type = GachaPromotionItemSetting::ShopType;
    setting.promotionItems = {{JobBaseType::KNIGHT, Type::Basic, {}, {}, 86'400},
                              {JobBaseType::KNIGHT, Type::Basic, {}, {}, -1}};
    const auto* entry = setting.Get(JobBaseType::KNIGHT, 12);
    ASSERT_TRUE(entry);
    EXPECT_FALSE(entry->IsAlways());
    EXPECT_EQ(entry->DateTime(), DateTime(1970, 1, 2));
    EXPECT_FALSE(setting.Get(JobBaseType::KNIGHT, 82));
    EXPECT_FALSE(setting.Get(JobBaseType::WIZARD, 12));
}

} // namespace
