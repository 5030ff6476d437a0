#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/items/Wearing.h"
#include "tests/features/items/use/BagUserTest.h"
#include "tests/support/SameDeeds.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Gains.h"
#include "user/badges/InducingObject.h"
#include "user/pets/AccountPetInfo.h"

/// Uses consumable items, and checks the effect on the client and on the sample server.
class UsedUpTest : public BagUserTest {
protected:
    static constexpr int Chest = 3002, GoldKey = 3201, BronzeKey = 3203, Tonic = 3204, Manual = 3205, Forgetting = 3206,
                         LuckyBag = 3207, Parcel = 3208, BluePouch = 3209, Soup = 3210, Head = 3211, Potion = 3001;
    /// Taps through the animation of the found items until it ends.
    void SeeWhatItHeld() {
        for (int i = 0; i < 20 && OrvaneUIManager::FindUIControlByUIView(UIControlType::UIEFFECT_POPUP_GACHA);
             ++i, Wait(0.6))
            TryTap("TouchButton");
    }
    /// Client and server must have the same gold, experience and items.
    void ExpectTheSameOnTheServer() {
        OnServer([&](::User& user) {
            const OwnedCharacter& own = PlayedBy(user);
            ExpectSameDeeds(user);
            EXPECT_EQ(own.gold, Own().Gold());
            EXPECT_EQ(own.exp, Own().EXP());
            EXPECT_EQ(own.items.size(), Own().CharItemInfo.UserItemList().size());
            for (const OwnedItem& item : own.items) {
                const auto mirrored = Own().CharItemInfo.GetUserItemByTempKey(item.serial);
                ASSERT_TRUE(mirrored) << item.id;
                EXPECT_EQ(mirrored->m_nItemCount, item.count) << item.id;
            }
        });
    }
};

TEST_F(UsedUpTest, ChestOpensWithTheChosenKey) {
    Join({.level = 5, .items = {{Chest, 2}, {GoldKey, 1}, {BronzeKey, 2}}});
    Wait(5);
    Use(Chest);
    WaitFor("Treasure box");
    Picture("treasure-box");
    const int gold = Own().Gold();
    Tap(Target("Open").Nth(0));
    Wait(1);
    EXPECT_EQ(std::tuple(Count(Chest), Count(GoldKey), Count(BronzeKey)), std::tuple(1, 0, 2));
    EXPECT_GE(Own().Gold(), gold + 5500);
    EXPECT_EQ(Count(1013), 1) << "the Iron Spear, as the character is a warrior";
    SeeWhatItHeld();
    ExpectTheSameOnTheServer();
    Tap(Target("Open").Nth(2));
    Wait(1);
    SeeWhatItHeld();
    EXPECT_EQ(std::tuple(Count(Chest), Count(BronzeKey)), std::tuple(0, 1));
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_TRESUREBOX)) << "no other key fits any more";
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, NextStackOfChestsIsUsedAutomatically) {
    Join({.level = 5, .items = {{Chest, 1}, {Chest, 1}, {BronzeKey, 2}}});
    Wait(5);
    Use(Chest);
    WaitFor("Treasure box");
    for (const int left : {1, 0}) {
        Tap(Target("Open").Nth(2));
        Wait(1);
        SeeWhatItHeld();
        EXPECT_EQ(Count(Chest), left);
    }
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, ChestDetailsCountNewChests) {
    Join({.level = 5, .items = {{Chest, 3}}});
    Wait(5);
    Use(Chest);
    WaitFor("Treasure box");
    const auto panel = CommonDetail::Instance();
    const auto shown = [&] { return panel->m_CommonSlot()->m_UIView->m_textRightBottom->Text(); };
    EXPECT_EQ(shown(), "3");
    Record found;
    OnServer([&](::User& user) { found = Keys({{"1", Pay(user, {{E_GIFT_TYPE::ITEM, Chest, 1}})}}); });
    TakeGains(found, {.goods = "1"});
    Wait(0.5);
    EXPECT_TRUE(panel->IsShowing());
    EXPECT_EQ(shown(), "4");
    Picture("chest-details");
}

TEST_F(UsedUpTest, BagsAndParcelsGiveTheirContents) {
    Join({.items = {{LuckyBag, 2}, {Parcel, 1}}});
    Use(LuckyBag);
    SeeWhatItHeld();
    Use(Parcel);
    SeeWhatItHeld();
    EXPECT_EQ(std::tuple(Count(LuckyBag), Count(Parcel)), std::tuple(1, 0));
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, FirstGiftHoldsAPetAndSomethingToWear) {
    constexpr int gift = 3621, cloak = 2225;
    Join({.items = {{gift, 1}}});
    const size_t pets = AccountDataManager::Instance()->AccountPet().UserPetList.size();
    Use(gift);
    Wait(0.5);
    Picture("first-gift", {"BattleFieldUI", "WINDOW_ITEM"});
    SeeWhatItHeld();
    EXPECT_EQ(std::tuple(Count(gift), Count(cloak), Own().Gold()), std::tuple(0, 1, 300));
    EXPECT_EQ(AccountDataManager::Instance()->AccountPet().UserPetList.size(), pets + 1);
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, WeaponBundleSuitsThePlayersJob) {
    constexpr int bundle = 3622, bow = 1064;
    Join({.job = 4, .level = 2, .items = {{bundle, 1}}});
    Use(bundle);
    SeeWhatItHeld();
    EXPECT_EQ(std::tuple(Count(bundle), Count(bow)), std::tuple(0, 1));
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, PrizeWeaponsSuitEachJob) {
    Join();
    OnServer([](::User& user) {
        const auto& items = SampleTable<&ItemData_DB::item_id>("ItemData");
        OwnedCharacter& winner = PlayedBy(user);
        for (winner.job = 1; winner.job <= 12; winner.job++)
            for (const int sword : {1001, 1002, 1062, 1632}) {
                const ItemData_DB& prize = *items.Find(PrizeFor(winner, {E_GIFT_TYPE::ITEM, sword, 1}).gift);
                EXPECT_TRUE(IsMadeFor(prize, winner)) << int{winner.job} << " wins " << prize.item_id;
                EXPECT_GE(prize.item_value_min + prize.item_value_max,
                          items.Find(sword)->item_value_min + items.Find(sword)->item_value_max);
                EXPECT_LE(prize.level, 5) << "the character must be able to use it just as soon";
            }
        winner.job = 1;
    });
}

TEST_F(UsedUpTest, ContentsAreMailedIfTheBagIsFull) {
    constexpr int sword = 1001, twig = 4002;
    std::vector<Hero::Item> items(40, {sword});
    items.push_back({Parcel, 2});
    Join({.items = items});
    Wait(5);
    Use(Parcel);
    SeeWhatItHeld();
    WaitFor("Waiting in the mailbox: 1");
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    EXPECT_EQ(std::pair(Count(Parcel), Count(twig)), std::pair(1, 0));
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, EachItemHasItsEffectOnce) {
    Join({.job = 2, .level = 10, .items = {{Tonic, 1}, {Manual, 1}, {Forgetting, 1}, {BluePouch, 1}, {Soup, 2}}});
    Wait(5);
    const auto skills = SkillTreeManager::Instance();
    Use(Forgetting);
    WaitFor("nothing to forget");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Count(Forgetting), 1);
    const int points = skills->SkillEnchantPoint();
    const int64_t blue = AccountDataManager::Instance()->BlueDia();
    Use(Tonic);
    WaitFor("Courage Tonic");
    Picture("tonic");
    Wait(2);
    Use(Manual);
    EXPECT_EQ(skills->SkillEnchantPoint(), points + 3);
    Use(BluePouch);
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), blue + 50);
    WaitFor("50 blue");
    Tap("OK");
    Wait(0.3);
    skills->Request_LevelUpSkill(skills->m_MySkillTreeList->Nodes().front());
    Wait(0.3);
    EXPECT_LT(skills->SkillEnchantPoint(), points + 3);
    Use(Forgetting);
    EXPECT_EQ(skills->SkillEnchantPoint(), points + 3);
    Wait(2);
    Use(Soup);
    EXPECT_EQ(Own().HealthEXP, 40);
    WaitFor("Delicious");
    Tap("OK");
    Wait(0.3);
    Use(Soup);
    WaitFor("still full");
    Tap("OK");
    EXPECT_EQ(std::tuple(Count(Tonic), Count(Manual), Count(BluePouch), Count(Forgetting), Count(Soup)),
              std::tuple(0, 0, 0, 0, 1));
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, DoubleTapUsesOnlyOneItem) {
    Join({.level = 10, .items = {{Tonic, 3}}});
    Wait(5);
    Use(Tonic);
    EXPECT_EQ(Count(Tonic), 2);
    Wait(2);
    const auto bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
    const Vector2 slot = PlaceOf(bag->ListUI()->GetSlot(Tonic));
    TapAt(slot);
    Wait(0.1);
    TapAt(slot);
    Wait(0.3);
    const Vector2 button = PlaceOf(CommonDetail::Instance()->GetButtonHandle(0).UIItem);
    TapAt(button);
    Wait(0.1);
    TapAt(button);
    Wait(2);
    EXPECT_EQ(Count(Tonic), 1);
    ExpectTheSameOnTheServer();
}

TEST_F(UsedUpTest, ScrollTeleportsAndClosesTheBag) {
    constexpr int scroll = 3102, town = 101, meadow = 102;
    Join({.level = 10, .map = meadow, .items = {{scroll, 2}}});
    Wait(5);
    Use(scroll);
    UntilPlaying(town);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_ITEM));
    EXPECT_FALSE(CommonDetail::Instance()->IsShowing());
    EXPECT_EQ(Count(scroll), 1);
}

TEST_F(UsedUpTest, TheBagCountsDownToTheNextMeal) {
    Join({.level = 10, .items = {{Soup, 2}}});
    Wait(5);
    Use(Soup);
    WaitFor("Delicious");
    Tap("OK");
    Wait(0.5);
    const auto bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM));
    const auto left = [&] { return Read(bag->ListUI()->GetSlot(Soup)); };
    const std::string before = left();
    EXPECT_THAT(before, testing::ContainsRegex("[0-9]+ min [0-9]+ s"));
    Wait(2);
    EXPECT_NE(left(), before);
    Picture("bag-digesting");
    Step(60.0 * BasisType::FOOD_ITEM_COOL_TIME->GetInt()); // the phone is asleep meanwhile
    Wait(0.2);
    EXPECT_THAT(left(), testing::Not(testing::HasSubstr(" s"))) << "the character can eat again";
}

TEST_F(UsedUpTest, MainCharacterChangesOnlyToAnother) {
    Join({.items = {{Head, 1}}});
    const auto account = AccountDataManager::Instance();
    Use(Head);
    Tap("OK");
    if (account->MainCharCID == Own().CID) return WaitFor("already is");
    Wait(0.5);
    EXPECT_EQ(account->MainCharCID, Own().CID);
}

TEST_F(UsedUpTest, RandomHairCanBeKeptOrDeclined) {
    constexpr int haircut = 3212, cap = 2001, hat = 2221;
    Join({.level = 10, .items = {{haircut, 3}, {cap, 1, ITEM_POS::HELMET}, {hat, 1, ITEM_POS::C_HELMET}}});
    FieldBot isa(server, {.name = "Isa"});
    Wait(5);
    const int before = Own().Hair();
    Use(haircut);
    WaitFor("Another hair");
    Wait(0.5);
    Picture("random-hair");
    Tap("confirmButton");
    Tap("OK");
    Wait(0.5);
    WaitFor("this one is lost");
    EXPECT_EQ(Count(haircut), 2);
    Picture("random-hair-drawn");
    Tap("cancelButton");
    Wait(0.5);
    EXPECT_EQ(Own().Hair(), before);

    Use(haircut);
    Wait(0.3);
    Tap("confirmButton");
    Tap("OK");
    Wait(0.5);
    LoseConnection();
    UntilPlaying(101);
    WaitFor("this one is lost"); // the popup opens again
    Tap("Keep it");
    Wait(0.5);
    EXPECT_NE(Own().Hair(), before);
    EXPECT_EQ(isa.Await(Protocol::REQUEST_CONFIRM_HAIR_FACE)->GetByte("2"), Own().Hair());
    OnServer([](::User& user) { EXPECT_EQ(PlayedBy(user).hair, Own().Hair()); });
}
