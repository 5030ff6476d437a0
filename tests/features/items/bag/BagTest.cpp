/*
 * Uses the bag as a player would and checks that client and server agree about the items. A test
 * joins with a given character, opens the bag, taps labels or slots, and looks at the result after
 * a pause. Some tests leave out the windows and send their requests through the item services with
 * a RequestGuard. The pauses matter, because replies and list updates arrive in later frames and
 * an early check would see the old state.
 */
#include "features/detail/CommonDetail.h"
#include "features/items/bag/ItemServices.h"
#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/account/Pay.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"

using testing::IsEmpty;

class BagTest : public FieldTest {
protected:
    static constexpr int OakSword = 1001, IronSword = 1002, Staff = 1003, Shield = 1201, Spear = 1006, Cap = 2001,
                         Vest = 2002, StrawHat = 2201, Potion = 3001, Chest = 3002, Jelly = 4001;
    using Item = std::shared_ptr<UserItemData>;

    ::Ref<ItemUI> Open() {
        Window_Item_Inventory::Open(false, 0);
        Wait(0.3);
        return As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
    }
    Item Owned(int id) { return Own().CharItemInfo.GetUserItem(id); }
    // Sends one request and returns its answer, which stays Lost if no reply comes in time. The
    // guard must live through the Wait, because the callback isn't run once its guard is gone, as
    // ReplyCountsAfterTheWindowIsGone checks.
    RequestGuard::Answer Ask(const std::function<void(RequestGuard&, Answered)>& ask) {
        RequestGuard::Answer answer{RequestGuard::Outcome::Lost};
        RequestGuard guard;
        ask(guard, [&](const RequestGuard::Answer& got) { answer = got; });
        Wait(0.2);
        return answer;
    }
    const ResultCode* Wear(int id) {
        return Ask([&](auto& guard, auto answered) { ItemEquipmentService::EquipItemReq(guard, Owned(id), answered); })
            .code;
    }
    void TakeOff(int id) {
        Ask([&](auto& guard, auto answered) { ItemEquipmentService::UnequipItemReq(guard, Owned(id), answered); });
    }
    /// Client and server must agree on which item is worn where.
    void ExpectTheSameOnTheServer() {
        OnServer([&](::User& user) {
            // The loop finds server items that the client lacks or shows in another state, and the
            // sizes compared afterwards reveal extra ones on the client. A position above
            // COS_INVEN means that the item is worn.
            for (const OwnedItem& item : PlayedBy(user).items) {
                const Item mirrored = Own().CharItemInfo.GetUserItemByTempKey(item.serial);
                ASSERT_TRUE(mirrored) << item.id;
                EXPECT_EQ(mirrored->IsEquipped(), item.position > ITEM_POS::COS_INVEN) << item.id;
            }
            EXPECT_EQ(PlayedBy(user).items.size(), Own().CharItemInfo.UserItemList().size());
        });
    }
};

TEST_F(BagTest, BagOpensFromTheMenuBesideTheCharacter) {
    Join({.job = 2, .level = 10, .items = {{IronSword}, {Cap, 1, ITEM_POS::HELMET}, {Vest, 1, ITEM_POS::ARMOR},
                                           {StrawHat}, {Chest, 2}, {Jelly, 30}}});
    Wait(5); // until the map's name has disappeared
    Tap("Menu");
    Wait(0.5);
    Tap("Bag");
    WaitFor("Default");
    Wait(1);
    Picture("bag");
    EXPECT_FALSE(SocialMotionDataManager::Instance()->m_bNeedToUpdate);
    // Fails only if Enchant is shown without Upgrade; it is fine if both are missing.
    EXPECT_FALSE(Sees("Enchant") && !Sees("Upgrade")); // these pages appear only once their features are unlocked
    const auto bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
    const auto list = bag->ListUI();
    EXPECT_EQ(list->NowShowingItemCount,
              std::ranges::count_if(Own().CharItemInfo.UserItemList(), &UserItemData::IsEquipment));
    Tap("Other");
    Wait(0.2);
    // The 30 jellies are one stack and count as a single item.
    EXPECT_EQ(list->NowShowingItemCount, 1);
    Tap("Costumes");
    Wait(0.2);
    Picture("bag-costumes");
    // The flags are set after the first tabs were shown. Leaving the list must clear them for the
    // cap and the jelly but not for the chest, as this test doesn't open the Supplies tab.
    Owned(Cap)->m_bNew = Owned(Jelly)->m_bNew = Owned(Chest)->m_bNew = true;
    Tap("Titles");
    Wait(0.5); // the titles are in the character sheet
    EXPECT_FALSE(Sees("My House")) << "the menu from which the bag was opened must stay closed";
    Picture("bag-titles");
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_CHARACTER_INFO));
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_ITEM));
    EXPECT_EQ(std::tuple(Owned(Cap)->m_bNew, Owned(Jelly)->m_bNew, Owned(Chest)->m_bNew),
              std::tuple(false, false, true));
}

TEST_F(BagTest, ItemListIsSortedAndUpdated) {
    Join({.items = {{IronSword}, {OakSword}, {Potion, 3}}});
    const auto bag = Open();
    const auto list = bag->ListUI();
    Tap("Default");
    Wait(0.1);
    Tap("Rarest");
    Wait(0.2);
    EXPECT_EQ(list->CurSortType, SortType::TIER);
    // The button now bears the name of the chosen order, so this tap opens the list of orders
    // again.
    Tap("Rarest");
    Wait(0.1);
    Back();
    EXPECT_TRUE(Sees("Rarest") && !Sees("Default")) << "the back key must close the list of orders, not the bag";
    const int before = list->NowShowingItemCount;
    list->GetSlot(IronSword); // fails if the sword isn't in the list
    OnServer([](::User& user) { Pay(user, {}); });
    Own().CharItemInfo.RemoveUserItemData(Owned(IronSword));
    EXPECT_EQ(list->NowShowingItemCount, before); // the list is updated only in the next frame
    Wait(0.1);
    EXPECT_EQ(list->NowShowingItemCount, before - 1);
    // A locked bag must ignore the back key. The label "Rarest" belongs to the open bag, so seeing
    // it shows that the bag wasn't closed.
    bag->isItemUILocked = true;
    Back();
    Wait(0.2);
    EXPECT_TRUE(Sees("Rarest"));
    bag->isItemUILocked = false;
    Tap("CloseButton");
    Wait(0.2);
    EXPECT_FALSE(Sees("Rarest"));
}

TEST_F(BagTest, FirstExpansionIsFreeThenCostsGold) {
    Join({.gold = 1000});
    Open();
    Tap("expansionButton");
    Tap("expansionButton"); // a double tap
    Wait(0.3);
    // The second tap must neither ask for payment nor expand the bag again: the count is 5, not
    // 10, and the gold is untouched.
    EXPECT_FALSE(Sees("more room"));
    EXPECT_EQ(Own().inven_count, 5);
    EXPECT_EQ(Own().Gold(), 1000);
    EXPECT_TRUE(Sees("00:30:00"));
    // The price depends on what is left of the 30 minutes. After 601 of 1800 seconds at most 1199
    // are left, which is two started units of 600 at 10 gold each. A few seconds less, and a third
    // unit could be charged.
    Wait(601);
    Tap("expansionButton");
    WaitFor("more room");
    Picture("bag-expansion");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Own().inven_count, 10);
    EXPECT_EQ(Own().Gold(), 980); // just under 20 minutes are left, charged as two units of ten minutes
    OnServer([](::User& user) {
        EXPECT_EQ(std::pair(PlayedBy(user).gold, PlayedBy(user).openedSlots), std::pair(980, short{10}));
    });
}

TEST_F(BagTest, EquipmentIsTheSameForClientServerAndOthers) {
    Join({.job = 2, .level = 10, .items = {{IronSword}, {Shield}, {Cap}, {StrawHat}}});
    // Another player nearby, who receives what the server tells others. Field "2" of these
    // messages holds the item's ID.
    FieldBot isa(server, {.name = "Isa"});
    Wait(0.2);
    EXPECT_EQ(Wear(IronSword), ResultCode::SUCCESS);
    EXPECT_EQ(Own().PrimaryWeapon(), IronSword);
    EXPECT_EQ(isa.Await(Protocol::RESULT_EQUIP_ITEM)->GetInt("2"), IronSword);
    for (const int id : {Shield, Cap, StrawHat}) EXPECT_EQ(Wear(id), ResultCode::SUCCESS) << id;
    ExpectTheSameOnTheServer();
    TakeOff(IronSword);
    EXPECT_EQ(Own().PrimaryWeapon(), 0);
    EXPECT_EQ(isa.Await(Protocol::RESULT_UNEQUIP_ITEM)->GetInt("2"), IronSword);
    ExpectTheSameOnTheServer();

    const Item cap = Owned(Cap); // the cap is destroyed while it is worn
    Ask([&](auto& guard, auto answered) { ItemDestroyService::DestroyItem(guard, cap, answered); });
    EXPECT_FALSE(Owned(Cap));
    ExpectTheSameOnTheServer();
}

TEST_F(BagTest, ItemCanBeWornLockedAndUsedFromItsDetails) {
    constexpr int homeScroll = 3102;
    Join({.job = 2, .level = 10, .items = {{IronSword}, {homeScroll, 2}}});
    Wait(5);
    const auto list = Open()->ListUI();
    const auto panel = CommonDetail::Instance();
    Tap(list->GetSlot(IronSword));
    Wait(0.3);
    Picture("bag-details");
    Tap("Equip");
    Wait(0.3);
    EXPECT_EQ(Own().PrimaryWeapon(), IronSword);
    EXPECT_FALSE(panel->IsShowing());

    Tap(list->GetSlot(IronSword));
    Wait(0.2);
    Tap("Take off");
    Wait(0.3);
    EXPECT_EQ(Own().PrimaryWeapon(), 0);
    Tap(list->GetSlot(IronSword));
    Wait(0.2);
    Tap(panel->GetButtonHandle(2).UIItem); // the button that locks the item
    // The second tap must not undo the first, or the sword would be unlocked again.
    Tap(panel->GetButtonHandle(2).UIItem); // a double tap
    Wait(0.2);
    EXPECT_EQ(Owned(IronSword)->isLocked(), true);
    WaitFor("locked");
    Tap(list->GetSlot(IronSword));
    Wait(0.2); // a second tap closes the details
    EXPECT_FALSE(panel->IsShowing());

    Tap("Supplies");
    Wait(0.3); // this tab lists the items that can be used
    Tap(list->GetSlot(homeScroll));
    Wait(0.3);
    Picture("bag-use");
    // Button 0 uses the scroll. As the use is refused, the details must still be open once the
    // message is gone.
    Tap(panel->GetButtonHandle(0).UIItem);
    WaitFor("You are there already");
    Tap("OK");
    Wait(0.2);
    EXPECT_TRUE(panel->IsShowing());
    // The first Back closes the details and leaves the bag open; the second closes the bag.
    for (const bool isBagOpen : {true, false}) { // the back key closes the frontmost window first
        Back();
        Wait(0.3);
        EXPECT_FALSE(panel->IsShowing());
        EXPECT_EQ(!!OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM), isBagOpen);
    }
}

TEST_F(BagTest, StackIsSoldAfterConfirmation) {
    Join({.gold = 10, .items = {{Jelly, 20}}});
    Wait(5);
    const auto list = Open()->ListUI();
    const auto panel = CommonDetail::Instance();
    Tap("Other");
    Wait(0.2);
    Tap(list->GetSlot(Jelly));
    Wait(0.2);
    // For the jelly, button 0 offers the sale. The whole stack goes at 2 gold each, which raises
    // the gold from 10 to 50.
    Tap(panel->GetButtonHandle(0).UIItem);
    WaitFor("Sell Slime Jelly");
    Picture("bag-sell");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), 10 + 20 * 2);
    EXPECT_FALSE(Owned(Jelly));
    EXPECT_FALSE(panel->IsShowing());
    ExpectTheSameOnTheServer();
}

TEST_F(BagTest, UnwearableItemsExplainWhy) {
    Join({.job = 2, .level = 1, .items = {{IronSword}, {Staff}}});
    // Watching starts before the first tap, so an empty list at the end shows that the client
    // refused by itself, without asking the server.
    const auto& sent = Watch(Protocol::REQUEST_EQUIP_ITEM);
    const auto list = Open()->ListUI();
    for (const auto& [id, why] : {std::pair(IronSword, "level 5"), std::pair(Staff, "Your job")}) {
        Tap(list->GetSlot(id));
        Wait(0.2);
        Tap("Equip");
        WaitFor(why);
        Tap("OK");
        Wait(0.2);
    }
    EXPECT_THAT(sent, IsEmpty());
}

TEST_F(BagTest, ServerRefusesUnwearableItems) {
    Join({.job = 2, .level = 1, .items = {{IronSword}, {Staff}, {Jelly}}});
    // These requests don't go through the window and its explanations. A low level has its own
    // code, whereas a wrong job and an item that can't be worn share NOT_VALUE.
    EXPECT_EQ(Wear(IronSword), ResultCode::LEVEL_CUT);
    EXPECT_EQ(Wear(Staff), ResultCode::NOT_VALUE);
    EXPECT_EQ(Wear(Jelly), ResultCode::NOT_VALUE);
    ExpectTheSameOnTheServer();
}

TEST_F(BagTest, ReplyCountsAfterTheWindowIsGone) {
    Join({.job = 2, .level = 10, .items = {{IronSword}}});
    {
        // The guard ends with this block, before the reply is handled. The callback must then not
        // run, yet the reply must still be applied to the player's items.
        RequestGuard guard;
        EXPECT_TRUE(ItemEquipmentService::EquipItemReq(guard, Owned(IronSword), [](auto&) { ADD_FAILURE(); }));
        EXPECT_FALSE(ItemEquipmentService::EquipItemReq(guard, Owned(IronSword))); // only one request at a time
    }
    Wait(0.2);
    EXPECT_TRUE(Owned(IronSword)->IsEquipped());
}
