#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/fight/Rewards.h"
#include "tests/support/FieldTest.h"
#include "user/account/Gains.h"
#include "user/badges/InducingObject.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/items/UserItemData.h"

using testing::ElementsAre, testing::Eq, testing::Field, testing::Ne;
using enum E_GIFT_TYPE;

class GivingTest : public FieldTest {
protected:
    static constexpr int Potion = 3001, Jelly = 4001, Sword = 1001, StackOfPotions = 99;
    /// Gives the player these gifts on the server, and lets the client handle the message about them.
    void Give(const std::vector<GiftData>& gifts) {
        Record message = Keys({});
        OnServer([&](::User& user) { message->PutGSArray("1", Pay(user, gifts)); });
        TakeGains(message, {.goods = "1"});
    }
    std::vector<GiftData> Letters() {
        std::vector<GiftData> letters;
        OnServer([&](::User& user) {
            for (const auto& letter : user.account->Of<Mailbox>().letters) letters.push_back(letter.gift);
        });
        return letters;
    }
    void FillTheBag() {
        OnServer([](::User& user) {
            while (FreeBagSlots(PlayedBy(user)) > 0) PlayedBy(user).Give(user.world, Sword);
        });
    }
};

TEST_F(GivingTest, GiftsAreTheSameOnClientAndServer) {
    Join({.gold = 100});
    const int before = Own().CharItemInfo.GetUserItemCount(Potion);
    Give({{ITEM, Potion, StackOfPotions + 2}, {ITEM, Sword, 2}, {GOLD, 0, 50}, {HP_POTION, 0, 3}, {BLUE_DIA, 0, 7}});
    EXPECT_EQ(Own().Gold(), 150);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Potion), before + StackOfPotions + 2);
    OnServer([&](::User& user) {
        const OwnedCharacter& own = PlayedBy(user);
        EXPECT_EQ(own.items.size(), Own().CharItemInfo.UserItemList().size());
        EXPECT_EQ(own.potions, Own().hp_potion);
        for (const OwnedItem& item : own.items) {
            const auto mirrored = Own().CharItemInfo.GetUserItemByTempKey(item.serial);
            ASSERT_TRUE(mirrored);
            EXPECT_EQ(mirrored->m_nItemCount, item.count);
        }
        EXPECT_THROW(Pay(user, {{GOLD, 0, 5}, {NONE, 0, 1}}), Refused);
        EXPECT_EQ(own.gold, 150); // nothing was given, as one of the gifts was refused
    });
}

TEST_F(GivingTest, GiftsAreMailedIfTheBagIsFull) {
    Join({.items = {{Potion, 10}}});
    const int before = Own().CharItemInfo.GetUserItemCount(Potion);
    FillTheBag();
    Give({{ITEM, Potion, 5}, {ITEM, Sword, 1}, {PET_TICKET, 0, 1}});
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Potion), before + 5); // the stack in the bag had room
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    const auto letters = Letters();
    ASSERT_THAT(letters, ElementsAre(Field(&GiftData::gift_type, Eq(static_cast<uint8_t>(PET_TICKET))),
                                     Field(&GiftData::gift, Sword)));
    EXPECT_THAT(letters[0].seq, Ne(letters[1].seq));
}

TEST_F(GivingTest, DroppedItemsAreMailedToo) {
    Join({.map = 102});
    FillTheBag();
    OnServer([](::User& user) {
        for (int kill = 0; kill < 3; ++kill)
            RewardKill(user, 900'000 + kill, *SampleTable<&MonsterData::monster_id>().Find(5001));
    });
    Wait(0.5);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    EXPECT_EQ(Letters().size(), 1u);
}
