#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/bag/Window_Item_Inventory.h"
#include "features/items/use/panel/CommonDetail.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/lists/SlotListUI.h"
#include "sample/server/costume/CostumeBook.h"
#include "tests/support/FieldTest.h"

class LooksTest : public FieldTest {};

TEST_F(LooksTest, TheRegisteredLooksArePreviewedFromTheBag) {
    constexpr auto hat = ItemBaseType::COSTUME_HELMET;
    Join({.more = [=](::User& user, OwnedCharacter&) {
        user.account->Of<CostumeBook>().looks = {{{hat, 1}, {2, {}}}, {{hat, 28}, {}}};
    }});
    Wait(5);
    Window_Item_Inventory::Open(false, 0), Wait(0.3);
    const auto list = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM))->ListUI();
    Tap("Looks"), Wait(0.5);
    EXPECT_EQ(list->CurTabType, TabType::COSTUME_BOOK);
    EXPECT_EQ(list->NowShowingItemCount, 2);
    EXPECT_FALSE(CanTap("bulkSellButton"));
    Picture("bag-looks");
    const auto panel = OrvaneUIManager::Instance()->CommonDetail();
    const Target first(list->Object().GetInChildren<SlotListUI>()->SlotList()[0]);
    Tap(first), Wait(0.2);
    EXPECT_TRUE(panel->IsShowing());
    Tap(first), Wait(0.2);
    EXPECT_FALSE(panel->IsShowing());

    Tap("Gear"), Wait(0.3);
    EXPECT_TRUE(CanTap("bulkSellButton"));
}
