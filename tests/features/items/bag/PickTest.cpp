/*
 * Checks two popups: one in which an item is picked from the bag, and one in which a number of
 * items is chosen. Each is opened with a CreateData request that holds its settings and a callback
 * under named keys. The tests tap the popup's slots or buttons and compare what the callback has
 * collected. The popups only report a choice, so several choices can be made while one stays open.
 */
#include "features/items/bag/pick/ItemSelectionUI.h"
#include "features/items/bag/pick/PopupInventoryListUI.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair;

class PickTest : public FieldTest {
protected:
    static constexpr int Sword = 1002, Jelly = 4001;
    using Item = CommonSlot::Item;

    ::Ref<PopupInventoryListUI> Open(std::vector<int> ids, std::vector<int64_t> taken,
                                     PopupInventoryListUI::ViewSetting look = {}) {
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVENTORY_LIST);
        request->Put("showItems", std::move(ids));
        request->Put("alreadySelectedUserItems", std::move(taken));
        request->Put("VIEW_SETTING", look);
        request->Put("OnSelectItem", PopupInventoryListUI::OnSelect([this](Item item) { picked.push_back(item); }));
        const auto popup = As<PopupInventoryListUI>(OrvaneUIManager::OpenUIControl(request));
        Wait(0.2);
        return popup;
    }
    std::vector<Item> picked;
};

TEST_F(PickTest, ItemCanBePickedFromTheBag) {
    Join({.items = {{Sword}, {Sword}, {Jelly, 20}, {3001, 5}}});
    Wait(5); // until the map's name has disappeared
    const auto swords = Own().CharItemInfo.GetUserItems(Sword);
    swords[1]->m_nGrindingCount = 1;
    // Four stacks are owned, but two slots are expected: the first sword is already taken and item
    // 3001 isn't asked for. The remaining sword counts as improved, because its m_nGrindingCount
    // was set to 1.
    const auto popup = Open({Sword, Jelly}, {swords[0]->m_nNo});
    ASSERT_EQ(popup->ItemSlots().size(), 2u);
    Tap(popup->ItemSlots()[0]);
    WaitFor("improved");
    Tap("Cancel");
    Wait(0.2);
    // Cancelling the question reports nothing, but the sword stays selected in the list, so it can
    // be tapped again and confirmed.
    EXPECT_THAT(picked, IsEmpty());
    EXPECT_TRUE(popup->ItemSlots()[0]->m_bSelect());
    EXPECT_EQ(popup->CurrentSelectedItem, swords[1]);
    Tap(popup->ItemSlots()[0]);
    WaitFor("improved");
    Tap("OK");
    Wait(0.2);
    // The jelly isn't improved, so it is reported at once without a question, and it takes the
    // selection from the sword.
    Tap(popup->ItemSlots()[1]);
    EXPECT_THAT(picked, ElementsAre(swords[1], Own().CharItemInfo.GetUserItem(Jelly)));
    EXPECT_FALSE(popup->ItemSlots()[0]->m_bSelect());
    Picture("pick-from-bag");

    Own().CharItemInfo.RemoveUserItemData(swords[1]);
    // The open popup must rebuild its slots during this call, as the next check doesn't wait for a
    // frame.
    Hub().OnPlayerItemAchieve();
    EXPECT_EQ(popup->ItemSlots().size(), 1u);
    Back();
    Wait(0.2);
    EXPECT_FALSE(Sees("Items"));
}

TEST_F(PickTest, EmptyListExplainsItselfAndCanStayOpen) {
    Join();
    Wait(5);
    Open({Jelly}, {}, {.showCloseButton = false, .ignoreBackButton = true});
    EXPECT_TRUE(Sees("nothing here fits"));
    EXPECT_FALSE(CanTap("CloseButton"));
    Picture("pick-nothing");
    Back();
    Wait(0.2);
    EXPECT_TRUE(Sees("nothing here fits"));
}

TEST_F(PickTest, CountIsChosenByTappingOrHolding) {
    Join({.items = {{Jelly, 40}}});
    Wait(5); // until the map's name has disappeared
    std::vector<std::pair<bool, int>> told;
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_ITEM_SELECTION_UI);
    request->Put("item", Own().CharItemInfo.GetUserItem(Jelly));
    // The useful number is 30 although 40 are owned. The max button stops at 30, while the plus
    // button can go on to 40.
    request->Put("MaxCountManager", std::function([](int id) { return id == Jelly ? 30 : 0; }));
    request->Put("UILabel", "How many?");
    request->Put("SUIEH",
                 ItemSelectionUI::Handler([&](Item item, int count) { told.emplace_back(item != nullptr, count); }));
    const auto popup = OrvaneUIManager::OpenUIControl(request);
    const auto count = [this] { return Read("selectedCountText"); };
    Tap("minusButton");
    EXPECT_EQ(count(), "0");
    Tap("plusButton");
    Tap("plusButton");
    EXPECT_EQ(count(), "2");
    Tap("maxButton");
    EXPECT_EQ(count(), "30");
    Picture("pick-count");
    Hold("plusButton", 3); // beyond the useful number, up to what the player owns
    EXPECT_EQ(count(), "40");
    // Such a short hold counts as one step, from 40 to 39, whereas the long hold above repeats and
    // covers ten.
    Hold("minusButton", 0.4);
    EXPECT_EQ(count(), "39");
    Tap("submitButton");
    Tap("CloseButton");
    // Submitting reports the item with its count, and closing reports null with 0. The popup is
    // still active after both, so closing it is left to the caller.
    EXPECT_THAT(told, ElementsAre(Pair(true, 39), Pair(false, 0)));
    EXPECT_TRUE(popup && popup->IsActive());
}
