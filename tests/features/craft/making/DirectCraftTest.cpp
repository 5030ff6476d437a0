#include "features/craft/direct/DirectCraftButtons.h"
#include "features/craft/direct/DirectCraftUI.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "tests/features/craft/making/MakingTest.h"

using testing::IsEmpty;

namespace {

class DirectCraftTest : public MakingTest {
protected:
    const std::vector<std::string> BehindPopup{"Book", "Page", "Purse", "CloseButton"};
    void Open() {
        Wait(5); // until the map's name has disappeared
        Tap("Menu");
        Wait(0.3);
        Tap("Craft");
        Wait(0.5);
    }
    void Craft() {
        Tap("craftButton");
        WaitFor("Make it?");
        Tap("OK");
    }
};

TEST_F(DirectCraftTest, MakesOneOrSeveralItemsInARow) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Jelly, 36}}});
    Open();
    Tap("Potion Pack");
    Wait(0.2);
    Picture("direct-craft");
    Craft();
    WaitFor("is ready");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(std::tuple(Count(Potion), Count(Jelly), Own().Gold()), std::tuple(1, 28, 800));

    Tap("countButton");
    Wait(0.2);
    Picture("direct-craft-pad", BehindPopup);
    Back(); // closes only the number pad
    Wait(0.2);
    Tap("countButton");
    Wait(0.2);
    Tap("backButton");
    Tap("key3");
    Tap("okButton");
    Wait(0.2);
    EXPECT_EQ(Read("countButton"), "3");
    Craft();
    Wait(1);
    EXPECT_TRUE(Sees("Making number 1 of 3"));
    Picture("direct-craft-run", BehindPopup);
    WaitFor("Making number 2 of 3");
    Wait(3);
    WaitFor("3 made");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(std::tuple(Count(Potion), Count(Jelly), Own().Gold()), std::tuple(4, 4, 200));
    ExpectTheSameOnTheServer();

    Tap("craftButton");
    WaitFor("You can't make that yet");
    Tap("OK");
    Wait(0.3);
    Back();
    Wait(0.3);
    EXPECT_THAT(Scene::FindAll<DirectCraftUI>(), IsEmpty());
}

TEST_F(DirectCraftTest, CraftingEndsWhenCancelledOrRefused) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Jelly, 36}}});
    Open();
    Tap("Potion Pack");
    Tap("plus");
    Tap("plus");
    Wait(0.2);
    Craft();
    Wait(1);
    Tap("cancelCraftButton");
    WaitFor("0 made");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Count(Jelly), 36);

    Craft();
    Wait(1);
    Back(); // ends only the crafting
    WaitFor("0 made");
    Tap("OK");
    Wait(0.3);

    Craft();
    WaitFor("Making number 2 of 3");
    ChangeAnswer(Protocol::REQUEST_MAKE_ITEM,
                 [](::User&, const GSObject&, GSObject&) { throw Refused{ResultCode::NOT_VALUE}; });
    Wait(3);
    EXPECT_EQ(std::tuple(Count(Potion), Count(Jelly), Own().Gold()), std::tuple(1, 28, 800));
    while (Sees("OK")) {
        Tap("OK");
        Wait(0.3);
    }
    EXPECT_TRUE(CanTap("craftButton"));
}

/// There is one request for each piece, and none of them may block the input.
TEST_F(DirectCraftTest, CraftingCanBeCancelledDuringASlowReply) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Jelly, 36}}});
    Open();
    Tap("Potion Pack");
    Tap("plus");
    Tap("plus");
    Wait(0.2);
    Craft();
    WaitFor("Making number 1 of 3");
    OnServer([](::User& user) { user.Lag(); });
    Wait(3);
    EXPECT_FALSE(Masked());
    Tap("cancelCraftButton");
    Wait(0.2);
    OnServer([](::User& user) { user.CatchUp(); });
    WaitFor("1 made");
    Tap("OK");
    Wait(4);
    EXPECT_EQ(std::tuple(Count(Potion), Count(Jelly)), std::tuple(1, 28));
    ExpectTheSameOnTheServer();
}

TEST_F(DirectCraftTest, LostConnectionEndsCrafting) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Jelly, 36}}});
    Open();
    Tap("Potion Pack");
    Tap("plus");
    Tap("plus");
    Wait(0.2);
    Craft();
    WaitFor("Making number 2 of 3");
    LoseConnection();
    UntilPlaying(101);
    Wait(1);
    const int made = Count(Potion);
    Wait(6);
    EXPECT_EQ(Count(Potion), made);
    EXPECT_LT(made, 4);
    ExpectTheSameOnTheServer();
}

TEST_F(DirectCraftTest, TabsFilterMaterialGroupsAndLimits) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Ore, 3}, {Cap}, {Twig, 20}}});
    Open();
    Tap("Equipment");
    Wait(0.2);
    EXPECT_TRUE(Sees("Iron Sword"));
    Tap("Iron Sword");
    Wait(0.2);
    Tap("Filter");
    Wait(0.2);
    Back();
    Wait(0.2);
    EXPECT_EQ(WhyNot("countButton"), "") << "the selected recipe is still selected";
    Tap("Filter");
    Wait(0.2);
    Picture("direct-craft-filter", BehindPopup);
    Tap("craftableCheck");
    Tap("FilterDone");
    Wait(0.2);
    EXPECT_TRUE(Sees("Nothing here can be made"));

    Tap("Accessory");
    Wait(0.2);
    Tap("Copper Ring");
    Wait(0.2);
    EXPECT_FALSE(CanTap("countButton")); // the player must first choose an item for each group
    EXPECT_TRUE(Sees("0/1"));
    Tap("M2/CommonSlotUI");
    Wait(0.3);
    Tap(Target("Candidates/CommonSlotUI").Nth(0));
    Wait(0.3);
    Picture("direct-craft-candidate", {"Page", "makeInfoPanel"}); // covered by the item's details
    Tap("Choose");
    Wait(0.3);
    EXPECT_TRUE(Sees("1/1"));
    Picture("direct-craft-group");
    Craft();
    WaitFor("is ready");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(std::tuple(Count(Ring), Count(Cap), Count(Ore)), std::tuple(1, 0, 0));
    EXPECT_FALSE(Sees("Copper Ring")); // now hidden by the filter

    Tap("Hats");
    Wait(0.2);
    Tap("Straw Hat");
    Tap("plus");
    Tap("plus");
    Wait(0.2);
    EXPECT_EQ(Read("countButton"), "2"); // this recipe is limited to two pieces
    Picture("direct-craft-limited");
    Craft();
    Wait(6);
    WaitFor("2 made");
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(Sees("Limit reached"));
    Tap("craftButton");
    WaitFor("as many as you may");
    Tap("OK");
    ExpectTheSameOnTheServer();
}

TEST_F(DirectCraftTest, EmptyMaterialGroupNamesTheNeededItems) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Ore, 3}}});
    Open();
    Tap("Equipment");
    Wait(0.2);
    Tap("Accessory");
    Wait(0.2);
    Tap("Copper Ring");
    Wait(0.2);
    Tap("M2/CommonSlotUI");
    Wait(0.3);
    EXPECT_TRUE(Sees("Any Leather Armour"));
    EXPECT_FALSE(CanTap("Candidates"));
    Picture("direct-craft-missing");
}

TEST_F(DirectCraftTest, QuestOpensItsRecipe) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{Jelly, 8}}, .more = With({{SUB_1, 8451}})});
    Wait(5);
    Tap("[Side] Potion to Go");
    Wait(0.5);
    Picture("direct-craft-quest");
    EXPECT_TRUE(CanTap("countButton")); // the recipe is already selected
    Tap("Equipment");
    Wait(0.2);
    Picture("direct-craft-mark");
    Tap("Food");
    Wait(0.2);
    Tap("Potion Pack");
    Wait(0.2);
    Craft();
    WaitFor("is ready");
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(Held(SUB_1)->isCompleteQuestCount_01());
}

TEST_F(DirectCraftTest, FilterFindsCraftableRecipesAndBetterEquipment) {
    Join({.job = 2, .level = 1, .gold = 1000, .items = {{Ore, 3}, {Cap}, {1033, 1, ITEM_POS::WEAPON}}});
    MakeData ring = *MakeDataManager::Instance()->GetMakeDataToUpgrade(63);
    EXPECT_FALSE(DirectCraftUI::Passes(ring, {.showCraftable = true})); // the level is too low
    ring.level_limit = 1;
    EXPECT_TRUE(DirectCraftUI::Passes(ring, {.showCraftable = true, .showHigherTier = true}));
    ring.consume_gold = 1001;
    EXPECT_FALSE(DirectCraftUI::Passes(ring, {.showCraftable = true}));
    EXPECT_TRUE(DirectCraftUI::Passes(ring, {}));

    constexpr int betterSword = 1033;
    const auto makes = [](int id) {
        MakeData recipe = *MakeDataManager::Instance()->GetMakeDataToUpgrade(62);
        recipe.object_id = id;
        return DirectCraftUI::Passes(recipe, {.showHigherTier = true});
    };
    EXPECT_FALSE(makes(IronSword));
    EXPECT_TRUE(makes(betterSword));
    EXPECT_TRUE(makes(Potion));
}

TEST_F(DirectCraftTest, TimeLeftIsShownInTheLargestUnit) {
    const DateTime now(2026, 1, 1);
    const struct {
        double hours;
        const char* text;
    } cases[] = {{30, "1 d left"}, {5.4, "5 h left"}, {0.84, "50 min left"}, {-1, ""}};
    for (const auto& each : cases)
        EXPECT_EQ(DirectCraftUIItemButton::RemainingTime(now.AddMilliseconds(each.hours * 3600000) - now), each.text);
}

} // namespace
