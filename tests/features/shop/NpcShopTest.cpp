#include "features/detail/CommonDetail.h"
#include "features/shop/sale/PetShopServices.h"
#include "ground/data/tables/shops/ItemShopDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/FieldTest.h"
#include "tests/support/SameDeeds.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"

using testing::ElementsAre;
using T = UIControlType;

namespace {

constexpr int Mira = 7001, Potion = 3001, Chest = 3002, Jelly = 4001, Ring = 2101, IronSword = 1002, Pip = 9001;

class NpcShopTest : public FieldTest {
protected:
    static int Count(int item) { return Own().CharItemInfo.GetUserItemCount(item); }
    static int64_t Serial(int item) { return Own().CharItemInfo.GetUserItem(item)->m_nNo; }
    static int Dia() { return AccountDataManager::Instance()->Dia(); }
    static auto& Pets() { return AccountDataManager::Instance()->AccountPet().UserPetList; }
    void Open(const UIControlType* window) {
        OrvaneUIManager::OpenUIControl(window, Mira);
        Wait(3);
    }
    void Enter(const Hero& hero) { // waits until the map's name has disappeared
        Join(hero);
        Wait(6);
    }

    static Target SlotOf(int id) {
        for (const auto& slot : Scene::FindAll<CommonSlot>())
            if ((slot->m_Data_Item && slot->m_Data_Item->m_nItemId() == id) ||
                (slot->m_Data_Pet && slot->m_Data_Pet->m_nId == id))
                return slot;
        return "no slot with " + std::to_string(id);
    }
    static Target PanelsButton() { return CommonDetail::Instance()->GetButtonHandle(0).UIItem; }

    /// Client and server must agree after every trade.
    void ExpectSamePossessions() {
        const int gold = Own().Gold(), dia = Dia();
        const size_t pets = Pets().size();
        std::map<int, int> items;
        for (const auto& item : Own().CharItemInfo.UserItemList()) items[item->m_nItemId()] += item->m_nItemCount;
        OnServer([=](::User& user) {
            std::map<int, int> held;
            for (const OwnedItem& item : PlayedBy(user).items) held[item.id] += item.count;
            EXPECT_EQ(items, held);
            EXPECT_EQ(gold, PlayedBy(user).gold);
            EXPECT_EQ(dia, Belongings::Of(user).freeDia + Belongings::Of(user).paidDia);
            EXPECT_EQ(pets, Belongings::Of(user).pets.size());
            ExpectSameDeeds(user);
        });
    }
};

TEST_F(NpcShopTest, SellsForEachCurrencyAndNamesWhatIsMissing) {
    Enter({.gold = 410, .more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).freeDia = 3; }});
    const int potions = Count(Potion), chests = Count(Chest);
    Open(T::WINDOW_BUY_SHOP);
    Picture("npc_shop");
    Tap("Potion Pack");
    Picture("npc_shop_detail");
    Tap("Buy");
    Wait(4);
    EXPECT_EQ(Count(Potion), potions + 1);
    EXPECT_EQ(Own().Gold(), 10);
    Tap("Buy");
    Wait(1);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(T::GAME_POPUP_BUY_ELLY));
    Back();
    Wait(1);
    Tap("Carrot Seed");
    Tap("Buy");
    Wait(1);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(260484)));
    Tap("OK");
    Wait(1);

    Tap("Treasure box");
    Tap("Traveller's Chest");
    Tap("Buy");
    Wait(0.5);
    EXPECT_EQ(Dia(), 3) << "diamonds are spent only after a confirmation";
    Tap("OK");
    Wait(4);
    EXPECT_EQ(Count(Chest), chests + 1);
    EXPECT_EQ(Dia(), 1);
    Tap("Buy");
    Wait(1);
    Picture("short_of_diamonds");
    Tap("Cancel");
    Wait(1);
    Tap("Traveller's Chest"); // the second tap deselects the chest
    EXPECT_FALSE(CanTap("Buy/Price"));
    ExpectSamePossessions();
    Back();
    ExpectSamePossessions();
}

TEST_F(NpcShopTest, DoubleTapBuysOnlyOneItem) {
    constexpr int harl = 7003, spear = 1006, price = 100;
    Enter({.gold = 1000});
    const int before = Count(spear);
    OrvaneUIManager::OpenUIControl(T::WINDOW_BUY_SHOP, harl);
    Wait(3);
    for (int bought = 1; bought <= 2; bought++) {
        const Vector2 row = PlaceOf("Ash Spear");
        TapAt(row);
        Wait(0.1);
        TapAt(row);
        Wait(0.3);
        const Vector2 button = PlaceOf("Buy");
        for (const double pause : {0.1, 0.6, 0.6}) { // the third tap comes long after the answer
            TapAt(button);
            Wait(pause);
        }
        Picture("npc_shop_after_a_spear");
        EXPECT_EQ(std::pair(Count(spear), Own().Gold()), std::pair(before + bought, 1000 - bought * price));
    }
    ExpectSamePossessions();
}

TEST_F(NpcShopTest, AdvancedJobCanBuyItsWeaponWithAnOption) {
    constexpr int harl = 7003, blades = 1725;
    Enter({.job = 6, .level = 40, .gold = 10'000});
    OrvaneUIManager::OpenUIControl(T::WINDOW_BUY_SHOP, harl);
    Wait(3);
    Tap("Dual blades");
    Wait(0.5);
    Tap("Sunset Blades");
    Wait(0.5);
    EXPECT_TRUE(Sees("Gets 1 of these options"));
    Picture("npc_shop_blades");
    Tap("Buy");
    Wait(1);
    ASSERT_EQ(Count(blades), 1);
    EXPECT_EQ(Own().CharItemInfo.GetUserItem(blades)->m_nValidOptionCount, 1);
    ExpectSamePossessions();
}

TEST_F(NpcShopTest, ItemsOfTheCharactersJobAreShownInFourTabs) {
    struct Tables : ChangedWorld {
        using ChangedWorld::Insert;
    };
    OrvaneDB::Instance().GameDB()->ExecQuery(
        Tables::Insert("ItemShopData", "id, npc_id, shop_type, item_order, item_id, job_limit",
                       "(901, 7001, 1, 9, 1002, 100), (902, 7001, 1, 8, 2101, 100), (903, 7001, 1, 7, 2001, 100), "
                       "(904, 7001, 1, 6, 4001, 0), (905, 7001, 1, 5, 1006, 9), (906, 7001, 2, 4, 3005, 0), "
                       "(907, 7001, 1, 3, 77, 0)"));
    ExpectError("ItemData를 찾을 수 없습니다");
    ItemShopDataManager::Instance()->ReadData(OrvaneDB::Instance());
    Enter({.job = 2});
    Open(T::WINDOW_BUY_SHOP);
    EXPECT_TRUE(Sees("Potion Pack"));
    Tap(Target("Tab4"));
    Wait(0.5);
    Picture("npc_shop_many_kinds");
    EXPECT_TRUE(Sees("Copper Ring") && Sees("Leather Cap") && Sees("Slime Jelly") && Sees("Carrot"));
    EXPECT_FALSE(Sees("Ash Spear")); // the spear is for another job
}

TEST_F(NpcShopTest, MarkedItemsAreSoldAndCanBeBoughtBack) {
    Enter({.items = {{Jelly, 20}, {Ring}, {IronSword}}});
    const int worth = 2 * (20 * 2), ring = 2 * 60; // NPCs pay double
    Open(T::WINDOW_SELL_SHOP);
    Tap(SlotOf(Jelly));
    Tap(SlotOf(Ring));
    Wait(0.5);
    EXPECT_EQ(Read("Total/Amount"), std::to_string(worth + ring));
    Picture("npc_sell");
    Tap(PanelsButton());
    Wait(1); // sells only the ring
    EXPECT_EQ(Count(Ring), 0);
    EXPECT_EQ(Count(Jelly), 20);
    EXPECT_EQ(Own().Gold(), ring);
    EXPECT_EQ(Read("Total/Amount"), "0");

    Tap("AllSell");
    Wait(0.5);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(261535)));
    Tap("OK");
    Wait(0.5);
    Tap(SlotOf(Jelly));
    Tap("AllSell");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_EQ(Count(Jelly), 0);
    EXPECT_EQ(Own().Gold(), ring + worth);
    ExpectSamePossessions();

    Tap("Sold pets");
    WaitFor("You haven't sold anything lately.");
    Picture("npc_nothing_sold");
    Tap("Sold items");
    Wait(4);
    EXPECT_FALSE(Sees("You haven't sold anything lately."));
    Picture("npc_buy_back");
    const auto deeds = AchievementCounts();
    const Vector2 first = PlaceOf(Target("buyBtn").Nth(0));
    TapAt(first);
    WaitUntilGone("Copper Ring"); // the ring was sold first
    TapAt(first);                 // a double tap must not buy back anything else
    Wait(1);
    EXPECT_EQ(Count(Ring), 1);
    EXPECT_EQ(Count(Jelly), 0);
    EXPECT_EQ(Own().Gold(), worth);
    EXPECT_FALSE(Sees("Copper Ring"));
    EXPECT_EQ(AchievementCounts(), deeds) << "items that are bought back must not count as new";
    ExpectSamePossessions();
}

TEST_F(NpcShopTest, PetsCanBeSoldAndBoughtBack) {
    Enter({});
    Pets().clear();
    OnServer([](::User& user) {
        for (int i = 0; i < 2; i++)
            Pets().push_back(
                std::make_shared<UserPetData>(0, Pip, Belongings::Of(user).GivePet(user.world, Pip).serial));
    });
    Open(T::WINDOW_SELL_SHOP);
    Tap("Pet");
    Wait(0.5);
    Picture("npc_sell_pets");
    Tap(SlotOf(Pip));
    Tap("AllSell");
    Wait(0.5);
    Tap("OK");
    Wait(1);
    EXPECT_EQ(Pets().size(), 1u);
    const int gold = Own().Gold();
    EXPECT_GT(gold, 0);
    ExpectSamePossessions();
    const auto deeds = AchievementCounts();
    Tap("Sold pets");
    Wait(1);
    Tap("buyBtn");
    Wait(1);
    EXPECT_EQ(Pets().size(), 2u);
    EXPECT_EQ(Own().Gold(), 0);
    EXPECT_EQ(AchievementCounts(), deeds);
    ExpectSamePossessions();
}

TEST_F(NpcShopTest, SaleCountsAfterTheWindowHasClosed) {
    Enter({.items = {{Ring}}});
    int heard = 0;
    {
        const auto window = OrvaneUIManager::OpenUIControl(T::WINDOW_SELL_SHOP, Mira);
        OnServer([](::User& user) { user.Lag(); });
        ItemShopSellService::SellItemToNPC({Serial(Ring)}, Mira, Bound(window.Get(), [&](auto&) { heard++; }));
        ItemShopSellService::SellItemToNPC({Serial(Ring)}, Mira, {}); // as if tapped twice
        window->Close();
        Wait(1);
    }
    EXPECT_EQ(Count(Ring), 1);
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(1);
    EXPECT_EQ(Count(Ring), 0);
    EXPECT_EQ(Own().Gold(), 120);
    ExpectSamePossessions();
}

TEST_F(NpcShopTest, RefusedSaleCorrectsTheItemCount) {
    Enter({.items = {{Jelly, 20}, {Ring}}});
    Own().CharItemInfo.GetUserItem(Jelly)->m_nItemCount = 25;
    ItemShopSellService::SellBulkItem({{Serial(Jelly), 25}, {Serial(Ring), 1}}, {});
    Wait(1);
    EXPECT_EQ(Count(Ring), 0); // for the ring the client had the right number
    EXPECT_EQ(Own().Gold(), 60);
    EXPECT_EQ(Count(Jelly), 25);
    ItemShopSellService::SellItem(Serial(Jelly), 25, {});
    Wait(1);
    EXPECT_EQ(Count(Jelly), 20);
    ItemShopSellService::SellItem(Serial(Jelly), 20, {});
    Wait(1);
    EXPECT_EQ(Own().Gold(), 60 + 40);
    ExpectSamePossessions();
}

} // namespace
