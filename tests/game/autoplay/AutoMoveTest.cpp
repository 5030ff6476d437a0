#include "engine/Scene.h"
#include "features/travel/PlaceDetailPopup.h"
#include "game/npc/NpcAutoUI.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/autoplay/AutoWorld.h"
#include "tests/support/Pad.h"

using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::Pair, testing::SizeIs;

class AutoMoveTest : public AutoWorld {
protected:
    void Put(MapCell tile) {
        Me().playerMovement->SetToPosition((tile.x + 0.5f) * 0.32f, (tile.y + 0.5f) * 0.16f);
        Me().playerMovement->AutoSetState();
        Step(0.1);
    }
    /// Walks over each link that a route on this map may contain, from the tile where the link begins.
    void TryEveryLink(int map) {
        Enter({.level = 60, .map = map});
        MonsterSpawnManager::Instance()->ClearMonsters();
        std::map<int, std::vector<MapCell>> lines;
        for (const MapATR& tile : World().MapATRList)
            if (tile.ATRLine > 0) lines[tile.ATRLine].push_back({tile.MapX, tile.MapY});
        std::set<std::pair<int, int>> tried;
        for (const MapATR& link : std::vector(World().MapATRList)) {
            if (!link.ATRKey || !link.ATREndLine || !tried.emplace(link.ATRLine, link.ATREndLine).second) continue;
            const auto route = World().FindRoute(link.ATRLine, link.ATREndLine);
            ASSERT_TRUE(route && route->size() == 1);
            const MapATR used = route->front();
            Put({used.MapX, used.MapY});
            const auto& ends = lines.at(link.ATREndLine);
            const MapCell goal = ends[ends.size() / 2];
            Auto().StartAutoMove(goal.x, goal.y);
            EXPECT_TRUE(Ends(15) && errors.empty() && Tile() == goal)
                << "link " << used.ATRKey << " at " << used.MapX << ", " << used.MapY << " to " << goal.x << ", "
                << goal.y << " ends " << Where();
            Auto().StopAuto();
            errors.clear();
        }
        EXPECT_GT(tried.size(), 10u);
    }
    static auto ToMap(int map) { return std::make_shared<MapNodeXYLeap>(map); }
};

TEST_F(AutoMoveTest, EveryRouteLinkInTheTownWorks) { TryEveryLink(Town); }
TEST_F(AutoMoveTest, EveryRouteLinkInTheMeadowWorks) { TryEveryLink(Meadow); }
TEST_F(AutoMoveTest, EveryRouteLinkInTheWoodsWorks) { TryEveryLink(Woods); }

TEST_F(AutoMoveTest, RouteLinksMissingInTheSampleMapsWorkToo) {
    Enter({});
    constexpr MapCell below{44, 50}, above{44, 40}, onRope{46, 43};
    const auto line = [](MapCell tile) { return World().atrLineData(tile.x, tile.y); };
    const auto go = [&](MapCell from, int key, MapCell to) {
        World().MapATRList = {{from.x, from.y, 0, line(from), key, line(to)}};
        Put(from);
        Auto().StartAutoMove(to.x, to.y);
    };
    const auto jumpsTwice = [this] {
        for (int i = 0; i < 150 && !Me().playerMovement->SecondJump(); i++) Step(0.02);
        return Me().playerMovement->SecondJump();
    };
    const struct {
        int key, x, first, second; // first, second: the direction of each jump, -1 to 1
        MapCell to;
    } cases[] = {
        {0x30, 44, 0, 0, above}, {0x38, 44, 0, 1, {54, 30}}, {0x44, 44, -1, 1, above}, {0x48, 48, 1, -1, above}};
    for (const auto& each : cases) {
        const auto side = [](int from) { return (Tile().x > from) - (Tile().x < from); };
        go({each.x, below.y}, each.key, each.to);
        ASSERT_TRUE(jumpsTwice()) << each.key << " " << Where();
        EXPECT_EQ(side(each.x), each.first) << each.key;
        const int turn = Tile().x;
        Wait(0.3);
        EXPECT_EQ(side(turn), each.second) << each.key;
        EXPECT_TRUE(Ends(5) && Tile() == each.to) << each.key << " " << Where();
    }
    go(onRope, 0x12, below);
    EXPECT_TRUE(Ends(5) && Tile() == below) << Where();
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoMoveTest, HeroLeavesTheLadderWhenSentBackAtItsTop) {
    Enter({.level = 60, .map = Woods});
    MonsterSpawnManager::Instance()->ClearMonsters();
    constexpr MapCell platform{99, 40}, foot{102, 50};
    Put(platform);
    Auto().StartAutoMove(foot.x, foot.y);
    ASSERT_TRUE(PlayUntil(5, [] { return Me().CharacterState().movementState == MovementStates::Climb; }));
    ASSERT_EQ(Tile().y, platform.y);
    Auto().StartAutoMove(ToMap(Meadow), AUTO_TYPE::MOVING);
    EXPECT_TRUE(PlayUntil(5, [&] { return Tile().x < platform.x; })) << Where();
}

TEST_F(AutoMoveTest, WalksThroughTwoPortalsToAChosenMapAndHunts) {
    Enter({.level = 20});
    Auto().StartAutoMove(45, 18);
    ASSERT_TRUE(Ends(40)) << Where();
    EXPECT_EQ(Tile(), (MapCell{45, 21}));
    EXPECT_THAT(arrivals, ElementsAre(eMAPEVENTType::EMPTY));

    Tap("worldMap");
    Tap("Whispering Woods");
    Tap("Map info");
    Wait(0.1);
    Tap("Go");
    EXPECT_EQ(Button().AutoType(), AUTO_TYPE::MOVING);
    ASSERT_TRUE(Ends(90)) << Where();
    UntilPlaying(Woods);
    Wait(0.5);

    int kills = 0;
    MonsterSpawnManager::Instance()->OnPlayerMonsterKill.Add(nullptr, [&] { kills++; });
    Tap("autoButton");
    EXPECT_TRUE(PlayUntil(60, [&] { return kills >= 2; })) << Where();
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoMoveTest, PortalForHigherLevelsEndsTheWalk) {
    constexpr int slope = 108, ridge = 109;
    constexpr int16_t asked = 25;
    Enter({.level = asked - 1, .map = slope, .x = 2960, .y = 784});
    MonsterSpawnManager::Instance()->ClearMonsters();
    const auto go = [] { Auto().StartAutoMove(ToMap(ridge), AUTO_TYPE::MOVING); };
    go();
    EXPECT_TRUE(Ends(10)) << Where();
    EXPECT_TRUE(Sees("This is not for your level."));
    picturesShowNotices = true;
    Picture("ridge-gate");
    EXPECT_EQ(Map(), slope);

    Own().SetLevel(asked);
    OnServer([](::User& user) { PlayedBy(user).level = asked; });
    Wait(1);
    go();
    UntilPlaying(ridge);
}

TEST_F(AutoMoveTest, FishAsTargetLeadsToTheWaterOfAnotherMap) {
    constexpr int pond = 104, carp = 4011;
    Enter({.level = 20, .map = Meadow});
    OrvaneUIManager::OpenUIControl(
        std::make_shared<Window_Place_Detail>(ItemDataManager::Instance()->GetItemData(carp)));
    Wait(0.3);
    Tap("Go");
    ASSERT_TRUE(Ends(90)) << Where();
    UntilPlaying(pond);
    EXPECT_THAT(arrivals, Contains(eMAPEVENTType::GATHERING));
    EXPECT_NEAR(PixelOf(Me()).x, 1648, 60);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoMoveTest, TrackerLeadsToTheHuntAndBackToTheNpc) {
    Enter({.level = 10});
    const auto slot = BattleFieldUI::Instance()->questUI->GetBattleFieldQuestSlot(8001);
    Tap(slot);
    ASSERT_TRUE(PlayUntil(40, [] { return Button().AutoType() == AUTO_TYPE::HUNTING; })) << Where();
    EXPECT_EQ(Map(), Meadow);
    ASSERT_TRUE(PlayUntil(90, [] { return Held(MAIN)->isCompleteQuestCount_01(); })) << Where();
    EXPECT_EQ(Kills(Bee), 0);

    WatchWindows();
    arrivals.clear();
    Wait(0.5);
    Tap(slot);
    const auto readTheBag = [&](int map) {
        const auto bag = OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ITEM);
        Wait(30);
        EXPECT_EQ(Map(), map) << "the walk pauses while a window is open";
        EXPECT_FALSE(bag->isDestroyed()) << "the walk doesn't close the open window";
        bag->CloseIfNotDestoried();
    };
    readTheBag(Meadow);
    ASSERT_TRUE(PlayUntil(60, [] { return Map() == Town; })) << Where();
    Wait(0.5);
    readTheBag(Town);
    EXPECT_EQ(arrivals.back(), eMAPEVENTType::NPC);
    Wait(0.6);
    EXPECT_THAT(Opened(), Contains(Pair(UIControlType::COMMON_TALK_UI2, 7002)));
    EXPECT_FALSE(slot->IsThisAutoPlayingQuest());
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoMoveTest, StopsInFrontOfTheNpcAndFacesIt) {
    constexpr int elder = 7002, place = 860, column = place / 32, row = 50;
    Enter({});
    const auto groundEnds = [](int x) {
        for (const int y : {row, row + 1}) World().atrLineData.Set(x, y, 0);
    };
    const struct {
        const char* where;
        int from, side;
        std::function<void()> first = [] {};
    } cases[] = {{"from the left", 20, -1},
                 {"from the right", 34, 1},
                 {"from where he stands", column, -1},
                 {"where the ground ends to the left", column, 1, [&] { groundEnds(column - 2); }},
                 {"where he stands on a post", column, 0, [&] { groundEnds(column + 3); }}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.where);
        Put({each.from, row - 1});
        Wait(0.5);
        Me().playerMovement->AttackForceSetDir(HORIZONTALINPUT::RIGHT);
        each.first();
        WatchWindows();
        Auto().StartAutoMove(std::make_shared<MapNodeEventLeap>(Town, eMAPEVENTType::NPC, elder), AUTO_TYPE::MOVING);
        ASSERT_TRUE(Ends(20)) << Where();
        Wait(0.6);
        EXPECT_THAT(Opened(), Contains(Pair(UIControlType::COMMON_TALK_UI2, elder)));
        EXPECT_NEAR(PixelOf(Me()).x, place + each.side * 53, 9);
        if (each.side) EXPECT_EQ(Me().CharacterState().facingDirection, -each.side);
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(0.5);
        Picture(Format("beside-{0}", each.where));
    }
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoMoveTest, StopsNextToPlayersAlreadyAtTheNpc) {
    constexpr int elder = 7002, place = 860, row = 50;
    Enter({});
    std::vector<std::unique_ptr<FieldBot>> others;
    for (const int aside : {-53, 53, -93, 93, -133, 133, -173, 173}) {
        Put({20, row - 1});
        Wait(0.5);
        Auto().StartAutoMove(std::make_shared<MapNodeEventLeap>(Town, eMAPEVENTType::NPC, elder), AUTO_TYPE::MOVING);
        ASSERT_TRUE(Ends(20)) << Where();
        EXPECT_NEAR(PixelOf(Me()).x, place + aside, 9) << others.size();
        const Vector2 here = PixelOf(Me());
        others.push_back(std::make_unique<FieldBot>(server, Hero{.name = Format("Isa{0}", others.size()),
                                                                 .x = static_cast<int>(here.x),
                                                                 .y = static_cast<int>(here.y)}));
        Wait(1);
        EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::COMMON_TALK_UI2))
            << "he can talk to the NPC from there, too";
        OrvaneUIManager::Instance()->CloseAllUI();
    }
    Picture("beside-others");
}

TEST_F(AutoMoveTest, ButtonInATownListsNpcsOrStopsWalking) {
    Enter({});
    EXPECT_EQ(Read("autoButton"), "NPC");
    Auto().StartAutoMove(ToMap(Meadow), AUTO_TYPE::MOVING);
    Wait(1);
    WatchWindows();
    Tap("autoButton");
    Wait(0.2);
    const MapCell stopped = Tile();
    Wait(1);
    EXPECT_EQ(Tile(), stopped);
    EXPECT_THAT(Opened(), IsEmpty());

    Tap("autoButton");
    Wait(0.2);
    EXPECT_THAT(Opened(), SizeIs(1));
    EXPECT_TRUE(Sees(262106));
    EXPECT_FALSE(Button().IsAutoMode());

    Tap(Scene::FindAll<NpcAutoUI>().at(0)->SlotList.at(1)->button); // the only NPC who offers a warp
    Wait(0.5);
    const auto bag = OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ITEM);
    ASSERT_TRUE(Ends(20)) << Where();
    Wait(1);
    EXPECT_FALSE(bag->isDestroyed()) << "the window was opened on the way, so it stays open";
    Opened();
    bag->CloseIfNotDestoried();
    Wait(0.6);
    EXPECT_THAT(Opened(), ElementsAre(Pair(UIControlType::GAME_POPUP_TOWN_WARP, 7004)));
}

TEST_F(AutoMoveTest, JoystickInterruptsTheWalkUntilReleased) {
    Enter({.x = 900, .y = 784});
    Auto().StartAutoMove(std::make_shared<MapNodeXYLeap>(Town, 40, 50, 0), AUTO_TYPE::MOVING);
    Wait(0.8);
    const Vector2 pad = PadPlace();
    for (int touch = 0; touch < 5; touch++) { // more often than auto play would retry
        Press(pad);
        Wait(0.1);
        const MapCell held = Tile();
        Wait(0.3);
        EXPECT_EQ(Tile(), held);
        Move(pad - Vector2{50, 0});
        Wait(0.4);
        EXPECT_LT(Tile().x, held.x);
        Lift();
        Wait(0.8);
    }
    ASSERT_TRUE(Ends(20)) << Where();
    EXPECT_EQ(Tile(), (MapCell{40, 50}));
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoMoveTest, SecondStartInTheSameFrameWins) {
    Enter({.x = 900, .y = 784});
    for (const int x : {20, 34})
        Auto().StartAutoMove(std::make_shared<MapNodeXYLeap>(Town, x, 50, 0), AUTO_TYPE::MOVING);
    ASSERT_TRUE(Ends(10));
    EXPECT_EQ(Tile().x, 34);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoMoveTest, StuckWalkIsRetriedThreeTimes) {
    Enter({});
    int plans = 0;
    Auto().OnAutoStateChange.Add(nullptr, [&](State state) { plans += state == State::MapNode_Find; });
    Me().playerMovement->canControl = false;
    Auto().StartAutoMove(ToMap(Meadow), AUTO_TYPE::MOVING);
    EXPECT_FALSE(Ends(79));
    EXPECT_TRUE(Ends(5));
    EXPECT_EQ(plans, 4);
    EXPECT_THAT(errors, ElementsAre("자동이동 에러3횟수 초과로 인해 초기화진행."));
    WaitFor("Auto play has stopped.");
}

TEST_F(AutoMoveTest, JumpThatLandsElsewhereIsPlannedAgainImmediately) {
    Enter({});
    Auto().StartAutoMove(std::make_shared<MapNodeXYLeap>(Town, 34, 31, 0), AUTO_TYPE::MOVING);
    const int floor = World().atrLineData(30, 50);
    ASSERT_TRUE(PlayUntil(30, [] {
        return Auto().State() == State::MapMoving_KeyRun && Tile().y < 35 && Me().playerMovement->FirstJump();
    })) << Where();
    Me().playerMovement->SetToPosition(8, 7.5f);
    EXPECT_TRUE(PlayUntil(3, [&] {
        return Auto().State() == State::MapNode_Run && Me().CharacterState().nextATRLine() == floor;
    })) << Where();
    EXPECT_TRUE(Ends(30));
    EXPECT_EQ(Tile(), (MapCell{34, 31}));
}

TEST_F(AutoMoveTest, UnreachableTargetEndsAutoPlay) {
    Enter({});
    int ends = 0;
    Auto().OnAutoEnd.Add(nullptr, [&] { ends++; });
    const auto npc = std::make_shared<MapNodeEventLeap>(Town, eMAPEVENTType::NPC, 1);
    const std::pair<PlayerAutoAI::Leap, std::string> cases[] = {
        {nullptr, "맵정보를 찾을 수 없습니다."},
        {ToMap(9999), "맵정보를 찾을 수 없습니다."},
        {npc, "맵노드를 찾는데 실패했습니다."},
        {std::make_shared<MapNodeXYLeap>(Town, 500, 3, 0), "목표 맵좌표를 찾지 못했습니다.(101,500,3)"},
        {std::make_shared<MapNodeXYLeap>(Town, 20, 57, 0), "맵위치를 찾을 수 업습니다., (20,57, 0)"}};
    for (const auto& [target, error] : cases) {
        Auto().StartAutoMove(target, AUTO_TYPE::QUEST);
        EXPECT_TRUE(Ends(2));
        EXPECT_THAT(std::exchange(errors, {}), ElementsAre(error));
        EXPECT_EQ(std::exchange(ends, 0), 1) << error;
    }

    Me().CharacterState().IsProposing = true;
    EXPECT_FALSE(Auto().StartAutoMove(ToMap(Meadow), AUTO_TYPE::QUEST));
    EXPECT_EQ(ends, 1);
    WaitFor(263838);
}
