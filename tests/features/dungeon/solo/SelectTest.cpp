#include "engine/Resources.h"
#include "engine/Template.h"
#include "features/dungeon/select/DungeonSelectUI.h"
#include "features/dungeon/select/EarlierDungeonViews.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/features/dungeon/solo/SoloTest.h"

TEST_F(SoloTest, DungeonMenuOpensPartyDungeons) {
    Join(Veteran());
    Open(UIControlType::GAME_POPUP_DUNGEON_TYPE_SELECT);
    Picture("dungeon-kinds");
    Tap(Target("Enter").Nth(1));
    Wait(1);
    Picture("party-dungeons");
    Own().SetMultiDungeonTicket(0);
    Wait(0.2);
    EXPECT_TRUE(Sees("More entries"));
    Picture("party-dungeons-no-ticket");
    Tap(Target("selectRewardListButton"));
    Wait(1);
    Picture("dungeon-drops");
}

TEST_F(SoloTest, OlderViewsStillShowADungeon) {
    Join(Veteran());
    const auto part = [](const char* name, float y) {
        const auto made = Instantiate(Resources::Load<SceneObject>(name), OrvaneUIManager::Instance()->uiRoot);
        made->SetLocalPosition({0, y, -50});
        return made;
    };
    const DungeonData& dungeon = *DungeonDataManager::Instance()->GetDungeonInfoDataByID(14001);
    std::string pressed;
    part("Dungeon/EarlierLine", 18)->Get<DungeonSlot>()->Init(dungeon, [&](auto, const std::string& button) {
        pressed = button;
    });
    const auto second = part("Dungeon/SecondLine", 8)->Get<DungeonSlotTemplate0>();
    second->Init(1, {});
    second->ShowData(dungeon);
    second->Init(60, {});
    second->ShowData(dungeon);
    part("Dungeon/Info", -10)
        ->Get<DungeonInfoUI>()
        ->Init(std::make_shared<Game_Popup_DungeonSelect_Info>(dungeon), false);
    Wait(0.5);
    Picture("dungeon-earlier");
    Tap(Target("QuickJoinButton").Nth(0));
    EXPECT_EQ(pressed, "QuickJoinButton");

    const Color danger = DungeonSlot::ColorOf(1000, 1100), proper = DungeonSlot::ColorOf(1000, 1090);
    EXPECT_EQ(std::tuple(danger.r, proper.g, DungeonSlot::ColorOf(1000, 800).r), std::tuple(1.f, 1.f, 1.f));
    EXPECT_LT(proper.r, 1);
}

class JapaneseSelectTest : public SoloTest {
protected:
    JapaneseSelectTest() : SoloTest({.edition = ProjectType::Halden_Japan}) {}
};

TEST_F(JapaneseSelectTest, NormalDifficultyIsSelectedFirst) {
    Join(Veteran());
    Open(UIControlType::GAME_POPUP_DUNGEON_SELECT);
    EXPECT_EQ(Read("selectLevelName"), "Normal");
}
