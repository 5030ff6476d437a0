#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Edition.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"
#include "sample/server/market/Market.h"
#include "tests/support/OnlineTest.h"

namespace {

class TraderTest : public OnlineTest {
protected:
    static constexpr int Jelly = 4001, IronSword = 1002, Cinder = 9011;

    /// Offers the item or pet, and returns whether the world's own trader buys it before the next offer.
    bool IsBought(int id, int16_t count, int price) {
        int64_t offer = 0;
        server.Do([&](World& world) {
            ::User& user = *WhoPlays(world, isa.cid);
            Market::Listing listing{.seller = user.account, .kind = E_GIFT_TYPE::ITEM, .price = price};
            if (id == Cinder) listing.kind = E_GIFT_TYPE::PET, listing.pet = Belongings::Of(user).GivePet(world, id);
            else listing.item = PlayedBy(user).Give(world, id, count);
            offer = world.Of<Market>().Add(world, listing).serial;
        });
        Frame(41);
        bool isSold = false;
        server.Do([&](World& world) {
            for (const Market::Listing& each : world.Of<Market>().all) isSold |= each.serial == offer && each.isSold;
        });
        return isSold;
    }

    FieldBot isa{server, {.name = "Isa"}};
};

/// The trader sells a piece of jelly for 1 and has 10 of them; he sells his Iron Swords for 95 and 120.
TEST_F(TraderTest, TraderPaysNoMoreThanHisOwnPrices) {
    server.Do([](World& world) { StockTheMarket(world); });
    EXPECT_FALSE(IsBought(Jelly, 1, 10));
    EXPECT_TRUE(IsBought(Jelly, 5, 5));
    EXPECT_FALSE(IsBought(Jelly, 500, 500)) << "more than he trades in";
    EXPECT_FALSE(IsBought(IronSword, 1, 96))
        << "the player could buy his sword for 95 and sell it back to him for more";
    EXPECT_TRUE(IsBought(IronSword, 1, 95));
    EXPECT_FALSE(IsBought(Cinder, 1, 20));
    EXPECT_TRUE(IsBought(Cinder, 1, 12));
}

TEST_F(TraderTest, TraderHasADailyLimitOfDiamonds) {
    server.Do([](World& world) {
        world.Of<Edition>().marketTakesDiamonds = true;
        StockTheMarket(world);
    });
    EXPECT_TRUE(IsBought(IronSword, 1, 95));
    EXPECT_TRUE(IsBought(IronSword, 1, 95));
    EXPECT_FALSE(IsBought(Cinder, 1, 12)) << "only 10 of his 200 diamonds for the day are left";
    EXPECT_TRUE(IsBought(Jelly, 10, 10));
    EXPECT_FALSE(IsBought(Jelly, 1, 1));
    Frame(24 * 3600);
    EXPECT_TRUE(IsBought(IronSword, 1, 95)) << "the next day he can spend diamonds again";
}

/// Otherwise hunting alone would earn enough diamonds for everything.
TEST_F(TraderTest, HuntedItemsAreWorthFewDiamonds) {
    constexpr int most = 15; // the trader's highest price for anything found by hunting
    server.Do([&](World& world) {
        StockTheMarket(world);
        int met = 0;
        for (const Market::Listing& each : world.Of<Market>().all) {
            int place = 0, least = 0;
            if (each.kind == E_GIFT_TYPE::PET) {
                const auto& pet = *SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(each.Id());
                place = pet.drop_map_index1, least = pet.m_min_pay;
            } else if (each.kind == E_GIFT_TYPE::ITEM && KindOf(each.item).item_type == 29) { // a material
                place = KindOf(each.item).drop_map_index1, least = KindOf(each.item).min_pay * each.item.count;
            }
            if (place == 0) continue;
            met++;
            EXPECT_LE(each.price, most) << each.Id();
            EXPECT_GE(each.price, least) << each.Id() << ": players can't sell it that cheaply";
        }
        EXPECT_GE(met, 8);
    });
}

/// Otherwise a player could earn diamonds without end, by buying chests and selling what is in them.
TEST_F(TraderTest, ChestContentsAreWorthLessThanTheChest) {
    constexpr int chest = 3002;
    const auto price = [](int id) {
        for (const CashShopData& row : SampleTable<&CashShopData::id>().Rows())
            if (row.drop_list_id == id && ePayType{row.pay_type} == ePayType::DIA) return row.pay;
        return 0;
    };
    server.Do([](World& world) { StockTheMarket(world); });
    for (const int key : {3201, 3202, 3203}) {
        Record opened;
        server.Do([&](World& world) {
            OwnedCharacter& own = PlayedBy(*WhoPlays(world, isa.cid));
            own.items.clear();
            opened = Keys({{"1", own.Give(world, chest).serial}, {"2", own.Give(world, key).serial}});
        });
        isa.Ask(Protocol::REQUEST_USE_BOX_KEY, opened);
        server.Do([&](World& world) {
            int worth = 0;
            for (const OwnedItem& found : PlayedBy(*WhoPlays(world, isa.cid)).items)
                for (const Market::Listing& each : world.Of<Market>().all)
                    if (each.item.id == found.id && KindOf(found).max_count > 1 && KindOf(found).enable_trade)
                        worth += each.price * found.Pieces() / each.item.Pieces();
            EXPECT_LT(worth, price(chest) + price(key)) << "with the key " << key;
        });
    }
}

} // namespace
