#include "features/craft/MakeService.h"
#include "features/craft/NPCItemCraftUI.h"
#include "features/items/bag/pick/PopupInventoryListUI.h"
#include "features/items/improve/materials/MaterialSlots.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/events/Achievements.h"
#include "tests/features/craft/making/MakingTest.h"
#include "user/requests/Window_Make_Detail.h"

namespace {

TEST_F(MakingTest, CraftingUsesUpMaterialsAndGold) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Ore, 9}, {Twig, 1}, {Cap}}});
    Visit(Harl);
    Picture("craft");
    Tap("craftButton");
    WaitFor("make first");
    Tap("OK");
    Wait(0.2);
    Tap("Iron Sword");
    Wait(0.3);
    Picture("craft-sword");
    Tap("craftButton");
    WaitFor("Make it?");
    Tap("OK");
    WaitFor("Iron Sword is ready");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(std::tuple(Count(IronSword), Count(Ore), Count(Twig), Own().Gold()), std::tuple(1, 5, 0, 800));
    EXPECT_TRUE(Sees("Materials missing"));
    ExpectTheSameOnTheServer();

    Tap("Accessory");
    Wait(0.3);
    Tap("Copper Ring");
    Wait(0.3);
    Tap("M2/CommonSlotUI");
    Wait(0.3); // the recipe needs any piece of leather armour
    Tap(Scene::FindAll<PopupInventoryListUI>().at(0)->ItemSlots().at(0));
    Wait(0.3);
    Picture("craft-ring");
    Tap("craftButton");
    WaitFor("Make it?");
    Tap("OK");
    WaitFor("is ready");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(std::tuple(Count(Ring), Count(Cap), Count(Ore)), std::tuple(1, 0, 3));
    ExpectTheSameOnTheServer();
}

TEST_F(MakingTest, NewMaterialsCountInTheOpenWindow) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Ore, 1}, {Twig, 1}}});
    Visit(Harl);
    Tap("Iron Sword");
    Wait(0.3);
    EXPECT_TRUE(Sees("Materials missing"));
    const auto ore = Own().CharItemInfo.GetUserItem(Ore)->Clone();
    ore->m_nItemCount = 9;
    Own().CharItemInfo.GainItem(ore);
    Wait(0.2);
    EXPECT_TRUE(Sees("9/4"));
    Tap("craftButton");
    WaitFor("Make it?");
}

TEST_F(MakingTest, CraftedCostumesCountForTheAchievement) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Twig, 4}}});
    Visit(Harl);
    Tap("Hats");
    Wait(0.3);
    Tap("Moon Hat");
    Wait(0.3);
    Tap("craftButton");
    WaitFor("Make it?");
    Tap("OK");
    WaitFor("Moon Hat is ready");
    Tap("OK");
    OnServer([](::User& user) {
        constexpr int costumesMade = 55;
        EXPECT_EQ(Achievements::Of(user).Reached(costumesMade), 1);
    });
}

TEST_F(MakingTest, LimitedRecipeCanBeMadeOnce) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Twig, 25}}});
    Visit(Mira);
    Tap("Tabs/Tab2");
    Wait(0.3);
    Tap("Straw Hat");
    Wait(0.3);
    Picture("craft-limited");
    Tap("craftButton");
    WaitFor("Make it?");
    Tap("OK");
    WaitFor("is ready");
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(Sees("Limit reached"));
    Tap("craftButton");
    WaitFor("as many as you may");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Count(Twig), 15);
    Back();
    Wait(0.3);
    Visit(Mira);
    Tap("Tabs/Tab2");
    Wait(0.3);
    EXPECT_TRUE(Sees("Limit reached"));
}

TEST_F(MakingTest, ExpiredRecipeDisappearsFromTheOpenWindow) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Twig, 25}}});
    Visit(Mira);
    Tap("Tabs/Tab2");
    Wait(0.3);
    Tap("Straw Hat");
    Wait(0.3);
    EXPECT_TRUE(Sees("Straw Hat"));
    for (const MakeData* recipe : MakeService::GetAvailableMakeDataByNPC(Mira))
        if (recipe->limit_count > 0) const_cast<MakeData*>(recipe)->end_time = "2020-01-02";
    Wait(0.3);
    EXPECT_FALSE(Sees("Straw Hat"));
    Tap("craftButton");
    WaitFor("make first");
}

TEST_F(MakingTest, TooLittleGoldOffersToBuySome) {
    Join({.job = 2, .level = 10, .gold = 10, .items = {{Ore, 9}, {Twig, 1}}});
    Visit(Harl);
    Tap("Iron Sword");
    Wait(0.3);
    Tap("craftButton");
    Wait(0.5);
    EXPECT_FALSE(Sees("Make it?"));
    Picture("craft-no-gold");
}

TEST_F(MakingTest, TheRecipesOfAnItemCanBePagedThrough) {
    Join();
    Wait(5);
    const auto items = OrvaneDataManager::itemDataManager;
    EXPECT_FALSE(Window_Make_Detail::Open(items->GetItemData(Jelly)));
    Window_Make_Detail::Open(items->GetItemData(Ring));
    Wait(0.3);
    Picture("make-detail");
    EXPECT_TRUE(Sees("1/2") && Sees("Any Leather Armour"));
    EXPECT_EQ(Read("Row1/m_textNeedCount"), "2");
    EXPECT_FALSE(CanTap("m_btnMovePrev"));
    Tap("m_btnMoveNext");
    Wait(0.1);
    EXPECT_TRUE(Sees("2/2"));
    EXPECT_EQ(Read("Row1/m_textNeedCount"), "3");
    EXPECT_FALSE(CanTap("m_btnMoveNext"));
    Tap("Row1/m_btnPlaceDetail");
    Wait(0.3);
    Back();
    Wait(0.2);
    Back();
    Wait(0.3);
    EXPECT_FALSE(Sees("2/2"));
}

TEST_F(MakingTest, RefusalUsesUpNoMaterials) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Jelly, 12}}});
    Visit(Mira);
    ChangeAnswer(Protocol::REQUEST_MAKE_ITEM,
                 [](::User&, const GSObject&, GSObject&) { throw Refused{ResultCode::NOT_VALUE}; });
    Tap("Potion Pack");
    Wait(0.3);
    Tap("craftButton");
    WaitFor("Make it?");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(std::tuple(Count(Jelly), Own().Gold()), std::tuple(12, 1000));
    Back();
    Wait(0.3);
    Back();
    Wait(0.3);
    EXPECT_FALSE(Sees("Potion Pack"));
}

TEST_F(MakingTest, WindowClosesWithoutWaitingForTheReply) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Jelly, 12}}});
    Visit(Mira);
    ChangeAnswer(Protocol::REQUEST_MAKE_ITEM, [](::User&, const GSObject&, GSObject&) { throw NoAnswer{}; });
    Tap("Potion Pack");
    Wait(0.3);
    Tap("craftButton");
    WaitFor("Make it?");
    Tap("OK");
    Wait(0.3);
    const auto isOpen = [] {
        return bool(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM_CRAFT_EQUIP));
    };
    EXPECT_TRUE(isOpen());
    OrvaneUIManager::Instance()->CloseAllUI();
    EXPECT_FALSE(isOpen());
}

TEST_F(MakingTest, AdvancedJobsCanMakeTheirFirstJobsItems) {
    Join({.job = 1});
    MakeData recipe{};
    const struct {
        int job, wanted;
        bool can;
    } cases[] = {{5, 1, true}, {6, 1, false}, {11, 4, true}, {4, 11, false}, {7, 7, true}, {10, 0, true}};
    for (const auto& each : cases) {
        Own().SetJob(JobBaseType{each.job});
        recipe.job_limit = static_cast<uint8_t>(each.wanted);
        EXPECT_EQ(MakeService::CheckJobAvailable(recipe), each.can) << each.job << " for " << each.wanted;
    }
}

} // namespace
