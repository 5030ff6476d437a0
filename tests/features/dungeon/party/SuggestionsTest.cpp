#include "engine/Layers.h"
#include "features/dungeon/select/DungeonSlotTemplate2.h"
#include "features/dungeon/select/DungeonSuggestInfoTemplate.h"
#include "features/dungeon/select/DungeonSuggestStats.h"
#include "game/Window.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/features/dungeon/party/DungeonTest.h"

namespace {

using DungeonSuggestionsTest = PartyDungeonTest;

TEST_F(DungeonSuggestionsTest, OwnStatsAreShownBesideSuggestedOnes) {
    Join({.level = 10});
    DungeonSuggestStats::Open(Row(14002));
    Picture("dungeon-stats");
    EXPECT_TRUE(Sees("Root Cellar"));
    EXPECT_EQ(Read("Hp/Suggest"), "500");
    EXPECT_TRUE(Sees("+50% against")); // the boss is a plant
    Tap("CloseButton");

    // the boss has the dark element
    DungeonSuggestStats::Open(*InfiniteTowerDataManager::Instance()->GetStageData(10010));
    EXPECT_TRUE(Sees("No element beats this boss."));
    Picture("dungeon-floor-stats");
    EXPECT_EQ(Read("Title"), "10");
}

TEST_F(DungeonSuggestionsTest, RowShowsRewardsAndRequiredLevel) {
    Join({.level = 5});
    const auto list = SceneObject::Create("Lines", OrvaneUIManager::Instance()->uiRoot);
    list->layer = Layers::ByName("UI");
    const auto make = [&](int dungeon, float y) {
        const auto line =
            Instantiate(Resources::Load<SceneObject>("Dungeon/DungeonLine"), list)->Get<DungeonSlotTemplate2>();
        line->Object().SetLocalPosition({0, y, -20});
        line->Init({});
        line->ShowData(Row(dungeon));
        return line;
    };
    make(14002, 16);
    const auto alone = make(14301, -2);
    alone->Select();
    const auto panel = Instantiate(Resources::Load<SceneObject>("Dungeon/SuggestInfo"), list);
    panel->SetLocalPosition({0, -20, -20});
    panel->Get<DungeonSuggestInfoTemplate>()->Init(Row(14001));
    Wait(0.5);
    Picture("dungeon-lines");
    EXPECT_TRUE(Sees("From level 10"));
    EXPECT_TRUE(Sees("Suggested attack: 20"));
    Tap(Target("showDetailBtn").Beside("The King's Audience"));
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::DUNGEON_SUGGEST_STATS_POPUP));
    Destroy(list);
}

TEST_F(DungeonSuggestionsTest, QuestSuggestsTheDungeonOfItsMap) {
    Join({.level = 10});
    const auto open = [](int map) {
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_DUNGEON_RECOMMENDATION);
        request->Put("MAP", MapDataManager::Instance()->GetMAPDataByMapIndex(map));
        OrvaneUIManager::OpenUIControl(request);
    };
    open(205); // the dungeon's last stage
    Picture("dungeon-recommendation");
    EXPECT_TRUE(Sees("Root Cellar"));
    Tap("Cancel");
    open(102);
    Wait(0.2);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_DUNGEON_RECOMMENDATION));
}

} // namespace
