#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/bag/pick/PopupInventoryListUI.h"
#include "features/items/improve/UpgradeUIEffect.h"
#include "features/items/improve/grinding/UseGrindingProtectUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/improve/Forging.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"

namespace {

/// The pages of the bag that improve items.
class ImproveTabsTest : public FieldTest {
protected:
    static constexpr int OakSword = 1001, IronSword = 1002, StarSword = 1031, Blank = 1032, SoulSword = 1033,
                         Cap = 2001, Hat = 2221, Robe = 2222, Cape = 2225, MoonHat = 2231, Charm = 3308,
                         SmallCharm = 3309, Thread = 3310, Ore = 4003;
    using Item = std::shared_ptr<UserItemData>;

    void Open(const std::string& tab) {
        Wait(5); // until the map's name has disappeared
        Tap("Bag");
        WaitFor("Default");
        Wait(1);
        bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
        Tap("Tabs/" + tab);
        Wait(0.3);
    }
    Item Owned(int id, int nth = 0) { return Own().CharItemInfo.GetUserItems(id).at(nth); }
    void Pick(int id) {
        Tap(bag->ListUI()->GetSlot(id));
        Wait(0.1);
    }
    void Pick(const Item& item) {
        for (const auto& slot : bag->ListUI()->Object().GetAllInChildren<CommonSlot>())
            if (const auto shown = std::dynamic_pointer_cast<UserItemSlot>(slot->m_ShowableData);
                shown && shown->ItemData == item) {
                Tap(slot);
                return Wait(0.1);
            }
        FAIL() << "the item isn't offered";
    }
    bool Offers(int id) { return bag->ListUI()->GetSlot(id) != nullptr; }
    void UntilTheShowIsOver() {
        Wait(2.5);
        EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
        EXPECT_FALSE(bag->isItemUILocked);
    }
    void SetOutcome(int howWell) {
        OnServer([=](::User& user) { user.world.Of<Forging>().outcome = howWell; });
    }
    /// Client and server must have the same gold and items afterwards.
    void ExpectTheSameOnTheServer() {
        OnServer([&](::User& user) {
            const OwnedCharacter& hero = PlayedBy(user);
            EXPECT_EQ(hero.gold, Own().Gold());
            EXPECT_EQ(hero.items.size(), Own().CharItemInfo.UserItemList().size());
            for (const OwnedItem& item : hero.items) {
                const Item mirrored = Own().CharItemInfo.GetUserItemByTempKey(item.serial);
                ASSERT_TRUE(mirrored) << item.id;
                EXPECT_EQ(
                    std::tuple(mirrored->m_nItemId(), mirrored->m_nItemCount, mirrored->m_nItemExp(),
                               mirrored->m_nGrindingCount, mirrored->m_nGrinding_Durability, mirrored->IsEquipped()),
                    std::tuple(item.id, item.count, item.enchantExp, item.grinding, item.grindingUsed,
                               item.position > ITEM_POS::COS_INVEN));
            }
        });
    }
    ::Ref<ItemUI> bag;
};

TEST_F(ImproveTabsTest, SwordIsEnchantedToTenAndUpgraded) {
    Join({.job = 2,
          .level = 10,
          .gold = 100000,
          .items = {{IronSword, 1, ITEM_POS::WEAPON},
                    {Blank},
                    {Blank},
                    {Blank},
                    {OakSword},
                    {SoulSword},
                    {StarSword},
                    {Cap},
                    {Ore, 20}}});
    for (const Item& sword : Own().CharItemInfo.GetUserItems(OakSword)) sword->SetPuzzleGroupId(1);
    OnServer([](::User& user) {
        for (OwnedItem& item : PlayedBy(user).items) item.grinding = item.id == StarSword;
    });
    Owned(StarSword)->m_nGrindingCount = 1;
    FieldBot isa(server, {.name = "Isa"});
    Open("Enchant");
    Picture("enchant-empty");
    Pick(IronSword);
    const struct {
        int item;
        std::string question;
    } questions[] = {{OakSword, "carries"}, {StarSword, "improved"}, {SoulSword, "rare one"}};
    for (const auto& [item, question] : questions) {
        Pick(item);
        WaitFor(question);
        Tap("Cancel");
        Wait(0.2);
        EXPECT_EQ(Read("enchantGauge"), "0%");
    }
    Pick(OakSword);
    WaitFor("carries");
    Tap("OK");
    Wait(0.2);
    Pick(Owned(Blank, 0));
    Pick(Owned(Blank, 1));
    Wait(5);
    EXPECT_EQ(Read("equipmentName"), "Iron Sword+8");
    EXPECT_EQ(Read("enchantGauge"), "50%");
    Picture("enchant-materials");
    Tap("Start");
    Wait(0.3);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
    UntilTheShowIsOver();
    Picture("enchant-result");
    EXPECT_EQ(Owned(IronSword)->m_nEnchantCount, 8);
    ExpectTheSameOnTheServer();
    Tap("OK");
    Wait(0.3);

    Pick(Owned(Blank));
    Wait(4);
    EXPECT_EQ(Read("enchantGauge"), "100%");
    Pick(Cap);
    WaitFor("No more can");
    Wait(3);
    Tap("Start");
    UntilTheShowIsOver();
    EXPECT_EQ(Read("m_Prev_ProgressBar"), "100%");
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(Offers(IronSword));

    Tap("Tabs/Upgrade");
    Wait(0.3);
    Pick(IronSword);
    Wait(0.5);
    Picture("upgrade-materials");
    Tap("Start");
    WaitFor("missing");
    Tap("OK");
    Wait(0.2);
    Tap("M2/CommonSlotUI");
    Wait(0.3);
    EXPECT_TRUE(Sees("Any Leather Armour"));
    Picture("upgrade-pick");
    Tap(Scene::FindAll<PopupInventoryListUI>().at(0)->ItemSlots().at(0));
    Wait(0.3);
    Tap("Start");
    Wait(0.1);
    UntilTheShowIsOver();
    Picture("upgrade-result");
    Tap("OK");
    Wait(3);
    EXPECT_EQ(Own().PrimaryWeapon(), StarSword);
    EXPECT_EQ(isa.Await(Protocol::RESULT_EQUIP_ITEM)->GetInt("2"), StarSword);
    ExpectTheSameOnTheServer();
}

TEST_F(ImproveTabsTest, DoubleTapRemovesOnlyOneMaterial) {
    Join({.job = 2, .level = 10, .items = {{IronSword}, {Blank}, {Blank}, {Blank}}});
    Open("Enchant");
    Pick(IronSword);
    for (int i = 0; i < 3; i++) Pick(Owned(Blank, i));
    Tap("Material1/CommonSlotUI");
    Tap("Material1/CommonSlotUI");
    EXPECT_EQ(std::ranges::count_if(Scene::FindAll<CommonSlot>(),
                                    [](const auto& slot) {
                                        return slot->m_Data_Item &&
                                               slot->Object().Parent()->name.starts_with("Material");
                                    }),
              2);
}

TEST_F(ImproveTabsTest, FailedOrRefusedEnchantCostsNothing) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{IronSword}, {Blank}}});
    Open("Enchant");
    Pick(IronSword);
    Pick(Blank);
    const auto& requests = Watch(Protocol::REQUEST_ITEM_ENCHANT);
    bool refuses = false;
    ChangeAnswer(Protocol::REQUEST_ITEM_ENCHANT, [&](::User&, const GSObject&, GSObject& reply) {
        if (refuses) throw Refused{ResultCode::NOT_VALUE};
        reply = GSObject();
    });
    for (const bool now : {false, true}) {
        refuses = now;
        Tap("Start");
        Wait(2);
        if (refuses) {
            Tap("OK");
            Wait(0.2);
        }
        EXPECT_FALSE(bag->isItemUILocked);
        EXPECT_EQ(Own().Gold(), 1000);
        EXPECT_EQ(Owned(Blank)->m_nItemCount, 1);
    }
    EXPECT_EQ(requests.size(), 2u);
}

TEST_F(ImproveTabsTest, LostReplyUnlocksTheBag) {
    Join({.job = 2, .level = 10, .gold = 1000, .items = {{IronSword}, {Blank}}});
    Open("Enchant");
    Pick(IronSword);
    Pick(Blank);
    ChangeAnswer(Protocol::REQUEST_ITEM_ENCHANT, [](::User&, const GSObject&, GSObject&) { throw NoAnswer{}; });
    Tap("Start");
    Wait(0.2);
    EXPECT_TRUE(bag->isItemUILocked);
    Back();
    Wait(0.2);
    EXPECT_TRUE(bag->IsActive()); // the bag can't be closed before the reply
    Wait(31);
    EXPECT_FALSE(bag->isItemUILocked);
    EXPECT_EQ(Own().Gold(), 1000);
}

TEST_F(ImproveTabsTest, GrindingSucceedsFailsOrDestroysTheItem) {
    Join({.job = 2,
          .level = 10,
          .gold = 100000,
          .items = {{StarSword, 1, ITEM_POS::WEAPON}, {StarSword}, {IronSword}, {Charm, 2}, {SmallCharm}}});
    Open("Grinding");
    EXPECT_FALSE(Offers(IronSword));
    const Item sword = Owned(StarSword), other = Owned(StarSword, 1);
    Pick(sword);
    Picture("grind");
    const auto grind = [&](int outcome) {
        SetOutcome(outcome);
        Tap("Start");
        WaitFor("Grind this");
        Tap("OK");
        Wait(0.3);
        UntilTheShowIsOver();
    };
    Tap("useProtectTicketCheckBox"); // the sword can't break yet, so no ticket is asked for
    grind(0);
    EXPECT_EQ(Owned(Charm)->m_nItemCount, 2);
    Picture("grind-success");
    Tap("OK");
    Wait(3);
    EXPECT_EQ(Own().PrimaryWeaponGrind(), 1);
    Tap("useProtectTicketCheckBox");
    grind(9999);
    Tap("OK");
    Wait(0.3);
    grind(0);
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(std::pair(int{sword->m_nGrindingCount}, int{sword->m_nGrindingDurability_Cur()}), std::pair(2, 0));
    Picture("grind-worn-out");

    SetOutcome(9999); // with a ticket, a failure only costs one level
    Tap("useProtectTicketCheckBox");
    Tap("Start");
    Wait(0.5);
    Picture("grind-tickets");
    EXPECT_EQ(Scene::FindAll<UseGrindingProtectUIView>().at(0)->slots.size(),
              1u); // the small ticket isn't enough for this level
    Tap(Scene::FindAll<UseGrindingProtectUIView>().at(0)->slots.at(0));
    Wait(0.3);
    Picture("grind-ticket");
    Tap("confirmButton");
    WaitFor("Use Smith's Charm");
    Tap("OK");
    Wait(0.3);
    UntilTheShowIsOver();
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Owned(Charm)->m_nItemCount, 1);
    EXPECT_EQ(sword->m_nGrindingCount, 1);
    ExpectTheSameOnTheServer();

    EXPECT_TRUE(Sees("1x") && Sees("0/3"));
    Tap("useProtectTicketCheckBox");
    Tap("Start");
    WaitFor("Grind this");
    Tap("OK");
    WaitFor("gone for good");
    Tap("Grind it");
    Wait(0.3);
    UntilTheShowIsOver();
    EXPECT_TRUE(Sees("was destroyed"));
    EXPECT_TRUE(sword->m_bRemoved);
    EXPECT_EQ(Own().PrimaryWeapon(), 0);
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(Sees("What shall be ground?"));
    EXPECT_FALSE(Sees("1x") || Sees("0/3")) << "the numbers of the destroyed item must be gone";
    Picture("grind-nothing");
    ExpectTheSameOnTheServer();
}

TEST_F(ImproveTabsTest, ThreeCostumesBecomeABetterOrRandomOne) {
    Join({.job = 2,
          .level = 10,
          .gold = 100000,
          .items = {{Hat, 0},
                    {Hat, 0},
                    {Hat, 0},
                    {Hat, 0},
                    {Robe, 0},
                    {Cape, 0},
                    {Thread, 0},
                    {Thread, 0},
                    {Thread, 0},
                    {MoonHat, 0},
                    {OakSword}}});
    Open("Inventory");
    Pick(OakSword);
    Tap("Tabs/Compose");
    Wait(0.3); // the chosen sword isn't taken along to this page
    const auto pickAll = [&](std::vector<Item> items) {
        for (const Item& item : items) {
            Pick(item);
            Wait(0.1);
        }
    };
    pickAll({Owned(Thread, 0), Owned(Thread, 1), Owned(Thread, 2)});
    WaitFor("must be a costume");
    Tap("OK");
    Wait(0.2);
    Pick(Owned(Cape));
    WaitFor("become a finer one");
    Tap("OK");
    Wait(0.2); // there is no better version of this costume
    Pick(Owned(Hat));
    EXPECT_FALSE(Offers(MoonHat)); // the moon hat has another grade
    Picture("compose-equal");
    Pick(Owned(Thread, 0));
    Pick(Owned(Thread, 1));
    EXPECT_TRUE(Sees("Pick three costumes"));

    pickAll({Owned(Hat, 1), Owned(Hat, 2)});
    Tap("Start");
    WaitFor("will be gone");
    Tap("YesButton");
    Wait(0.3);
    UntilTheShowIsOver();
    Picture("compose-result");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Own().CharItemInfo.GetUserItems(MoonHat).size(), 2u);
    ExpectTheSameOnTheServer();

    pickAll({Owned(Hat), Owned(Robe), Owned(Cape)});
    Picture("compose-random");
    Tap("Start");
    WaitFor("will be gone");
    Tap("YesButton");
    Wait(0.3);
    UntilTheShowIsOver();
    Tap("OK");
    Wait(0.3);
    ExpectTheSameOnTheServer();
}

} // namespace
