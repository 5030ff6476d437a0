#include "engine/Template.h"
#include "features/events/banners/EventBannerUI.h"
#include "features/events/board/EventBoardUI.h"
#include "features/events/board/pages/EventBoardGoalEvent.h"
#include "game/character/player/AutoPlay.h"
#include "game/events/EventImageCache.h"
#include "game/events/EventManager.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/data/tables/events/AchieveDatas.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/files/Files.h"
#include "sample/files/SampleBundles.h"
#include "sample/server/Edition.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Banners.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"

using testing::HasSubstr;
using W = UIControlType;

class EventBoardTest : public FieldTest {
protected:
    EventBoardTest() : files({0, identity.certificate, identity.key, "sample/web", 0}) {
        SampleBundles::Offer(files);
        picturesUrl = files.Url("/resources/eventimg/");
    }
    void Open() {
        Net().orvaneServerInfo.imageURL = picturesUrl;
        OrvaneUIManager::OpenUIControl(W::GAME_POPUP_EVENTBOARD);
        WaitFor("Events");
        Wait(0.5);
    }
    void Choose(const char* name) {
        ScrollTo(name, "scroll");
        Tap(name);
        Wait(0.5);
    }
    /// Waits in real time until the picture has been downloaded.
    void AwaitPicture(int seq) {
        const auto& events = EventManager::Instance()->SortedEventDataList;
        const auto event = *std::ranges::find(events, seq, [](const auto& each) { return each->seq; });
        EXPECT_TRUE(Until([&] {
            return EventImageCache::IsExist(event->eventType, EventManager::Instance()->curEventVer, event->localUrl());
        }));
        Wait(0.2);
    }
    Files files;
    std::string picturesUrl;
};

TEST_F(EventBoardTest, EditionsHaveOnlyEventsTheySupport) {
    for (const auto& [edition, friends, purse] :
         {std::tuple(1, false, true), {4, true, true}, {9, true, true}, {11, false, false}, {12, false, true}}) {
        World world;
        world.Of<Edition>() = Edition::Of(edition);
        const auto has = [&](E_GAME_EVENT_TYPE kind) { return EventCalendar::Find(world, kind) != nullptr; };
        EXPECT_EQ(has(E_GAME_EVENT_TYPE::CafeLink), friends) << edition;
        EXPECT_EQ(has(E_GAME_EVENT_TYPE::AccumulatedCharge), purse) << edition;
        EXPECT_EQ(EventCalendar::Find(world, E_GAME_EVENT_TYPE::Payback)->GetInt("1"), 9)
            << "the event keeps its number, as its picture depends on it";
    }
}

TEST_F(EventBoardTest, EveryKindOfEventHasAPage) {
    Join({.level = 12, .items = {{3411, 20}}});
    Wait(4);
    Open();
    AwaitPicture(1);
    Picture("events-basic");
    Tap("Read more");
    Wait(0.1);
    EXPECT_EQ(Heard(), std::vector<std::string>{"opened https://orvane.example/festival"});
    const std::pair<const char*, const char*> pages[] = {
        {"Market Week", "market"},      {"Open Workshop", "make"}, {"Road of Levels", "goal"},
        {"Wishing Box", "box"},         {"Tell a Friend", "link"}, {"Golden Purse", "charge"},
        {"Diamond Returns", "payback"}, {"Rare Pets", "drop"},     {"Autumn Calendar", "allocation"}};
    int seq[] = {2, 3, 4, 6, 7, 8, 9, 11, 14};
    for (size_t i = 0; i < std::size(pages); i++) {
        Choose(pages[i].first);
        AwaitPicture(seq[i]);
        Picture(std::string("events-") + pages[i].second);
    }
    Tap("See the gifts");
    Wait(0.5);
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(W::ALLOCATION_EVENT_POPUP));
}

TEST_F(EventBoardTest, GoalsStepsAndBoxGiveTheirRewards) {
    Join({.level = 12, .items = {{3411, 3}}});
    Wait(4);
    OnServer([](::User& user) { Happened(user, Deeds::DiaSpending, 160); });
    Open();
    Choose("Road of Levels");
    const int gold = Own().Gold();
    Tap("Claim");
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), gold + 500);
    Tap("Claim");
    Wait(0.5);
    EXPECT_FALSE(CanTap("canReceiveButton")) << "this needs level 15";
    Picture("events-goals-claimed");

    Choose("Diamond Returns");
    Tap("Claim");
    Wait(0.3);
    Tap("OK");
    Wait(0.3);
    Tap("Claim");
    Wait(0.3);
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(CanTap("btnRequest"));
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<Mailbox>().letters.size(), 3u); });

    Choose("Wishing Box");
    const Vector2 draw = PlaceOf("Draw");
    TapAt(draw);
    Wait(0.1);
    TapAt(draw);
    Wait(0.7);
    EXPECT_EQ(EventManager::Instance()->boxEventInfo->totalGachaCnt, 1) << "a double tap counts only once";
    Tap("Draw");
    Wait(0.7);
    EXPECT_FALSE(CanTap("Draw")) << "the third draw costs three tickets";
    EXPECT_EQ(EventManager::Instance()->boxEventInfo->totalGachaCnt, 2);
}

TEST_F(EventBoardTest, UnusedEventViewsStillWork) {
    Join();
    Wait(4);
    const auto make = [](const char* json, const ::Ref<SceneObject>& parent) {
        return Instantiate(::Ref(BuildTemplate(Json::Parse(json), "Loose")), parent);
    };
    const auto ui = OrvaneUIManager::Instance()->uiRoot;
    make(R"({"like": "Kit/Button", "$caption": 928065, "EventButton": {"uiItem": "."}})", ui);
    Wait(0.3);
    Tap(928065);
    WaitFor("Events");
    const auto page = make(R"({"like": "Events/Board/DailyReward"})", ui)->Get<EventBoardWindow>();
    EventManager::Instance()->curRewardedStep = 6;
    page->Init(std::make_shared<EventData>(*EventManager::Instance()->SortedEventDataList.front()));
    Wait(0.3);
    EXPECT_THAT(page->Object().Find("rewardedText")->Get<CustomTextMesh>()->Text(), HasSubstr("6"));
}

TEST_F(EventBoardTest, EmptyBoardSaysThereAreNoEvents) {
    server.Do([](World& world) {
        EventCalendar::Of(world);
        for (const Record& event : EventCalendar::Of(world)) event->PutLong("5", world.Now() - 1);
    });
    Join();
    Wait(4);
    Open();
    EXPECT_TRUE(Sees("There is no event now"));
    Picture("events-none");
}

TEST_F(EventBoardTest, BannersCanBeSwipedAndTapped) {
    server.Do([](World& world) { world.Of<Banners>().on = true; });
    Join({.level = 4});
    Wait(1);
    const auto strip = As<EventBannerUI>(BattleFieldUI::Instance()->Object().GetInChildren<EventBannerUI>());
    EXPECT_EQ(strip->banners.size(), 2u) << "one of them leads to the achievements";
    Own().SetLevel(5);
    Wait(0.1);
    EXPECT_EQ(strip->banners.size(), 3u);
    Picture("banners");
    Tap("scroll");
    Wait(0.1);
    EXPECT_EQ(Heard(), std::vector<std::string>{"opened https://orvane.example/festival"});
    Flick("scroll", {-60, 0});
    Wait(1.5);
    Picture("banners-second");
    Flick("scroll", {-60, 0});
    Wait(1.5);
    Picture("banners-third");
    Tap("scroll");
    Wait(0.5);
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(W::GAME_POPUP_ACHIEVEMENT));
    Tap("CloseButton");

    // A missing picture, and banners that lead to an NPC and to the shop.
    Net().orvaneServerInfo.imageURL = picturesUrl;
    strip->ResetBanner();
    EventBannerData& toNpc = strip->AddBanner();
    toNpc.SetBannerImgURL("nowhere.png");
    toNpc.SetAutoProfile(101, 7002);
    strip->ShowBanner();
    EXPECT_TRUE(
        Until([&] { return strip->Object().GetInChildren<EventBanner>()->Object().Find("errorText")->ActiveSelf(); }));
    bool isWalking = false;
    Me().playerAI->OnAutoStart.Add(nullptr, [&](AUTO_TYPE) { isWalking = true; });
    Tap("scroll");
    Wait(0.5);
    EXPECT_TRUE(isWalking);
    Me().playerAI->StopAuto();
    strip->ResetBanner();
    strip->AddBanner().SetOpenUI(static_cast<int>(ShopTabType::CashShop_Dia));
    strip->ShowBanner();
    Wait(0.2);
    Tap("scroll");
    Wait(0.5);
    EXPECT_TRUE(OrvaneUIManager::Instance()->IsActiveUIItem());
    OrvaneUIManager::Instance()->CloseAllUIWithoutException();
    Wait(0.1);

    TakePortal(1);
    Wait(0.3);
    EXPECT_FALSE(CanTap("scroll")) << "only towns have banners";
}

TEST(GoalBarTest, BarReachesAGoalWithItsCount) {
    std::vector<AchieveDatas> rows(5);
    std::vector<const AchieveDatas*> goals;
    for (int i = 0; i < 5; i++) {
        rows[i].id = 10 + i;
        rows[i].count = 10 * (i + 1);
        goals.push_back(&rows[i]);
    }
    const std::tuple<int, int, float> cases[] = {{10, 0, 0}, {11, 25, 0.5f}, {11, 20, 0.4f}, {14, 99, 1}, {-1, 3, 1}};
    for (const auto& [next, value, full] : cases)
        EXPECT_FLOAT_EQ(EventBoardGoalEvent::ProgressOf(goals, next, value), full) << value;
}
