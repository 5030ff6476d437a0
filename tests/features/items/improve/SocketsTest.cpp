/*
 * Covers the sockets of items and the supplies that change options, empty sockets or restore worn
 * items, from the taps in the bag to the state that client and server end up with. Most tests join
 * with chosen items, open the bag, pick an item and confirm, then compare the client's
 * UserItemData, and in places the server's OwnedItem, with what is expected. Where chance decides,
 * the server's outcome is set before the tap that uses it. Pauses between taps are part of the
 * sequence, as windows and replies need time to arrive. A few tests call the service, the popup or
 * the animation directly instead.
 */
#include "engine/Json.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/detail/CommonDetail.h"
#include "features/items/EffectWindows.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/improve/changers/OptionChangerUI.h"
#include "features/items/improve/puzzle/CommonPopupItemEnchant.h"
#include "features/items/improve/puzzle/Item_Detail_Equipment_Puzzle.h"
#include "features/items/improve/puzzle/Item_Detail_PuzzleEnchant.h"
#include "features/items/improve/puzzle/PuzzleService.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Pay.h"
#include "sample/server/improve/Forging.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"

using testing::IsEmpty;

namespace {

class SocketsTest : public FieldTest {
protected:
    static constexpr int IronSword = 1002, Cap = 2001, Ruby = 3003, Sapphire = 3301, CutRuby = 3311, Die = 3303,
                         Dart = 3304, Wash = 3305, Drops = 3306, Salt = 3307;
    using Item = std::shared_ptr<UserItemData>;

    // Looks the item up afresh on each call. A null result means that none is left, and some tests
    // check for just that.
    Item Owned(int id) { return Own().CharItemInfo.GetUserItem(id); }
    ::Ref<SceneObject> SlotOf(const SceneObject& parent, int id) {
        // The search stays below `parent` because the bag behind may show the same item. A slot
        // can carry an owned item or only the table's data, so the second is tried when the first
        // is missing.
        for (const auto& slot : parent.GetAllInChildren<CommonSlot>()) {
            const auto shown = std::dynamic_pointer_cast<UserItemSlot>(slot->m_ShowableData);
            const auto item = shown ? shown->ItemData : slot->m_Data_Item;
            if (item && item->m_nItemId() == id) return &slot->Object();
        }
        return nullptr;
    }
    // Also sets `bag`, so tests that use the bag's list afterwards have to call this first.
    void OpenDetails(int id) {
        Wait(5); // until the map's name has disappeared
        Window_Item_Inventory::Open(false, 0);
        Wait(0.5);
        bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
        Tap(bag->ListUI()->GetSlot(id));
        Wait(0.3);
    }
    // Fixes the server's roll before an upgrade is sent. With the 90% shown in the first test, 0
    // succeeds and 9999 breaks the piece.
    void SetOutcome(int roll) {
        OnServer([=](::User& user) { user.world.Of<Forging>().outcome = roll; });
    }
    // the list of pieces covers the bag's list on purpose
    const std::vector<std::string> Covered{"Item_Inventory_ListUI"};
    ::Ref<ItemUI> bag;
};

TEST_F(SocketsTest, PieceUpgradesASocketOrBreaks) {
    Join({.job = 2, .level = 10, .items = {{IronSword, 1, ITEM_POS::WEAPON}, {Ruby, 5}, {CutRuby, 2}, {Sapphire, 2}}});
    OpenDetails(IronSword);
    Picture("socket-details");
    Tap("Sockets");
    Wait(0.3);
    // This reference is used until the end of the test, even after a visit to the details page, so
    // the list has to remain the same object.
    const SceneObject& list = Scene::FindAll<Item_Detail_PuzzleEnchant_ListUI>().at(0)->Object();
    EXPECT_FALSE(SlotOf(list, Sapphire)); // this piece is for armour
    Picture("socket-none-picked", Covered);
    // Nothing is picked yet, so there is nothing to send.
    EXPECT_FALSE(CanTap("enchantButton"));
    Tap(SlotOf(list, Ruby));
    Wait(0.2);
    Picture("socket-page", Covered);
    EXPECT_TRUE(Sees("90%"));
    SetOutcome(0);
    Tap("enchantButton");
    Wait(0.4);
    Picture("socket-sparks");
    // Cuts the sparks short; the result must still appear.
    Back();
    Wait(0.1);
    WaitFor("has grown");
    Wait(1);
    Picture("socket-result");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Owned(IronSword)->PuzzleEnchantInfos[0].Level, 1);
    EXPECT_EQ(Owned(Ruby)->m_nItemCount, 4);

    SetOutcome(9999);
    // With the animation switched off, the message comes without sparks that would have to be
    // skipped.
    Tap("disableAnimationCheckBox");
    Tap("enchantButton");
    Wait(0.5);
    WaitFor("piece broke");
    Picture("socket-failure");
    Back();
    Wait(0.3);
    // The broken piece is used up as well: 5 became 4 by the success and 3 by the failure.
    EXPECT_EQ(Owned(Ruby)->m_nItemCount, 3);

    // Two of these pieces are owned and two upgrades follow. The first has to be confirmed in a
    // warning, the second goes straight through.
    Tap(SlotOf(list, CutRuby));
    Wait(0.2);
    Tap("enchantButton");
    WaitFor("below the level");
    Picture("socket-warning");
    SetOutcome(0);
    Tap("Use");
    WaitFor("has grown");
    Wait(0.5);
    Tap("OK");
    Wait(0.3);
    Tap("enchantButton");
    WaitFor("has grown");
    Wait(0.5);
    Tap("OK");
    Wait(0.3); // the warning is shown only once
    // One success with Ruby and two with CutRuby make 3, so the failure in between took a piece
    // but no level.
    EXPECT_EQ(Owned(IronSword)->PuzzleEnchantInfos[0].Level, 3);
    EXPECT_FALSE(Owned(CutRuby));
    Tap("Details");
    Wait(0.3);
    Picture("socket-details-filled");
    OnServer([&](::User& user) {
        // The server's copy is compared too, since the client could have raised the level on its
        // own.
        const OwnedItem& sword = *PlayedBy(user).Worn(ITEM_POS::WEAPON);
        EXPECT_EQ(std::pair(int{sword.sockets[0].level}, sword.sockets[0].accumulation),
                  std::pair(3, Owned(IronSword)->PuzzleEnchantInfos[0].Accumulation));
        user.Lag();
    });
    Tap("Sockets");
    Wait(0.3);
    Tap(SlotOf(list, Ruby));
    Wait(0.2);
    Tap("enchantButton"); // the reply never comes: the items must be freed all the same
}

TEST_F(SocketsTest, PortraitDetailsDoNotCoverTheList) {
    Join({.job = 2, .level = 10, .items = {{IronSword, 1, ITEM_POS::WEAPON}, {Cap}, {Ruby, 5}}});
    // Turned before the window opens, so the details are laid out for the upright screen from the
    // start.
    Tap("Turn");
    OpenDetails(IronSword);
    Tap(bag->ListUI()->GetSlot(Cap)); // the details don't cover the bag
    WaitFor("Leather Cap");
    Tap(bag->ListUI()->GetSlot(IronSword));
    WaitFor("Iron Sword");
    Tap("Sockets");
    Wait(0.3);
    Tap(SlotOf(Scene::FindAll<Item_Detail_PuzzleEnchant_ListUI>().at(0)->Object(), Ruby));
    Picture("socket-upright", {"ItemUI"});
    EXPECT_TRUE(CanTap("enchantButton"));
}

TEST_F(SocketsTest, PieceThatDoesNotFitIsNotSent) {
    using enum CannotUsePuzzleException::Type;
    Join({.job = 2, .items = {{IronSword}, {Cap}, {Ruby, 5}, {Sapphire, 2}}});
    // Returns the reason for the refusal, or nothing if the piece was accepted. The handler writes
    // to a local variable that is returned at once, so only a refusal raised during the call
    // itself is seen, not one that a reply would bring.
    const auto refusal = [&](int piece, int target) {
        std::optional<CannotUsePuzzleException::Type> why;
        PuzzleService::PuzzleEnchant(Owned(piece), Owned(target)).Catch(&Hub(), [&](const Failure& failure) {
            why = failure.As<CannotUsePuzzleException>()->ErrorType;
        });
        return why;
    };
    // Watching has to begin before the first attempt, or an early request would go unnoticed.
    const auto& requests = Watch(Protocol::REQUEST_USE_ITEM);
    EXPECT_EQ(refusal(Ruby, Cap), NotMatchedType);
    EXPECT_EQ(refusal(Sapphire, IronSword), NotMatchedType);
    // A group other than the Ruby's own makes the sword look as if it held a different kind of
    // piece.
    Owned(IronSword)->SetPuzzleGroupId(77);
    EXPECT_EQ(refusal(Ruby, IronSword), AlreadyEnchantedOtherPuzzle);
    // The cap gets no group id here; three sockets in use are enough to refuse the new piece.
    for (int i = 0; i < 3; ++i) Owned(Cap)->UpdatePuzzleInfo(i, 2, 1);
    EXPECT_EQ(refusal(Sapphire, Cap), AlreadyEnchantedOtherPuzzle);
    Owned(Sapphire)->SetLocked(true);
    // The cap is as full as before, yet the reason changes, so the lock is looked at before the
    // sockets.
    EXPECT_EQ(refusal(Sapphire, Cap), LockedPuzzle);
    // Gives a request that was sent by mistake time to show up in the list.
    Wait(0.2);
    EXPECT_THAT(requests, IsEmpty());
}

TEST_F(SocketsTest, FourItemsChangeOptionsAndSockets) {
    Join({.job = 2,
          .level = 10,
          .items = {{Cap}, {Die, 2}, {Dart, 2}, {Wash, 2}, {Drops, 2}},
          .more = [](::User&, OwnedCharacter& hero) {
              for (OwnedItem& item : hero.items) {
                  if (item.id != Cap) continue;
                  // Options and sockets are filled at indexes 0 and 2 with a gap between them. The
                  // window numbers its rows from 1, so Row1 and Row3 can be changed and Row2 has
                  // nothing to offer.
                  item.options[0] = {1501, 1};
                  item.options[2] = {1504, 2};
                  item.puzzleGroup = 1502;
                  item.sockets[0] = {2, 5};
                  item.sockets[2] = {1, 2};
              }
          }});
    Wait(5);
    const Item cap = Owned(Cap);
    // Goes the whole way from the bag to the window of the given supply and puts an item into it.
    const auto use = [&](int id) {
        Window_Item_Inventory::Open(false, 0);
        Wait(0.5);
        Tap("Supplies");
        Wait(0.2);
        bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
        Tap(bag->ListUI()->GetSlot(id));
        Wait(0.2);
        Tap("Use");
        Wait(0.3);
        if (id == Die) Picture("changer-items");
        // Takes the first item on offer, which has to be the cap, since the later checks look at
        // that one.
        Tap(Target("listUI/CommonSlotUI").Nth(0));
        Wait(0.2);
    };
    // Leaves by the message's OK first and then goes back out of the window, so that the next
    // `use` starts from the map.
    const auto done = [this] {
        Wait(0.3);
        Tap("OK");
        Wait(0.3);
        Back();
        Wait(0.5);
    };

    // Gives the picture on the first change button of the topmost window, so it only makes sense
    // while a supply's window is open and nothing lies over it.
    const auto sign = [] {
        const auto popup = OrvaneUIManager::GetTopUIControlByUIView();
        return popup->Object().GetInChildren<OptionChangerComponent>()->btnChanger->m_spriteButton->SpriteName();
    };

    use(Die);
    Picture("changer-all");
    Tap("btnYes");
    WaitFor("will be gone");
    Tap("OK");
    Wait(0.5);
    Picture("changer-result");
    done();
    use(Dart);
    Picture("changer-choice");
    const std::string again = sign();
    // This is a copy, so it keeps the old roll while `cap` itself is updated by the reply.
    const auto before = cap->m_BasicOptionDataList[0];
    EXPECT_FALSE(CanTap("Row2/btnChanger")); // this row has no option
    Tap("Row3/btnChanger");
    WaitFor("Change this option");
    Tap("OK");
    Wait(0.5);
    // Only the third row was changed, so the first must still have its roll.
    EXPECT_EQ(cap->m_BasicOptionDataList[0].m_nValue, before.m_nValue);
    done();

    use(Drops);
    Picture("changer-socket");
    EXPECT_NE(sign(), again) << "the item that empties a socket has its own description";
    Tap("Row1/btnChanger");
    WaitFor("Empty this socket");
    Tap("OK");
    Wait(0.5);
    WaitFor("is gone from");
    Back();
    Wait(0.5);
    EXPECT_EQ(cap->PuzzleEnchantInfos[0].Level, 0);
    EXPECT_EQ(cap->m_PuzzleGroupId(), 1502); // the third socket keeps its piece
    // The third socket is still in use at this point, so this step has something left to empty.
    use(Wash);
    Picture("changer-sockets");
    Tap("btnYes");
    WaitFor("Empty all sockets");
    Tap("OK");
    Wait(0.5);
    WaitFor("sockets are empty");
    Back();
    Wait(0.5);
    // With the last piece gone, the item belongs to no group and could take another kind of piece.
    EXPECT_EQ(cap->m_PuzzleGroupId(), 0);
    // Each supply was used once, so every pair is down to one.
    for (const int id : {Die, Dart, Wash, Drops}) EXPECT_EQ(Owned(id)->m_nItemCount, 1);
    OnServer([&](::User& user) {
        const OwnedItem& item = PlayedBy(user).Item(cap->m_nNo);
        EXPECT_EQ(item.puzzleGroup, 0);
        // All four rows are compared, including the empty ones, so a change in the wrong row would
        // be noticed on either side.
        for (int i = 0; i < 4; ++i) {
            EXPECT_EQ(item.options[i].id, cap->m_BasicOptionDataList[i].m_nOptionIndex);
            EXPECT_EQ(item.options[i].roll, cap->m_BasicOptionDataList[i].m_nValue);
        }
    });

    // From here on the server refuses the use of items, which is why this comes after the four
    // successful changes.
    ChangeAnswer(Protocol::REQUEST_USE_ITEM,
                 [](::User&, const GSObject&, GSObject&) { throw Refused{ResultCode::NOT_VALUE}; });
    use(Die);
    Tap("btnYes");
    WaitFor("will be gone");
    Tap("OK");
    Wait(0.5);
    EXPECT_TRUE(CanTap("btnYes")); // the player can continue
    // A refused use must not take the item: one Die was left before and one is left now.
    EXPECT_EQ(Owned(Die)->m_nItemCount, 1);
}

TEST_F(SocketsTest, WornOutItemCanBeRestored) {
    constexpr int starSword = 1031;
    // There are two swords with the same id, one worn and one in the bag. Only the worn one is
    // given grindings below, so position has to tell them apart.
    Join({.job = 2,
          .level = 10,
          .items = {{starSword, 1, ITEM_POS::WEAPON}, {starSword}, {Salt, 2}},
          .more = [](::User&, OwnedCharacter& hero) {
              for (OwnedItem& item : hero.items)
                  if (item.id == starSword && item.position == ITEM_POS::WEAPON) {
                      item.grinding = 2;
                      item.grindingUsed = 3;
                  }
          }});
    Wait(5);
    Window_Item_Inventory::Open(false, 0);
    Wait(0.5);
    Tap("Supplies");
    Wait(0.2);
    bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
    Tap(bag->ListUI()->GetSlot(Salt));
    Wait(0.2);
    Tap("Use");
    Wait(0.3);
    // Confirming is possible only once an item has been put in.
    EXPECT_FALSE(CanTap("btnConfirm"));
    Tap(Target("slotListUI/CommonSlotUI").Nth(0));
    Wait(0.2);
    Picture("reset-grinding");
    Tap("btnConfirm");
    WaitFor("as good as new");
    Wait(2);
    // Looked up by position, because the id would fit either sword.
    const Item sword = Own().CharItemInfo.GetUserItem(ITEM_POS::WEAPON);
    // The 2 grindings are back to 0, and the current durability reads 3 after 3 had been used up.
    EXPECT_EQ(std::pair(int{sword->m_nGrindingCount}, int{sword->m_nGrindingDurability_Cur()}), std::pair(0, 3));
    EXPECT_EQ(Owned(Salt)->m_nItemCount, 1);
}

/// In some editions, an item has only one socket, for one piece.
TEST_F(SocketsTest, PieceCanBeInsertedReplacedAndRemoved) {
    // Has to happen before joining, so that the whole session runs with an empty feature list and
    // the page with one socket is shown.
    FromJson(*CustomConfig::FeatureOptions(), Json::Parse(R"({"_features": []})"), "test");
    Join({.job = 2,
          .level = 10,
          .items = {{IronSword}, {Ruby, 2}, {Sapphire}},
          .more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).freeDia = 10; }});
    OpenDetails(IronSword);
    Tap("Sockets");
    Wait(0.3);
    Picture("one-socket-empty", Covered);
    const SceneObject& list = Scene::FindAll<Item_Puzzle_MaterialUI>().at(0)->Object();
    // Serves for the first piece and for a replacement alike: pick it, say yes to the question,
    // close the message.
    const auto set = [&](int piece) {
        Tap(SlotOf(list, piece));
        Wait(0.3);
        Picture("one-socket-question-" + std::to_string(piece));
        Tap("YesButton");
        WaitFor("It carries");
        Tap("OK");
        Wait(0.3);
    };
    set(Ruby);
    EXPECT_EQ(Owned(Ruby)->m_nItemCount, 1);
    set(Sapphire);
    EXPECT_FALSE(Owned(Sapphire));
    // The Sapphire now sits where the Ruby was, without the Ruby having been taken out first.
    EXPECT_EQ(Owned(IronSword)->m_Puzzle->m_nId, Sapphire);
    Picture("one-socket-filled", Covered);

    Tap("ExtractButton");
    WaitFor("Take the piece out");
    Tap("YesButton");
    WaitFor("out again");
    Wait(3);
    EXPECT_EQ(Owned(Sapphire)->m_nItemCount, 1);
    EXPECT_FALSE(Owned(IronSword)->m_Puzzle);
    // Taking a piece out costs 2 of the 10 diamonds.
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 8);

    set(Sapphire);
    // The bag is filled on the server only after the piece went in, as that had freed its slot.
    // Now there is no room for it to come back.
    OnServer([](::User& user) {
        while (FreeBagSlots(PlayedBy(user)) > 0) PlayedBy(user).Give(user.world, Cap);
    });
    // Counted after the filling, so that one more entry would show that the piece reached the bag
    // after all.
    const size_t owned = Own().CharItemInfo.UserItemList().size();
    Tap("ExtractButton");
    WaitFor("Take the piece out");
    Tap("YesButton");
    WaitFor("out again");
    Wait(3);
    WaitFor("waits in your mailbox");
    Tap("OK");
    EXPECT_EQ(Own().CharItemInfo.UserItemList().size(), owned); // the piece was only sent by mail
    EXPECT_FALSE(Owned(IronSword)->m_Puzzle);
}

TEST_F(SocketsTest, ItemIsComparedWithThePreviousOne) {
    Join({.job = 2, .items = {{IronSword}}});
    Wait(5);
    // Opens the popup for an item with the given options and an optional earlier item. It works on
    // a clone, so one question leaves nothing behind for the next; Init runs once the options are
    // in place.
    const auto ask = [&](const ItemGameData* before, std::vector<int16_t> options) {
        const auto item = Owned(IronSword)->Clone();
        for (size_t i = 0; i < options.size(); ++i) item->m_BasicOptionDataList[i].m_nOptionIndex = options[i];
        item->Init();
        const auto request =
            std::make_shared<CommonPopup_ItemEnchant>(item, before, CommonPopup_ItemEnchant::itemType::weapen, nullptr);
        OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_ITEM_ENCHANT, request);
        Wait(0.3);
    };
    const ItemGameData* oak = ItemDataManager::Instance()->GetItemData(1001);
    ask(oak, {});
    // The number of options decides the text: none gives this one, a single option is named with
    // its value, and two are offered as alternatives.
    EXPECT_TRUE(Sees("yet to be found out") && Sees("No options"));
    Tap("OK");
    Wait(0.2);
    // Without an earlier item the popup still has to open and name the option.
    ask(nullptr, {1501});
    EXPECT_EQ(Read("changeOptionTMesh"), "Attack 5");
    Tap("OK");
    Wait(0.2);
    ask(oak, {1501, 1504});
    EXPECT_TRUE(Sees("One of these"));
    Picture("weapon-question");
    Tap("Cancel");
    Wait(0.2);
}

TEST_F(SocketsTest, AnimationEndsWithThePiecesOptions) {
    Join({.job = 2, .items = {{IronSword}, {Ruby}}});
    Wait(5);
    int told = 0;
    EffectWindows::CreateItemPuzzleUI(Owned(IronSword), Owned(Ruby), [&] { ++told; });
    Wait(0.5);
    // Unlike the upgrade animation, this one isn't ended by the back key: a second later the
    // callback still hasn't run.
    Back();
    Wait(1);
    Picture("piece-slides", {"CommonSlotUI"});
    EXPECT_EQ(told, 0);
    Wait(4);
    Picture("piece-set");
    // About five and a half seconds after the start the animation is over and has reported exactly
    // once.
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(Sees("+ Attack"));
    Tap("Sheet");
    Wait(0.3);
    // Tapping the sheet takes the options away again.
    EXPECT_FALSE(Sees("+ Attack"));
}

} // namespace
