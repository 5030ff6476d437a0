/*
 * Checks the sale of several marked items at once, first from the bag and then in a plain list
 * that is opened by itself. Tests mark slots by tapping them, read the number of marks or the
 * total price, and confirm with OK. The first two let the server decide and compare item counts
 * afterwards. The last one replaces the sale with a callback that records the serials, and it ends
 * the sale itself.
 */
#include "engine/Template.h"
#include "features/items/bag/sale/BulkSellFilterPopup2.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"

using testing::ElementsAre;

class BulkSaleTest : public FieldTest {
protected:
    static constexpr int OakSword = 1001, IronSword = 1002, Cap = 2001, Jelly = 4001;
    int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }
    ::Ref<CommonSlot> SlotOf(int id) {
        // An item can appear in several slots, so this takes the first one in the list that can be
        // tapped. Null means that there is none.
        for (const auto& slot : Scene::FindAll<CommonSlot>())
            if (slot->m_Data_Item && slot->m_Data_Item->m_nItemId() == id && CanTap(slot) &&
                slot->Object().Parent()->name == "contentContainer") // not the slot in the details
                return slot;
        return nullptr;
    }
};

TEST_F(BulkSaleTest, MarksAreClearedAfterARefusedSale) {
    Join({.job = 2, .gold = 0, .items = {{OakSword}, {OakSword}, {Jelly, 20}}});
    Wait(5);
    Window_Item_Inventory::Open(false, 0);
    Wait(0.3);
    Tap("bulkSellButton");
    Wait(0.5);
    Tap(SlotOf(Jelly));
    Tap(SlotOf(OakSword));
    Wait(0.1);
    // The client still offers 20 jellies while the server has 19. This one mismatch must refuse
    // the whole sale, including the sword.
    OnServer([](::User& user) { // now the client's number is outdated
        for (OwnedItem& item : PlayedBy(user).items)
            if (item.id == Jelly) item.count = 19;
    });
    Tap("Sell");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(std::pair(Count(OakSword), Count(Jelly)), std::pair(2, 20))
        << "nothing is sold: one of the swords is worn, and the rest was refused";
    Tap("OK");
    WaitFor("Marked 0");
}

TEST_F(BulkSaleTest, MarkedItemsAreSoldTogetherAndCanBeBoughtBack) {
    Join({.job = 2, .gold = 0, .items = {{OakSword}, {OakSword}, {IronSword}, {Cap}, {Jelly, 20}}});
    Wait(5);
    Window_Item_Inventory::Open(false, 0);
    Wait(0.3);
    Tap("bulkSellButton");
    Wait(0.5);
    Picture("bulk-sale");
    Tap(SlotOf(Jelly));
    // The second tap must not remove the mark, so 20 jellies at 2 gold still make 40. The separate
    // tap after the pause does remove it.
    Tap(SlotOf(Jelly)); // a double tap
    Wait(0.3);
    Picture("bulk-sale-marked", {"Choice"}); // covered by the details
    WaitFor("Marked 1");
    EXPECT_EQ(Read("TotalPrice"), "40");
    Tap(SlotOf(Jelly));
    Wait(0.1);
    WaitFor("Marked 0");

    Tap("Mark these");
    Wait(0.2); // marks all gear of grade N
    Tap("Sell");
    Tap("OK");
    Wait(0.5);
    // Two were owned and the worn one is kept, so a single sword is sold and can be bought back
    // below.
    EXPECT_EQ(Count(OakSword), 1);
    EXPECT_EQ(std::tuple(Count(Cap), Count(IronSword), Count(Jelly)), std::tuple(1, 1, 20))
        << "the only cap is kept, as the character wears none";
    const int gold = Own().Gold();
    EXPECT_GT(gold, 0);
    OnServer([&](::User& user) { EXPECT_EQ(PlayedBy(user).gold, gold); });

    Tap("Sold items");
    Wait(0.5);
    Picture("bulk-buy-back");
    Tap(Target("buyBtn").Nth(0));
    Wait(0.5);
    EXPECT_LT(Own().Gold(), gold);
    EXPECT_EQ(Count(OakSword), 2);
}

TEST_F(BulkSaleTest, PlainListSellsItemsInTheOrderOfMarking) {
    Join({.job = 2, .items = {{OakSword}, {IronSword}, {Jelly, 20}}});
    Wait(5);
    std::vector<int64_t> sold;
    std::function<void()> done;
    bool hasClosed = false;
    const auto request =
        std::make_shared<Popup_Bulk_Sell_Filter2>(E_BULK_SELL_TYPE::ITEM, [&](const auto& serials, auto then) {
            sold = serials;
            done = then;
        });
    request->cancelDelegate = [&] { hasClosed = true; };
    const auto original = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI,
                                                                                     "BulkSellFilterPopup2");
    // The window is created without OpenUIControl, so its type and its request have to be set by
    // hand.
    const auto window = Instantiate(original, &OrvaneUIManager::Instance()->Object())->Get<OrvaneUIControl>();
    window->UIType = UIControlType::GAME_POPUP_BULK_SELL;
    window->Init(request, true);
    Wait(0.2);

    Tap("AllSell");
    WaitFor("Mark what you want");
    Tap("OK");
    Wait(0.1);
    Tap(SlotOf(IronSword));
    Tap(SlotOf(OakSword));
    Tap(SlotOf(Jelly));
    Wait(0.1);
    // The oak sword costs 20, as unmarking it leaves 160. With 40 for the jellies, 120 remain for
    // the iron sword.
    EXPECT_EQ(Read("TotalPrice"), "180");
    Picture("bulk-list");
    Tap(SlotOf(OakSword));
    Wait(0.1);
    EXPECT_EQ(Read("TotalPrice"), "160");
    Tap("AllSell");
    WaitFor("Sell this?");
    Tap("OK");
    Wait(0.1);
    const auto serial = [&](int id) { return Own().CharItemInfo.GetUserItem(id)->m_nNo; };
    // The oak sword was unmarked, so the other two remain, in the order in which they were tapped.
    EXPECT_THAT(sold, ElementsAre(serial(IronSword), serial(Jelly)));
    done();
    Wait(0.1);
    EXPECT_EQ(Read("TotalPrice"), "0");
    Tap("CloseButton");
    Wait(0.1);
    EXPECT_TRUE(hasClosed);
    done(); // the reply comes after the window was closed
}
