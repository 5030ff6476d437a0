/*
 * Checks the costume book as it is used from the bag: wearing a registered look and registering a
 * costume. The first test fills the book on the server before the player joins, then opens a
 * look's details from the list and wears it. The second starts with two equal hats, registers one
 * of them, and follows the messages up to the server's book. Both find the list through the open
 * bag window, so the bag must be opened first.
 */
#include "features/detail/CommonDetail.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/costume/CostumeBook.h"
#include "tests/support/FieldTest.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/lists/SlotListUI.h"

class LooksTest : public FieldTest {};

TEST_F(LooksTest, RegisteredLooksCanBePreviewedInTheBag) {
    constexpr auto hat = ItemBaseType::COSTUME_HELMET;
    Join({.more = [=](::User& user, OwnedCharacter&) {
        // Two looks are put into the book, which is why the list shows two entries later.
        user.account->Of<CostumeBook>().looks = {{{hat, 1}, {2, {}}}, {{hat, 28}, {}}};
    }});
    Wait(5);
    Window_Item_Inventory::Open(false, 0);
    Wait(0.3);
    const auto list = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM))->ListUI();
    Tap("Looks");
    Wait(0.5);
    EXPECT_EQ(list->CurTabType, TabType::COSTUME_BOOK);
    EXPECT_EQ(list->NowShowingItemCount, 2);
    EXPECT_FALSE(CanTap("bulkSellButton"));
    Picture("bag-looks");
    const auto panel = CommonDetail::Instance();
    // The slot is looked up once and tapped several times: the first tap opens the details, the
    // next closes them, and the third opens them again.
    const Target first(list->Object().GetInChildren<SlotListUI>()->SlotList()[0]);
    Tap(first);
    Wait(0.4); // a shorter pause would make a double tap
    EXPECT_TRUE(panel->IsShowing());
    Tap(first);
    Wait(0.4);
    EXPECT_FALSE(panel->IsShowing());
    Tap(first);
    Wait(0.2);
    EXPECT_FALSE(CostumeService::IsEquipedBookCostume(1, hat));
    Picture("bag-look");
    Tap("selectBtn");
    Wait(0.5);
    EXPECT_TRUE(CostumeService::IsEquipedBookCostume(1, hat));

    Own().CharItemInfo.OnConsume(); // as if something in the bag had changed, such as a lock
    Wait(0.2);
    // A change in the bag refreshes the list, which must still show the two looks instead of the
    // bag's items.
    EXPECT_EQ(list->NowShowingItemCount, 2);

    Tap(first);
    Wait(0.2);
    Tap("closeButton");
    Wait(0.2);
    EXPECT_FALSE(panel->IsShowing());

    Tap("Equipment");
    Wait(0.3);
    EXPECT_TRUE(CanTap("bulkSellButton"));
}

TEST_F(LooksTest, CostumeCanBeRegisteredFromTheBag) {
    constexpr int hat = 2221;
    Join({.items = {{hat}, {hat}}});
    Wait(5);
    Window_Item_Inventory::Open(false, 0);
    Wait(0.3);
    const auto list = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM))->ListUI();
    const auto chooseHat = [&] {
        Tap("Costumes");
        Wait(0.3);
        Tap(list->GetSlot(hat));
        Wait(0.3);
    };
    // Both hats are changed, because either of them may be the one behind the slot.
    const auto lock = [&](bool on) {
        for (const auto& each : Own().CharItemInfo.GetUserItems(hat)) each->SetLocked(on);
    };
    chooseHat();
    lock(true);
    Tap("Register");
    WaitFor("Unlock it first");
    Tap("OK");
    Wait(0.2);
    lock(false);

    // This tap opens the dialog with the progress, and the next tap on "Register" confirms it.
    Tap("Register");
    WaitFor("Registered 0 of 3");
    EXPECT_FALSE(Sees("in your book already"));
    Tap("Register");
    WaitFor("Beauty level up");
    Wait(1);
    picturesShowNotices = true;
    Picture("costume-beauty-level");
    EXPECT_FALSE(Sees("is in your costume book.")) << "this notice would cover what the new level gives";
    Tap("OK");
    WaitFor("is in your costume book.");
    Picture("costume-in-the-book");
    // Registering uses up one of the two hats; the other is needed for the second visit below.
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(hat), 1);
    OnServer([&](::User& user) {
        const auto& looks = user.account->Of<CostumeBook>().looks;
        ASSERT_EQ(looks.size(), 1u);
        EXPECT_EQ(looks.begin()->second.items.at(hat).count, 1);
    });

    Tap("Equipment");
    Wait(0.2);
    chooseHat();
    Tap("Register");
    WaitFor("Registered 1 of 3");
    EXPECT_TRUE(Sees("in your book already"));
    Picture("costume-register");
    // Cancelling must leave the last hat in the bag.
    Tap("Cancel");
    Wait(0.2);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(hat), 1);
}
