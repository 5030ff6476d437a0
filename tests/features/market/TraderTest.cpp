#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"
#include "sample/server/market/Market.h"
#include "tests/support/OnlineTest.h"

namespace {

using TraderTest = OnlineTest;

/// The world's own trader asks 1 for a piece of jelly, of which he has 50, and 120 for his better Iron Sword.
TEST_F(TraderTest, HePaysWhatHeAsksHimself) {
    constexpr int jelly = 4001, ironSword = 1002;
    FieldBot isa(server, {.name = "Isa"});
    const auto isBought = [&](int id, int16_t count, int price) {
        int64_t offer = 0;
        server.Do([&](World& world) {
            ::User& user = *WhoPlays(world, isa.cid);
            Market::Listing listing{.seller = user.account, .kind = E_GIFT_TYPE::ITEM, .price = price};
            listing.item = PlayedBy(user).Give(world, id, count);
            offer = world.Of<Market>().Add(world, listing).serial;
        });
        Frame(41);
        bool isSold = false;
        server.Do([&](World& world) {
            for (const Market::Listing& each : world.Of<Market>().all) isSold |= each.serial == offer && each.isSold;
        });
        return isSold;
    };
    server.Do([](World& world) { StockTheMarket(world); });
    EXPECT_FALSE(isBought(jelly, 1, 10));
    EXPECT_TRUE(isBought(jelly, 5, 5));
    EXPECT_FALSE(isBought(jelly, 500, 500)) << "more than he deals in";
    EXPECT_TRUE(isBought(ironSword, 1, 120));
    EXPECT_FALSE(isBought(ironSword, 1, 130));
}

} // namespace
