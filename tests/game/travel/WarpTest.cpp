#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "features/items/use/PortalItemConsumer.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/pvp/arena/PVPCommands.h"
#include "features/travel/TeleportPopup.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hub/EnterHouse.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/net/Protocol.h"
#include "sample/server/field/Veteran.h"
#include "tests/game/travel/PlacesTest.h"
#include "tests/support/ground/Popups.h"
#include "user/items/UserItemData.h"

class WarpTest : public PlacesTest {
protected:
    void AskTheKeeper() {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_TOWN_WARP);
        Wait(0.1);
    }
};

TEST_F(WarpTest, LastCoinBuysAWarpAllowedByTheLevel) {
    Enter({.level = 3, .gold = 50});
    AskTheKeeper();
    EXPECT_EQ(Read("scrollArea"), "Willow Meadow LV.1 50 Go there Whispering Woods LV.4 1,200 Go there "
                                  "Bramble Slope LV.12 1,500 Go there Dusk Ridge LV.25 2,000 Go there");
    EXPECT_FALSE(CanTap(Target("Go there").Nth(1)));
    Picture("warp");
    Tap(Target("Go there").Nth(0));
    WaitFor("Warp there now?");
    Tap("OK");
    UntilPlaying(Meadow);
    EXPECT_EQ(Own().Gold(), 0);
    EXPECT_FALSE(Sees("Town warp"));
}

TEST_F(WarpTest, WithoutEnoughGoldNoWarpIsRequestedAndARefusalIsFree) {
    Enter({.level = 8, .gold = 1199});
    const auto& sent = Watch(Protocol::REQUEST_ENTER_FIELD_PORTAL);
    AskTheKeeper();
    Tap(Target("Go there").Nth(1));
    WaitFor("Not enough gold");
    EXPECT_TRUE(sent.empty());
    Back();

    Own().SetGold(1200); // only the client believes that the hero has enough gold
    Tap(Target("Go there").Nth(1));
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_EQ(Own().Gold(), 1200);
    EXPECT_EQ(Here(), Town);
}

TEST_F(WarpTest, WarpItemShowsWhyItFailsOrTakesTheHeroHome) {
    Enter({.level = 4, .items = {{3102, 1}}});
    const auto item = Own().CharItemInfo.GetUserItem(3102);
    ItemGameData scroll = *item->m_Data;
    scroll.m_nLevel = 5;
    const auto consumer = std::make_shared<PortalItemConsumer>(&scroll);
    EXPECT_FALSE(consumer->CanUse());
    WaitFor("You need level 5");
    Tap("OK");
    scroll.m_nLevel = 4;
    EXPECT_FALSE(consumer->CanUse());
    WaitFor("You are there already");
    Tap("OK");

    TakePortal(1);
    ASSERT_TRUE(consumer->CanUse());
    consumer->Init(item.get());
    consumer->SendRequest();
    UntilPlaying(Town);
    EXPECT_NEAR(PixelOf(Me()).x, 425, 1);
}

TEST_F(WarpTest, ArrivingPlayersDontOverlapOthers) {
    Enter({.level = 5, .gold = 50, .items = {{3102, 1}}});
    const auto isBeside = [&](FieldBot& other) {
        Wait(0.5);
        Picture("warp_beside");
        EXPECT_NEAR(std::abs(PixelOf(Me()).x - static_cast<float>(other.X())), 40, 1);
        OnServer([&](::User& user) { EXPECT_NEAR(PixelOf(Me()).x, PlayedBy(user).x, 1); });
    };
    FieldBot isa(server, {.name = "Isa", .map = Meadow, .x = 240, .y = 784});
    AskTheKeeper();
    Tap(Target("Go there").Nth(0));
    Tap("OK");
    UntilPlaying(Meadow);
    isBeside(isa);

    FieldBot bo(server, {.name = "Bo", .x = 425, .y = 784});
    const auto item = Own().CharItemInfo.GetUserItem(3102);
    const auto scroll = std::make_shared<PortalItemConsumer>(item->m_Data);
    ASSERT_TRUE(scroll->CanUse());
    scroll->Init(item.get());
    scroll->SendRequest();
    UntilPlaying(Town);
    isBeside(bo);

    TakePortal(1);
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Me().playerHealth->StartPlayDeath();
    WaitFor("Revive here");
    Tap("Return to town");
    Wait(0.3);
    Tap("OK");
    UntilPlaying(Town);
    isBeside(bo);
}

TEST_F(WarpTest, EightPlayersUsingOnePortalDontOverlap) {
    std::list<FieldBot> friends;
    std::set<int> places;
    for (const char* name : {"Ada", "Bo", "Cy", "Dov", "Ed", "Fay", "Gus", "Hal"}) {
        friends.emplace_back(server, Hero{.name = name}).TakePortal(1);
        places.insert(friends.back().X());
    }
    EXPECT_EQ(places.size(), friends.size());
}

/// A second map change would discard messages that wait for the current one, such as the list of other players.
TEST_F(WarpTest, NewMapCanBeChosenOnlyAfterTheLastOneHasLoaded) {
    Enter(Veteran());
    const struct {
        const Protocol* command;
        std::function<void()> choose;
    } places[] = {
        {Protocol::REQUEST_MOVE_FIELDMAP, [] { Hub().Request_Move_FieldMap({.No = 1}); }},
        {Protocol::REQUEST_ENTER_HOUSE, [] { HouseCommands::EnterHouse(Own().UID + 1, 1, ""); }},
        {Protocol::REQUEST_START_FREEPVP, PVPCommands::PVP_StartPVP},
        {Protocol::REQUEST_ENTER_MULTI_DUNGEON, [] {
             DungeonCommands::Request_EnterMultiDungeon(DungeonCommands::eMultiDungeonEnterType::ENTER,
                                                        *DungeonDataManager::Instance()->GetDungeonInfoDataByID(14001));
         }},
        {Protocol::EG_DUNGEON_START, [] {
             LocalGameCommands::StartLocalGame(*InfiniteTowerDataManager::Instance()->GetStageData(4001),
                                               eLocalGameType::ELLY_DUNGEON);
         }},
        {Protocol::MARRY_WEDDING_HALL_ENTER, [] { WeddingManager::Instance()->RequestWeddingHallEnter(1, 1); }},
    };
    for (const auto& [command, choose] : places) {
        const auto& sent = Watch(command);
        MapLoads() = true;
        choose();
        Settle();
        EXPECT_TRUE(sent.empty()) << command->Key;
        Wait(0.2);
        EXPECT_TRUE(Sees("You are on your way")) << command->Key;
        MapLoads() = false;
        Wait(3);
        EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
        while (!Popups().empty()) Tap("OK");
    }
    const auto& bought = Watch(Protocol::REQUEST_ENTER_FIELD_PORTAL);
    AskTheKeeper();
    Tap(Target("Go there").Nth(0));
    MapLoads() = true;
    Tap("OK");
    MapLoads() = false;
    Wait(1);
    EXPECT_TRUE(bought.empty() && Sees("Town warp"));
}

TEST_F(WarpTest, TeleportPopupListsItsMapsAndClosesOnAChoice) {
    Enter({});
    const auto popup = As<TeleportPopup>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_TELEPORT));
    EXPECT_EQ(Read("scrollArea"), "");
    popup->_mapList = {maps->GetMAPDataByMapIndex(Town), maps->GetMAPDataByMapIndex(201)};
    popup->Repaint();
    Wait(0.1);
    EXPECT_TRUE(Sees("SAFETY_ZONE(101)"));
    EXPECT_EQ(Scene::FindAll<TeleportSlot>().size(), 2u);
    Picture("teleport");
    Tap(Target("TeleportSlot").Nth(1));
    Wait(0.5);
    EXPECT_FALSE(popup->IsActive());
    EXPECT_EQ(Here(), Town);
}
