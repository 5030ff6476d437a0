#include "features/items/bag/ItemUI.h"
#include "game/menu/notices/ContentsOpenNotification.h"
#include "game/menu/shortcuts/ShortCutMenuListUI.h"
#include "game/menu/shortcuts/ShortCutUI.h"
#include "game/tutorial/GuideTutorialData.h"
#include "ground/core/config/ContentsOpenSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "tests/game/hud/menus/MenuWorld.h"

using ShortcutsTest = MenuWorld;

TEST_F(ShortcutsTest, UnlockedFeaturesAreOfferedOneByOne) {
    Join({.level = 5});
    Wait(4.5);
    const auto notice = Hud().ContentsOpenNotification;
    notice->Reserve({});
    EXPECT_FALSE(Sees("has opened"));
    for (const int level : {4, 3})
        notice->Reserve(CustomConfig::ContentsOpenSetting()->setting.GetContentsByLevel(level));
    notice->Reserve({{.content = ContentsInfo::ContentsType::Dungeon,
                      .activationLevel = 7,
                      .uiKey = UIControlType::GAME_POPUP_WALKTHROUGH_TIP->Key,
                      .contentsNameID = 260932}});
    picturesShowNotices = true;
    WaitFor("Level 4 has opened: Friends");
    ExpectControlsFree();
    Picture("contents_open");
    LoseConnection();
    UntilPlaying(101);
    WaitFor("Level 4 has opened: Friends"); // the player hasn't read this message yet, so it appears again
    Tap("closeBtn");
    WaitFor("Party");
    Tap("closeBtn");
    WaitFor("Level 7");
    Tap("execBtn");

    WaitFor("Grow stronger");
    Picture("walkthrough_tip");
    Tap(Target("Go").Beside("Enchant your weapon."));
    EXPECT_FALSE(Sees("Grow stronger") || Sees("has opened"));
    Wait(0.5);
    const auto bag = As<ItemUI>(OrvaneUIManager::GetTopUIControlByUIView());
    ASSERT_TRUE(bag);
    EXPECT_TRUE(bag->Page(E_ITEM_UI_STATE::Enchant)->Object().ActiveInScene()) << "the page to improve weapons";
}

TEST_F(ShortcutsTest, FeaturesAreAnnouncedAtTheLevelThatUnlocksThem) {
    Join();
    using enum ContentsInfo::ContentsType;
    const std::map<ContentsInfo::ContentsType, eGuideTutorial> guides{{Party, eGuideTutorial::Party},
                                                                      {Friend, eGuideTutorial::Friend},
                                                                      {MonsterBook, eGuideTutorial::MonsterBook},
                                                                      {Dungeon, eGuideTutorial::Dungeon},
                                                                      {Guild, eGuideTutorial::Guild}};
    size_t found = 0;
    for (const auto& each : CustomConfig::ContentsOpenSetting()->setting.GetEnumerable()) {
        if (const auto guide = guides.find(each.content); guide != guides.end()) {
            EXPECT_EQ(each.activationLevel, GuideTutorialData::Of(guide->second)->level) << EnumName(each.content);
            found++;
        }
        if (each.npcInfo.id) EXPECT_TRUE(NPCDataManager::Instance()->GetNpcData(each.npcInfo.id)) << each.npcInfo.id;
    }
    EXPECT_EQ(found, guides.size());
}

TEST_F(ShortcutsTest, StripIsAsWideAsItsShortcuts) {
    Join();
    Wait(4.5);
    const auto strip = BattleFieldUI::InstantiateObject<ShortCutMenuListUI>("ShortCutMenuListUI", Hud().containerInst);
    strip->OpenMidShortCut(); // before the strip's OnStart
    Wait(0.1);
    EXPECT_NEAR(PlaceOf("menuShortCutButton").x - PlaceOf("Bingo").x, 5 * 56, 0.5f);
    EXPECT_FALSE(Sees("Forum") || Hud().ObjectOf(HudWidget::MapName)->ActiveSelf());
    Picture("shortcut_strip");
    Tap("Bingo");
    EXPECT_FALSE(strip->isShortMenuEx());
    EXPECT_TRUE(Hud().ObjectOf(HudWidget::MapName)->ActiveSelf());
    EXPECT_FALSE(CanTap("Check in"));
}

TEST_F(ShortcutsTest, NewItemsAreMarkedUnlessTheBagIsFull) {
    Join();
    const auto row = BattleFieldUI::InstantiateObject<ShortCutUI>("ShortCutUI", Hud().containerInst);
    row->Init();
    const NewIcon& parent = row->GetNewIcon(Badge::SHORTCUT_MENU);
    row->AddOrder(Badge::MAIL);
    row->AddOrder(Badge::MAIL);
    row->AddOrder(Badge::ITEM);
    row->OnMenuOpen(Badge::MAIL);
    EXPECT_TRUE(IsLit(row->Object(), "btnItem", "New") && parent.m_bIsNew);
    EXPECT_FALSE(IsLit(row->Object(), "btnMail", "New") || Sees("Full"));

    Own().inven_count -= Own().EmptyInventorySlotCount();
    row->AddOrder(Badge::ITEM);
    EXPECT_FALSE(IsLit(row->Object(), "btnItem", "New") || parent.m_bIsNew);
    EXPECT_TRUE(Sees("Full"));
}
