#include "features/advice/GetEllyRecommendationUI.h"
#include "features/travel/PlaceDetailPopup.h"
#include "features/travel/WorldMapUI.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/party/PartyManager.h"
#include "game/travel/PortalManager.h"
#include "game/travel/map/MapUI.h"
#include "game/travel/map/MarkHolder.h"
#include "game/travel/map/WorldMiniMap.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "tests/game/travel/PlacesTest.h"

using testing::HasSubstr, testing::MatchesRegex;

class MapWindowsTest : public PlacesTest {
protected:
    template <class T>
    static T& The() {
        return *Scene::FindAll<T>().at(0);
    }
    static int Count(const Ref<MarkHolder>& marks) { return marks->Object().ChildCount(); }
    static std::shared_ptr<PartyMember> Member(const std::shared_ptr<Party>& party, int mapIndex) {
        const int cid = 900 + party->m_nPartyMemberCount();
        const auto member = party->m_PartyMemberList.emplace_back(
            std::make_shared<PartyMember>(cid, -1, 10, "Isa", JobBaseType{1}, GenderType{1}));
        member->m_CurrentParty = party;
        member->m_nLastMapIndex = mapIndex;
        return member;
    }
    const std::vector<std::string> BelowTheDetails{"CloseButton", "m_btnTemplate", "m_btnPrevChapter",
                                                   "m_btnNextChapter"};
    void OpenDetails(const char* place) {
        Tap("worldMap");
        Tap(place);
        Tap("Map info");
        Wait(0.1);
    }
};

TEST_F(MapWindowsTest, EveryMapOnTheWorldMapHasAMinimapPicture) {
    Enter({});
    int places = 0;
    for (const WorldMapGroup& group : MapDataManager::Instance()->worldMapGroupList)
        for (const WorldMapData& place : group.m_GroupMemberList) {
            places++;
            const auto pages = CustomUtils::GetMinimapCollectionData(place.m_nStageID());
            const std::string first = Format("{0}-{1}-0", place.m_nStageID(), place.m_nGroupID());
            EXPECT_TRUE(pages && pages->Find(first)) << first;
        }
    EXPECT_GT(places, 7);
}

TEST_F(MapWindowsTest, MinimapKeepsThePlayerCentredExceptAtTheEdges) {
    Enter({.x = 900});
    EXPECT_EQ(Read("curMap"), "Brookfield");
    Tap("curMap");
    Wait(0.1);
    MapUI& minimap = The<MapUI>();
    EXPECT_NEAR(minimap._playerMarkGO->LocalPosition().x, 22.5, 0.1);
    EXPECT_NEAR(minimap._playerMarkGO->Position().x * PixelsPerUnit, PlaceOf("_touchButton").x, 1);
    EXPECT_EQ(Count(minimap._npcMarkHolder), 6);
    Picture("minimap_town");

    EXPECT_EQ(Count(minimap._portalMarkHolder), 2);
    PortalManager::Instance()->SetVisible(false);
    EXPECT_EQ(Count(minimap._portalMarkHolder), 0);

    TakePortal(1);
    Wait(0.5);
    EXPECT_EQ(Read("_mapNameText"), "Willow Meadow");
    EXPECT_EQ(minimap._dragArea->LocalPosition().x, 0);
    EXPECT_EQ(Count(minimap._npcMarkHolder), 0);
    Picture("minimap_meadow");
    Tap("_touchButton");
    EXPECT_EQ(Read("curMap"), "Willow Meadow");
}

TEST_F(MapWindowsTest, MarksDisappearWithTheirMonstersAndMembers) {
    Enter({.map = Meadow});
    Tap("curMap");
    MapUI& minimap = The<MapUI>();
    const auto monsters = MonsterSpawnManager::Instance()->GetMonsterAIList();
    ASSERT_FALSE(monsters.empty());
    EXPECT_EQ(Count(minimap._monsterMarkHolder), std::ssize(monsters));
    MonsterSpawnManager::Instance()->ClearMonster(monsters[0]);
    Wait(0.1);
    EXPECT_EQ(Count(minimap._monsterMarkHolder), std::ssize(monsters) - 1);

    const auto parties = PartyManager::Instance();
    const auto field = std::make_shared<Party>(1, "", E_PARTY_TYPE::FIELD_MY);
    const auto dungeon = std::make_shared<Party>(-1, "", E_PARTY_TYPE::DUNGEON);
    for (const auto& party : {field, field, dungeon}) parties->g_OnClientPartyMemberSetup(Member(party, Meadow));
    EXPECT_EQ(Count(minimap._partyMarkHolder), 2);
    field->m_PartyMemberList[0]->m_PlayerCharInit = OwnCharacter();
    Wait(0.1);
    EXPECT_NEAR(minimap._partyMarkHolder->Object().Child(0)->Position().y, minimap._playerMarkGO->Position().y, 0.01f)
        << "a member on the screen is marked at their current position";
    parties->g_OnClientPartyMemberCleared(field->m_PartyMemberList[0]);
    EXPECT_EQ(Count(minimap._partyMarkHolder), 1);
    parties->g_OnClientPartyDestroy();
    EXPECT_EQ(Count(minimap._partyMarkHolder), 0);
}

TEST_F(MapWindowsTest, NarrowMapHasNoMinimap) {
    const_cast<MAPDATA*>(maps->GetMAPDataByMapIndex(Town))->Map_Width_Size = 1999;
    Enter({});
    Tap("curMap");
    WaitFor("This place has no minimap.");
    EXPECT_FALSE(CanTap("_touchButton"));
}

TEST_F(MapWindowsTest, WorldMapMarksThePlayerAndOnePartyMemberNextToThem) {
    Enter({});
    Tap("worldMap");
    Wait(0.1);
    const auto marksOf = [](const char* kind) {
        std::vector<float> places;
        for (const SceneObject* each : The<WorldMapUI>().Object().Tree(false))
            if (each->Parent()->name == kind) places.push_back(each->LocalPosition().x * PixelsPerUnit);
        return places;
    };
    using testing::ElementsAre, testing::FloatNear, testing::UnorderedElementsAre;
    EXPECT_THAT(marksOf("m_markPlayer"), ElementsAre(FloatNear(300 - 415, 0.1)));
    Picture("worldmap");

    const auto party = PartyManager::Instance()->g_ClientParty = std::make_shared<Party>(1, "", E_PARTY_TYPE::FIELD_MY);
    Member(party, Town);
    Member(party, 201);
    PartyManager::Instance()->g_OnClientJoinPartyMember(Member(party, Woods));
    EXPECT_THAT(marksOf("m_markPlayer"), ElementsAre(FloatNear(-126.5, 0.1)));
    EXPECT_THAT(marksOf("m_markPartyMemberList"),
                UnorderedElementsAre(FloatNear(-103.5, 0.1), FloatNear(650 - 415, 0.1)));

    Tap("Brookfield");
    Picture("worldmap_select", {"m_btnTemplate", "m_textTitle"});
    EXPECT_FALSE(CanTap("m_btnPrevChapter")) << "there is only one chapter";

    Tap("Willow Meadow");
    EXPECT_FALSE(CanTap("Party info"));
    party->m_PartyMemberList[0]->m_nLastMapIndex = Meadow;
    PartyManager::Instance()->g_OnClientPartyMemberMapIndexUpdated(party->m_PartyMemberList[0]);
    EXPECT_TRUE(CanTap("Party info")) << "a member has just arrived there";
}

TEST_F(MapWindowsTest, ChaptersCanBePagedThrough) {
    auto& chapters = MapDataManager::Instance()->worldMapChapterList;
    chapters.push_back({chapters.front().m_nChapterNumber + 1, {}});
    Enter({});
    Tap("worldMap");
    Wait(0.3);
    Tap("Brookfield");
    ExpectError("WorldMap_BackGround_Chapter_2");
    Tap("m_btnPrevChapter");
    EXPECT_FALSE(Sees("Map info") || Sees("Brookfield"));
    Tap("m_btnPrevChapter");
    EXPECT_TRUE(Sees("Brookfield")) << "the first chapter follows the last one";
}

TEST_F(MapWindowsTest, InPortraitModeTheMapAndItsButtonsAreLarger) {
    Enter({});
    Tap("Turn");
    Wait(1);
    Tap("worldMap");
    for (const char* place : {"Brookfield", "Whispering Woods"}) {
        Tap(place);
        Wait(0.1);
        Picture("worldmap_upright_" + std::string(place, 4), {"m_btnTemplate", "m_textTitle"});
        EXPECT_TRUE(CanTap("Map info"));
    }
    Tap("Map info");
    Wait(0.5);
    Picture("worldmap_details_upright", BelowTheDetails);
    EXPECT_EQ(WhyNot("Go"), "") << "the area outside the window, which closes it, must not cover its enlarged parts";
    Tap("Go");
    EXPECT_TRUE(BattleFieldUI::Instance()->autoButtonUI->IsAutoMode());
}

TEST_F(MapWindowsTest, DetailsOpenOnThePlayersMapAndOfferAWalkToOthers) {
    Enter({.map = Meadow});
    OpenDetails("Willow Meadow");
    EXPECT_EQ(Read("m_textMonsterInfo"), "Green Slime,Meadow Bee");
    EXPECT_THAT(Read("m_textItemInfo"), HasSubstr("Oak Sword"));
    EXPECT_EQ(Read("m_recommendationLevel"), "Suggested level 1 ~ 10");
    Picture("worldmap_details", BelowTheDetails);
    Tap("Go");
    EXPECT_TRUE(Sees("Drops")) << "the window stays open, as he is already on this map";

    Tap(Target("m_ScrollableArea/button").Nth(1));
    Wait(0.1);
    EXPECT_EQ(Read("m_ScrollableArea"), "Willow Meadow Mirror Pond Go");
    Back();
    Wait(0.1);
    Tap("Brookfield"); // the map was still open behind the closed window
    Tap("Map info");
    Wait(0.1);
    EXPECT_EQ(Read("m_ScrollableArea"), "Brookfield Go");
    EXPECT_FALSE(Sees("Slime") || Sees("Suggested") || The<WorldMiniMap>().playerMarkGO->ActiveSelf());
    Tap("WorldMapDetailUI/CloseButton");
    Tap("Whispering Woods");
    Tap("Map info");
    Wait(0.1);
    Tap("Go");
    EXPECT_EQ(OrvaneUIManager::Instance()->CountActiveUIItem(), 0);
}

TEST_F(MapWindowsTest, LargeMapCanBeDraggedAndCentredOnThePlayerAgain) {
    Enter({.map = Woods});
    OpenDetails("Whispering Woods");
    WorldMiniMap& map = The<WorldMiniMap>();
    const auto arrows = [&] {
        return std::tuple(map.leftArrow->ActiveSelf(), map.rightArrow->ActiveSelf(), map.playerArrow->ActiveSelf());
    };
    EXPECT_EQ(arrows(), std::tuple(false, true, false));
    Drag("dragItem", {-180, 30});
    EXPECT_NEAR(map.dragArea->LocalPosition().x, -16, 1.5);
    EXPECT_EQ(map.dragArea->LocalPosition().y, 0);
    EXPECT_EQ(arrows(), std::tuple(true, true, true));
    Picture("worldmap_dragged", BelowTheDetails);
    for (int i = 0; i < 3; i++) Drag("dragItem", {-200, 0});
    EXPECT_NEAR(map.dragArea->LocalPosition().x, 40 - 96, 0.01);
    EXPECT_EQ(arrows(), std::tuple(true, false, true));
    Tap("LockBtn");
    Wait(0.1);
    EXPECT_EQ(arrows(), std::tuple(false, true, false));
}

TEST_F(MapWindowsTest, ItemPlacesListSpecialOnesFirst) {
    Enter({});
    auto& item = const_cast<ItemGameData&>(*ItemDataManager::Instance()->GetItemData(1001));
    item.m_DropMapIndex = {0, Woods, 50001, 0, Town};
    int closed = 0;
    As<PlaceDetailPopup>(OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>(&item)))
        ->SetCloseEvent([&] { closed++; });
    Wait(0.1);
    EXPECT_THAT(Read("scroll"), MatchesRegex("The Infinite Tower .*Whispering Woods.* Brookfield Go"));
    EXPECT_TRUE(Sees("LV.4~20"));
    Picture("places_of_item");
    Back();
    Wait(0.1);
    EXPECT_EQ(closed, 1);

    item.m_DropMapIndex = {};
    OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>(&item));
    EXPECT_EQ(Read("scroll"), "No known place");
}

TEST_F(MapWindowsTest, ChosenHuntingGroundStartsAutoHunting) {
    Enter({.level = 3});
    OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>());
    WaitFor("Willow Meadow");
    Tap("Go");
    const int gold = Own().Gold();
    for (int seconds = 0; seconds < 60 && Own().Gold() == gold; seconds++) Wait(1);
    EXPECT_GT(Own().Gold(), gold) << "gold for killed monsters";
}

TEST_F(MapWindowsTest, GatheredItemLeadsToItsGatheringPoint) {
    Enter({.level = 4});
    constexpr int clay = 4013;
    const int before = Own().CharItemInfo.GetUserItemCount(clay);
    OrvaneUIManager::OpenUIControl(
        std::make_shared<Window_Place_Detail>(ItemDataManager::Instance()->GetItemData(clay)));
    WaitFor("Willow Meadow");
    Tap("Go");
    for (int seconds = 0; seconds < 60 && Own().CharItemInfo.GetUserItemCount(clay) == before; seconds++) Wait(1);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(clay), before + 1);
    Picture("gathered_where_it_grows");
}

TEST_F(MapWindowsTest, MissingGoldSuggestsHuntingUntilTheMapChanges) {
    Enter({.level = 9});
    OrvaneUIManager::OpenCostUIControl(UIControlType::GAME_POPUP_BUY_ELLY);
    Wait(0.1);
    Picture("gold_ways");
    Tap("Dungeon/Shortcut");
    WaitFor("10"); // dungeons open at level 10
    Tap("OK");
    Wait(0.3);
    Tap("Hunt/Shortcut");
    WaitFor("Hunting grounds for you");
    EXPECT_THAT(Read("scroll"), MatchesRegex(".*Willow Meadow.*Whispering Woods.*"));
    EXPECT_EQ(OrvaneUIManager::Instance()->CountActiveUIItem(), 2);
    TakePortal(1);
    EXPECT_EQ(OrvaneUIManager::Instance()->CountActiveUIItem(), 0);

    EXPECT_EQ(GetEllyRecommendationUI::GetCacheData(Town), 7001);
    EXPECT_EQ(GetEllyRecommendationUI::GetCacheData(201), -1);
}
