#include "features/items/book/ItemBookUI.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/requests/Window_ItemBook_Detail.h"

namespace {

enum : int { FirstSword = 1041, SecretSword = 1044, Collar = 1045, SoulSword = 1033, Hat = 2201, Moss = 30301 };

struct ItemBookTest : FieldTest {
    ItemBookTest() {
        Join({.level = 10, .map = 102});
        Wait(4); // until the map's name has disappeared
    }
    void Open(int item, bool forced = false) {
        OrvaneUIManager::OpenUIControl(
            std::make_shared<Window_ItemBook_Detail>(ItemDataManager::Instance()->GetItemData(item), forced));
        Wait(0.3);
    }
    bool IsOpen(const UIControlType* type) { return OrvaneUIManager::FindUIControlByUIView(type) != nullptr; }
};

TEST_F(ItemBookTest, EveryTabAndAnItemsPageOpen) {
    Tap("Menu");
    Wait(0.3);
    Tap("Books");
    Wait(0.3);
    Tap("Item book");
    Wait(0.5);
    Tap("Knight");
    Wait(0.2);
    EXPECT_TRUE(Sees("Iron Sword"));
    Picture("itembook_swords");
    Tap("Shield");
    Wait(0.2);
    EXPECT_TRUE(Sees("Plank Shield"));
    Tap("Wizard");
    Wait(0.2);
    EXPECT_TRUE(Sees("Willow Staff")) << "another job starts at the first tab";
    Picture("itembook_four_tabs");
    const auto book = As<ItemBookUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEMBOOK));
    int panels = 0;
    for (const char* section : {"Warrior", "Explorer", "Armor", "Accessory", "Other"}) {
        Tap(Target("m_SideTapGroup/" + std::string(section == std::string("Explorer") ? "Archer" : section)));
        Wait(0.2);
        for (const char* tab : {"Tab1", "Tab2", "Tab3", "Tab4"}) {
            if (!CanTap(tab)) continue;
            Tap(tab);
            Wait(0.1);
            panels += std::ssize(book->ItemSlotPanelList());
        }
        Picture("itembook_" + std::string(section));
    }
    EXPECT_GT(panels, 10);
    Tap("m_MainTapGroup/Tab1");
    Wait(0.2);
    Tap(Target("CommonSlotUI").Nth(0));
    Wait(0.3);
    EXPECT_EQ(Read("nameText"), "Dry Moss");
    Tap("CloseButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("Gems"));
}

TEST_F(ItemBookTest, ItemPageOffersOnlyGradesShownInTheBook) {
    Open(FirstSword);
    EXPECT_EQ(Read("optionValueText"), "+13");
    EXPECT_FALSE(CanTap("makeButton"));
    Tap("grade/PlusButton");
    Tap("grade/PlusButton");
    Tap("grade/PlusButton");
    Wait(0.1);
    EXPECT_EQ(Read("grade/valueText"), "3") << "the fourth grade isn't shown in the book";
    EXPECT_EQ(Read("optionValueText"), "+34");
    for (int i = 0; i < 11; i++) Tap("enchant/PlusButton");
    EXPECT_EQ(Read("enchant/valueText"), "+10");
    EXPECT_GT(Read("optionValueText"), "+34");
    Picture("itembook_equipment");
    Tap("CloseButton");
    Wait(0.3);

    Open(SecretSword);
    EXPECT_FALSE(IsOpen(UIControlType::WINDOW_ITEMBOOK_DETAIL)) << "an item that the book doesn't show has no page";
    Open(SecretSword, true);
    EXPECT_EQ(Read("grade/valueText"), "4");
}

TEST_F(ItemBookTest, PlacesAreShownBelowThePageInPortrait) {
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Open(FirstSword);
    const float alone = PlaceOf("placeButton").y;
    Tap("placeButton");
    Wait(0.3);
    Picture("itembook_places_upright");
    Tap("grade/PlusButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("Root Cellar"));
    Tap("PlaceDetailPopup/CloseButton");
    Wait(0.3);
    EXPECT_EQ(PlaceOf("placeButton").y, alone);
    UseScreen(720, 960); // a tablet
    Wait(0.3);
    Tap("placeButton");
    Wait(0.3);
    Picture("itembook_places_tablet"); // both windows are fully visible
}

TEST_F(ItemBookTest, SideWindowsFollowTheSelectedGrade) {
    Open(FirstSword);
    Tap("placeButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("Willow Meadow"));
    Picture("itembook_places");
    Tap("grade/PlusButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("Root Cellar"));
    Tap("makeButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("Iron Ore"));
    EXPECT_FALSE(IsOpen(UIControlType::WINDOW_PLACE_DETAIL));
    Picture("itembook_recipe");
    Tap("grade/PlusButton");
    Wait(0.3);
    EXPECT_FALSE(IsOpen(UIControlType::WINDOW_MAKE_DETAIL)) << "the third grade can't be crafted";
    Tap("placeButton");
    Wait(0.3);
    Back();
    Wait(0.3);
    EXPECT_FALSE(IsOpen(UIControlType::WINDOW_PLACE_DETAIL));
    Tap("placeButton");
    Wait(0.3);
    EXPECT_TRUE(IsOpen(UIControlType::WINDOW_PLACE_DETAIL)) << "the window opens again";
}

TEST_F(ItemBookTest, EveryKindOfItemHasItsLayout) {
    Open(SoulSword);
    Tap("optionButton");
    Wait(0.3);
    Picture("itembook_soul");
    Back();
    Wait(0.3);
    Tap("CloseButton");
    Wait(0.3);
    Open(Hat);
    EXPECT_FALSE(Sees("Enchant"));
    EXPECT_TRUE(CanTap("optionButton"));
    Picture("itembook_costume");
    Tap("CloseButton");
    Wait(0.3);
    Open(Moss);
    EXPECT_FALSE(Sees("Grade"));
    Picture("itembook_other");
    Tap("CloseButton");
    Wait(0.3);
    Open(Collar);
    Tap("enchant/PlusButton");
    EXPECT_EQ(Read("enchant/valueText"), "+0") << "pet equipment can't be enchanted";
}

TEST_F(ItemBookTest, BookMenuOpensEachBook) {
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BOOK_SELECT);
    Wait(0.3);
    Picture("bookselect");
    Tap("ItemBook/Open");
    Wait(0.3);
    EXPECT_TRUE(IsOpen(UIControlType::WINDOW_ITEMBOOK));
    Back();
    Wait(0.3);
    Tap("PetBook/Open");
    Wait(0.3);
    EXPECT_TRUE(IsOpen(UIControlType::GAME_POPUP_PET_BOOK));
}

} // namespace
