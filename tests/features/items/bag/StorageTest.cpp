/*
 * Plays the account's storage through its window, with the sample server answering, and compares
 * what the bag, the free pets and the storage hold after each move. A test joins with a prepared
 * character, waits, opens the window and then taps a slot followed by a button. Control thus runs
 * from the slot to the server and back into StorageDataManager, which the counters read. The
 * storage belongs to the account and outlives a change of character, while the bag counts belong
 * to the character in play.
 */
#include "features/items/bag/storage/StorageUI.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/server/account/Belongings.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/UserPetSlot.h"
#include "user/slots/lists/SlotListUI.h"

class StorageTest : public FieldTest {
protected:
    static constexpr int Sword = 1001, Cap = 2001, Jelly = 4001, Pet = 9001;
    using Manager = StorageDataManager;

    void Open() {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_STORAGE);
        Wait(0.5);
    }
    // By default items and pets are counted together. std::ssize gives a signed number, so it can
    // be compared with plain int literals.
    static int Stored(Manager::Kind kind = Manager::All) {
        return std::ssize(Manager::Instance()->GetStorageData(kind));
    }
    int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }
    static size_t FreePets() { return AccountDataManager::Instance()->AccountPet().UserPetList.size(); }

    // Looks through the slots of the whole scene, bag and storage alike, and returns the first
    // that shows the id, or null. Where two slots show the same id, `only` picks one stack by its
    // address; pets never match then.
    static ::Ref<SceneObject> SlotOf(int id, const UserItemData* only = nullptr) {
        for (const auto& slot : Scene::FindAll<CommonSlot>()) {
            const auto item = std::dynamic_pointer_cast<UserItemSlot>(slot->m_ShowableData);
            const auto pet = std::dynamic_pointer_cast<UserPetSlot>(slot->m_ShowableData);
            if (only && (!item || item->ItemData.get() != only)) continue;
            if ((item && item->ItemData->m_nItemId() == id) || (pet && pet->PetData()->m_nId == id))
                return &slot->Object();
        }
        return nullptr;
    }
    // Works in both directions, as SlotOf finds the thing on whichever side it lies. The slot has
    // to be tapped first, and the pause lets its button appear.
    void Move(int id, const char* button) {
        Tap(SlotOf(id));
        Wait(0.2);
        Tap(button);
        Wait(0.3);
    }
};

TEST_F(StorageTest, ItemsAndPetsCanBeStoredAndTakenOut) {
    Join({.job = 2, .items = {{Jelly, 20}, {Cap}}, .more = [](::User& user, OwnedCharacter&) {
              Belongings::Of(user).GivePet(user.world, Pet);
          }});
    Wait(5);
    Open();
    Move(Sword, "Store"); // the sword is worn
    WaitFor("Take it off before");
    Tap("OK");
    Wait(0.2);
    Move(Jelly, "Store");
    // The stack of 20 moves as a whole: the bag count falls to 0, but the storage gains one entry,
    // not 20.
    EXPECT_EQ(std::pair(Count(Jelly), Stored()), std::pair(0, 1));
    Tap(Target("Pet").Nth(1));
    Wait(0.3);
    Move(Pet, "Store");
    EXPECT_EQ(std::pair(FreePets(), Stored(Manager::Pets)), std::pair(size_t{0}, 1));
    Tap(SlotOf(Jelly));
    Wait(0.3);
    Picture("storage", {"inventory"}); // covered by the details
    // Two places of 20 are taken, one by the Jelly stack and one by the pet.
    EXPECT_TRUE(Sees("2/20"));

    Back();
    Wait(0.3);
    Open(); // shows what the server has stored
    EXPECT_EQ(Stored(), 2);
    Move(Jelly, "Take out");
    Move(Pet, "Take out");
    EXPECT_EQ(std::tuple(Count(Jelly), FreePets(), Stored()), std::tuple(20, size_t{1}, 0));
    OnServer([](::User& user) {
        EXPECT_EQ(Belongings::Of(user).pets.size(), 1u);
        EXPECT_EQ(std::ranges::count(PlayedBy(user).items, Jelly, &OwnedItem::id), 1);
    });

    const auto bag = Scene::FindAll<StoragePane>().back();
    const auto scroll = bag->list->Object().GetInChildren<Kit2dUIScrollableArea>();
    // Half way down is a place that a jump to the top or the bottom could not give by chance.
    scroll->SetScrollPercentWithoutEvent(0.5f);
    bag->sorting->SelectIndex(1);
    EXPECT_NEAR(scroll->Percent(), 0.5f, 0.01f) << "sorting must keep the place in the list";
}

TEST_F(StorageTest, FullStorageOffersMoreRoom) {
    // Nineteen caps and one of the two Jelly stacks fill the 20 places, so the other stack is the
    // one that finds no room.
    std::vector<Hero::Item> items(19, {Cap});
    items.insert(items.end(), {{Jelly, 990}, {Jelly, 20}});
    Join({.items = items, .more = [](::User& user, OwnedCharacter& hero) {
              Belongings::Of(user).freeDia = 60;
              hero.openedSlots = 20;
          }});
    Wait(5);
    Open();
    // Puts an item in without tapping, which keeps the filling short. The item is looked up anew
    // on each call because the one before has left the bag.
    const auto store = [&](int id) {
        const auto item = Own().CharItemInfo.GetUserItem(id);
        Manager::Instance()->Put({item->m_nNo, item, nullptr}, {});
        Wait(0.1);
    };
    for (int i = 0; i < 19; ++i) store(Cap);
    store(Jelly);
    ASSERT_EQ(Stored(), 20);
    As<StorageUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_STORAGE))->SetDisplay();
    // Jelly is now shown on both sides; the address makes sure that the stack still in the bag is
    // tapped.
    Tap(SlotOf(Jelly, Own().CharItemInfo.GetUserItem(Jelly).get()));
    Wait(0.2);
    Tap("Store");
    Wait(0.3);
    WaitFor("Buy more room?");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Manager::GetStorageSize(), 25);
    // The first growth costs 50 of the 60 diamonds. The next one costs 60, so the 10 that are left
    // lead to the refusal below.
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 10);
    EXPECT_EQ(Manager::GetStorageExpandPrice(), 60);
    WaitFor("has grown");
    Wait(2);
    Tap("expandButton");
    WaitFor("enough diamonds");
    Tap("OK");
}

TEST_F(StorageTest, StorageIsSharedByTheAccountsCharacters) {
    const auto other = MakeCharacter({.name = "Isa"});
    Join({.items = {{Jelly, 20}}});
    Wait(5);
    Open();
    Move(Jelly, "Store");
    Back();
    Wait(0.3);
    PlayInstead(other);
    Wait(5);
    Open();
    // This character starts without Jelly, so the 20 counted at the end can only come from the
    // storage.
    EXPECT_EQ(Count(Jelly), 0);
    Move(Jelly, "Take out");
    EXPECT_EQ(Count(Jelly), 20);
}
