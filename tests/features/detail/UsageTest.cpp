#include "features/detail/ItemUsages.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "tests/features/detail/DetailWorld.h"
#include "tests/user/PlayingCharacter.h"

namespace {

class ItemUsageTest : public DetailWorld<PlayingCharacter> {
protected:
    void Show(int id) {
        CommonDetailViewSetting setting;
        setting.showUsage = true;
        Panel().Show(Own(id), setting, {});
    }
    static bool Leads(const char* button) { return Part(button).Find("enabledImage")->ActiveSelf(); }
};

TEST_F(ItemUsageTest, ButtonsShowHowAnItemCanBeUsed) {
    const struct {
        int id;
        const char* uses;
    } cases[] = {{4001, "material bingo "},
                 {30401, "bingo monsterBook "},
                 {1002, "crafting "},
                 {3005, "material bingo "},
                 {1001, ""}};
    for (const auto& each : cases) {
        Show(each.id);
        std::string uses;
        for (const std::string use : {"material", "crafting", "bingo", "monsterBook"})
            if (Leads((use + "Button").c_str())) uses += use + " ";
        EXPECT_EQ(uses, each.uses) << each.id;
    }
    Tap("materialButton"); // the button is disabled
    EXPECT_FALSE(Sees("made into"));
}

TEST_F(ItemUsageTest, IdenticalPotionsAreListedOnce) {
    Change(OrvaneDataManager::makeDataManager,
           "DELETE FROM MakeData; " +
               Insert("MakeData", "make_id, make_type, item_id_0, item_size_0, object_type, object_id, object_size",
                      "(901, 0, 4002, 1, 5, 0, 10), (902, 0, 4002, 2, 5, 0, 10), (903, 0, 4002, 1, 5, 0, 20), "
                      "(904, 0, 4002, 1, 2, 1001, 1), (905, 0, 4002, 1, 2, 1001, 1), (906, 7, 4002, 1, 2, 1003, 1)"));
    std::string made;
    for (const GiftData& each : ItemsCraftedFrom(4002))
        made += std::to_string(each.gift) + "x" + std::to_string(each.item_count) + " ";
    EXPECT_EQ(made, "0x10 0x20 1001x1 1001x1 ");

    for (int i = 0; i < 2; i++) { // the second time must show the same items
        Show(4002);
        Tap("materialButton");
        EXPECT_EQ(Part("craftableItems").ChildCount(), 4);
        if (i == 0) Picture("detail_makes", {"Host", "Back", "closeButton", "iconGO", "OtherTabs", "Pages", "Buttons"});
        Tap("craftableItemListPopup/CloseButton");
        EXPECT_FALSE(Sees("made into"));
    }
    Tap("materialButton");
    Panel().Hide();
    Show(4002);
    EXPECT_FALSE(Sees("made into"));
}

} // namespace
