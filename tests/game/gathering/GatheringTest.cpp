#include "engine/Scene.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/gathering/PointPlacement.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/events/CollectDatas.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MapEventTypes.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "sample/server/field/FieldBot.h"
#include "tests/game/quest/QuestWorld.h"
#include "tests/support/Pad.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/items/UserItemData.h"

using enum GatherCancelType;

namespace {

enum : int { Mining = 2, Logging = 3, Herb = 4, Digging = 5, Ore = 4003, Twig = 4002 };

struct GatheringTest : FieldTest {
    GatheringTest() {
        Join({.map = 102});
        Manager().CancelGatheringEvent.Add(nullptr, [this](GatherCancelType type) { cancelled.push_back(type); });
        Manager().OnGatheringComplete.Add(nullptr, [this] { ++completed; });
        Wait(6); // until the map's name has disappeared
    }
    static GatheringManager& Manager() { return *GatheringManager::Instance(); }
    static int Has(int item) { return Own().CharItemInfo.GetUserItemCount(item); }
    /// Starts gathering at the first point of this kind, and returns its event number.
    int Begin(int kind) {
        const auto point = GatherFrom(*this, kind);
        EXPECT_TRUE(point) << "there is no such point";
        return point ? point->EventNo : 0;
    }
    std::vector<GatherCancelType> cancelled;
    int completed = 0;
};

TEST_F(GatheringTest, EachKindHasItsPointToolAndItems) {
    const struct {
        int kind, item;
        const char* picture;
    } kinds[] = {{Mining, Ore, "gather-mining"}, {Logging, Twig, "gather-logging"}, {Herb, 4012, "gather-herb"},
                 {Digging, 4013, "gather-digging"}};
    for (const auto& [kind, item, picture] : kinds) {
        SCOPED_TRACE(picture);
        Own().SetCallNameID(kind == Digging); // the name of the activity is shown above the title
        const int before = Has(item), key = Begin(kind);
        Wait(0.6);
        Picture(picture, {"Notice"});
        EXPECT_TRUE(Manager().isGathering);
        EXPECT_FALSE(Me().playerMovement->canControl);
        WaitFor("Found: " + ItemDataManager::Instance()->GetItemData(item)->m_strName);
        Wait(0.2);
        EXPECT_EQ(Has(item), before + 1);
        EXPECT_FALSE(Manager().Point(key));
        EXPECT_FALSE(Manager().isGathering);
        EXPECT_TRUE(Me().playerMovement->canControl);
    }
    EXPECT_EQ(completed, 4);
    EXPECT_TRUE(cancelled.empty());
    Wait(20);
    EXPECT_TRUE(Manager().PointOfKind(Mining)) << "the ore can be mined again";
}

TEST_F(GatheringTest, JoystickShowsAHintUntilTheFirstGathering) {
    const auto stand = [this](int kind) {
        const Vector3 at = Manager().PointOfKind(kind)->Object().Position();
        Me().playerMovement->SetToPosition(at.x - 0.2f, at.y + 0.3f);
        Wait(1);
        return UIInputManager::Instance()->vPad.IsDoingGuideAnimation();
    };
    EXPECT_TRUE(stand(Logging));
    Picture("gather-hint");
    Begin(Mining);
    Wait(4);
    EXPECT_FALSE(stand(Logging));
}

TEST_F(GatheringTest, HitInterruptsGatheringAndANoticeContinuesIt) {
    const int key = Begin(Mining);
    Wait(1);
    Me().playerHealth->OnHit();
    EXPECT_EQ(cancelled, std::vector{BATTLE});
    EXPECT_TRUE(Me().playerMovement->canControl);
    Tap("You were hit. Tap to go on mining.");
    Wait(0.3);
    EXPECT_TRUE(Manager().isGathering);
    Wait(3);
    EXPECT_FALSE(Manager().Point(key));
}

TEST_F(GatheringTest, FullBagPreventsGathering) {
    Own().inven_count = -100;
    const int key = Begin(Mining);
    WaitFor("no room");
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(Manager().isGathering);
    EXPECT_TRUE(Manager().Point(key));
    EXPECT_TRUE(Me().playerMovement->canControl);
}

TEST_F(GatheringTest, EarlyRequestIsRepeatedAndARefusalEndsGathering) {
    const int before = Has(Ore);
    ChangeAnswer(Protocol::REQUEST_COMPLETE_COLLECT, [asked = 0](auto&, auto&, GSObject& reply) mutable {
        if (asked++ > 0) throw Refused{ResultCode::IMPOSSIBLE};
        reply.PutByte("0", ResultCode::RESULT_COLLECT_LEFT_TIME->Key);
        reply.PutInt("1", 500);
    });
    Begin(Mining);
    Wait(3);
    EXPECT_TRUE(Manager().isGathering) << "it takes another 1.5 seconds";
    Wait(2);
    EXPECT_EQ(cancelled, std::vector{ERROR});
    EXPECT_EQ(Has(Ore), before);
    EXPECT_TRUE(Me().playerMovement->canControl);
}

TEST_F(GatheringTest, PointUsedByAnotherPlayerDisappears) {
    FieldBot isa(server, {.name = "Isa", .map = 102});
    Wait(1);
    const int key = Manager().PointOfKind(Mining)->EventNo;
    const float castTime = Manager().PointOfKind(Mining)->Data->castTime;
    isa.Ask(Protocol::REQUEST_CAST_COLLECT, Keys({{"1", key}}));
    Begin(Mining);
    EXPECT_TRUE(Manager().CheckPlayerGathering(Seen(isa.cid), false));
    EXPECT_TRUE(Manager().isGathering);
    Wait(castTime - 0.7);
    isa.Ask(Protocol::REQUEST_COMPLETE_COLLECT, Keys({{"1", key}}));
    Settle();
    EXPECT_FALSE(Manager().Point(key));
    EXPECT_FALSE(Manager().CheckPlayerGathering(Seen(isa.cid), false));
    EXPECT_EQ(cancelled, std::vector{ERROR});
}

TEST_F(GatheringTest, OtherPlayersAttacksAreVisibleMeanwhile) {
    FieldBot isa(server, {.name = "Isa", .map = 102});
    Wait(1);
    Begin(Mining);
    Wait(0.3);
    ASSERT_TRUE(Manager().isGathering);
    EXPECT_FALSE(Me().CharacterState().CanAttack());
    isa.StrikeMonsters({}, true);
    isa.Settle();
    Settle();
    Wait(0.1);
    EXPECT_TRUE(Seen(isa.cid)->CharacterState().isAttacking);
}

/// An opening in the woods leads to the Hollow, for one minute.
struct BehemothTest : FieldTest {
    enum : int { Woods = 103, Hollow = 202 };
    int Arrive() { // returns the opening's key
        Join({.level = 30, .map = Woods});
        Wait(6);
        return GatheringManager::Instance()->PointOfKind(6)->EventNo;
    }
    void Drill(int key) {
        const Vector3 at = GatheringManager::Instance()->Point(key)->Object().Position();
        Me().playerMovement->SetToPosition(at.x - 0.2f, at.y + 0.3f);
        Wait(0.7);
        GatheringManager::Instance()->ExeGathering(key);
        Wait(1);
    }
    void Enter(const char* picture = nullptr) {
        Drill(Arrive());
        if (picture) Picture(picture, {"Notice"});
        Wait(8);
        EXPECT_EQ(Own().MapIndex, Hollow);
    }
    void ExpectBackAlive() {
        EXPECT_EQ(Own().MapIndex, Woods);
        EXPECT_FALSE(Me().CharacterState().isDying);
        EXPECT_TRUE(Me().playerMovement->canControl);
    }
};

TEST_F(BehemothTest, OtherSpringsContainOnlyWater) {
    constexpr int springKind = 10, water = 4014;
    Arrive();
    Drill(GatheringManager::Instance()->PointOfKind(springKind)->EventNo);
    Picture("gather-drilling", {"Notice"});
    Wait(3);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(water), 1);
    EXPECT_EQ(Own().MapIndex, Woods);
}

TEST_F(BehemothTest, TimeLimitLeadsBack) {
    Enter("gather-mouth");
    EXPECT_FALSE(GatheringManager::Instance()->IsDuringBehemothEffect || GatheringManager::Instance()->isGathering);
    WaitUntilGone("A mighty foe");
    Picture("gather-hollow", {"Notice"});
    Tap("Ranking");
    Wait(0.3);
    EXPECT_TRUE(Sees("Nobody has struck it yet.")) << "the boss was already there";
    Wait(42.7);
    Tap("exitBtn");
    Wait(0.3);
    EXPECT_TRUE(Sees("Leave this field?"));
    Wait(20);
    ExpectBackAlive();
    EXPECT_FALSE(Sees("Leave this field?"));
}

TEST_F(BehemothTest, ExitLeadsBack) {
    Enter();
    Tap("Turn");
    Wait(1);
    Picture("gather-hollow-upright", {"Notice"});
    Tap("exitBtn");
    Wait(0.3);
    Picture("gather-leave", {"Notice"});
    Tap("OK");
    Wait(5);
    ExpectBackAlive();
}

TEST_F(BehemothTest, DeadPlayerReturnsAlive) {
    Enter();
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Me().playerHealth->StartPlayDeath();
    Wait(65);
    ExpectBackAlive();
    EXPECT_GT(Own().HP, 0);
}

TEST_F(BehemothTest, AnotherPlayerEntersAndDisappears) {
    const int mouth = Arrive();
    FieldBot isa(server, {.name = "Isa", .level = 30, .map = Woods});
    Wait(1);
    ASSERT_TRUE(Seen(isa.cid));
    isa.Ask(Protocol::REQUEST_CAST_COLLECT, Keys({{"1", mouth}}));
    Wait(3);
    isa.Ask(Protocol::REQUEST_COMPLETE_COLLECT, Keys({{"1", mouth}}));
    Wait(1);
    EXPECT_FALSE(Seen(isa.cid));
    EXPECT_FALSE(GatheringManager::Instance()->Point(mouth));
    EXPECT_EQ(Own().MapIndex, Woods);
}

struct GatheringQuestTest : QuestWorld {};
TEST_F(GatheringQuestTest, AutoPlayWalksToThePointAndTheQuestCountsIt) {
    Join({.map = 102, .more = With({{SUB_1, 8401}})});
    Wait(6);
    const auto leap = CommonUtil::GetQuestProcessNode(Row(8401), 1);
    ASSERT_TRUE(leap);
    Me().playerAI->StartAutoMove(leap, AUTO_TYPE::QUEST);
    for (int i = 0; i < 40 && !GatheringManager::Instance()->isGathering; i++) Wait(0.5);
    EXPECT_TRUE(GatheringManager::Instance()->isGathering);
    Wait(4);
    EXPECT_EQ(Held(SUB_1)->CurQuestCount_01(), 1);
}

TEST_F(GatheringQuestTest, AutoPlayLeadsToTheWaterAndFishes) {
    constexpr int pond = 104, toTheWater = 1101, jelly = 4001;
    Join({.map = pond, .x = 200, .y = 1184, .items = {{jelly, 2}}});
    Wait(6);
    Me().playerAI->StartAutoMove(std::make_shared<MapNodeEventLeap>(pond, eMAPEVENTType::GATHERING, toTheWater),
                                 AUTO_TYPE::QUEST);
    for (int i = 0; i < 40 && !GatheringManager::Instance()->isGathering; i++) Wait(0.5);
    EXPECT_TRUE(GatheringManager::Instance()->isGathering);
}

/// At the pond, with bait for two casts.
struct FishingTest : FieldTest {
    FishingTest() {
        Join({.map = 104, .items = {{4001, 2}}});
        GatheringManager::Instance()->CancelGatheringEvent.Add(
            nullptr, [this](GatherCancelType type) { cancelled.push_back(type); });
        Me().playerMovement->SetToPosition(10, -12);
        Wait(6);
        const auto& sent = Watch(Protocol::REQUEST_FISHING_CANCEL);
        cancels = &sent;
        bool isFishing = false;
        key = GatheringManager::Instance()->GetCollisionCollectKey({9.9f, -12, 0.2f, 0.5f}, isFishing);
        GatheringManager::Instance()->ExeGathering(key);
        EXPECT_TRUE(isFishing);
    }
    static int Has(int item) { return Own().CharItemInfo.GetUserItemCount(item); }
    int key = 0;
    std::vector<GatherCancelType> cancelled;
    const std::vector<std::shared_ptr<GSObject>>* cancels;
};

TEST_F(FishingTest, ContinuesUntilTheBaitIsUsedUp) {
    Wait(1.5);
    Picture("gather-fishing", {"Notice"});
    Wait(10);
    EXPECT_EQ(Has(4011), 2);
    EXPECT_EQ(Has(4001), 0);
    EXPECT_FALSE(GatheringManager::Instance()->isGathering);
    EXPECT_FALSE(Sees("Fishing with jelly..."));
}

TEST_F(FishingTest, PendingCatchDoesntBlockTaps) {
    ChangeAnswer(Protocol::REQUEST_FISHING_END, [](auto&&...) { throw NoAnswer{}; });
    const auto& caught = Watch(Protocol::REQUEST_FISHING_END);
    for (int i = 0; i < 40 && caught.empty(); i++) Wait(0.25);
    ASSERT_FALSE(caught.empty());
    Tap("Menu");
    Wait(0.3);
    EXPECT_TRUE(Sees("Goals"));
}

TEST_F(FishingTest, EndsWhenThePlayerWalksOff) {
    Wait(1);
    Me().playerMovement->HoriKeyInput(HORIZONTALINPUT::RIGHT);
    Wait(0.3);
    EXPECT_EQ(cancelled, std::vector{STATE});
    EXPECT_EQ(cancels->size(), 1u);
    Me().playerMovement->HoriKeyInput(HORIZONTALINPUT::NONE);
    Wait(6);
    EXPECT_EQ(Has(4011), 0);
}

TEST_F(FishingTest, AnotherPlayerCanFishNextToTheHero) {
    FieldBot isa(server, {.name = "Isa", .map = 104, .x = 1100, .y = 1200, .items = {{4001, 1}}});
    Wait(0.5);
    const auto fishes = [&] { return GatheringManager::Instance()->CheckPlayerGathering(Seen(isa.cid), false); };
    isa.Ask(Protocol::REQUEST_FISHING_START, Keys({{"1", key}}));
    Wait(0.7);
    EXPECT_TRUE(fishes());
    Picture("gather-fishing-together", {"Notice"});
    isa.Ask(Protocol::REQUEST_FISHING_CANCEL, Keys({}));
    Wait(0.1);
    EXPECT_FALSE(fishes());
    EXPECT_TRUE(GatheringManager::Instance()->isGathering);
}

TEST(PointPlacementTest, AvoidsPortalsRopesAndWalls) {
    ATRGrid tiles(40, 10);
    for (int x = 4; x < 40; x++) tiles.Set(x, 5, static_cast<int>(TILEATR::HighLand));
    tiles.Set(20, 2, static_cast<int>(TILEATR::Rope));
    const auto near = [&](float x, std::vector<Vector2> portals = {}) {
        return PointPlacement{tiles, portals, [](float) { return -0.81f; }}.Near(x);
    };
    EXPECT_FLOAT_EQ(near(10).x, 10);
    EXPECT_FLOAT_EQ(near(10).y, -0.51f);
    EXPECT_FLOAT_EQ(near(10, {{10.5f, -0.8f}}).x, 9.45f);
    EXPECT_FLOAT_EQ(near(2, {{2.1f, -0.8f}}).x, 3.15f) << "there is no ground on the left";
    EXPECT_LT(near(6.5f).x, 5.8f) << "on the other side of the rope";
    EXPECT_FLOAT_EQ(near(0.5f).x, 0.5f) << "there is no other place";
}

} // namespace
