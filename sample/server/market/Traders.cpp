#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Edition.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/market/Market.h"

#include <climits>
#include <ranges>

using enum E_GIFT_TYPE;

namespace {

/// The simulated trader, whose account nobody can sign in to.
struct Trader {
    static constexpr const char* Id = "trader";
    static Account& AccountIn(World& world) { return world.OwnAccount(Id); }
    long long day = 0;
    int spentToday = 0;
};

struct Ware {
    E_GIFT_TYPE kind;
    int id, count, price; // total price
};
constexpr Ware stock[] = {
    {ITEM, 1001, 1, 30},         {ITEM, 1002, 1, 120},       {ITEM, 1002, 1, 95}, {ITEM, 1003, 1, 40},
    {ITEM, 1004, 1, 45},         {ITEM, 1005, 1, 50},        {ITEM, 1006, 1, 35}, {ITEM, 1021, 1, 40},
    {ITEM, 1022, 1, 42},         {ITEM, 1023, 1, 38},        {ITEM, 1024, 1, 55}, {ITEM, 1025, 1, 60},
    {ITEM, 1026, 1, 52},         {ITEM, 1027, 1, 70},        {ITEM, 1041, 1, 45}, {ITEM, 1042, 1, 140},
    {ITEM, 1043, 1, 900},        {ITEM, 1044, 1, 2400},      {ITEM, 2001, 1, 60}, {ITEM, 2002, 1, 75},
    {ITEM, 2101, 1, 210},        {ITEM, 2201, 1, 300},       {ITEM, 3003, 2, 80}, {PET, 9002, 1, 60},
    {PET, 9004, 1, 55},          {PET, 9012, 1, 50},         {FURNI_ITEM, 15002, 1, 90},
    {FURNI_ITEM, 15006, 1, 130}, {FURNI_ITEM, 15004, 1, 70},
    // Common drops cost little more than the fee for listing them. Otherwise hunting would be an endless source of
    // diamonds.
    {ITEM, 4001, 10, 10},        {ITEM, 4002, 10, 10},       {ITEM, 4003, 5, 10}, {PET, 9001, 1, 10},
    {PET, 9001, 1, 12},          {PET, 9003, 1, 10},         {PET, 9011, 1, 12},  {PET, 9021, 1, 15},
};
constexpr double SecondsBetweenPurchases = 40;

/// What the trader spends per day where the market takes ordinary diamonds: as many as the cash shop sells per day for
/// blue ones.
constexpr int DiamondsADay = 200;

/// The trader's own lowest price for that many, so that it never buys its goods back for more. For goods it doesn't
/// sell, the lowest price of their kind.
int WorthOf(const Market::Listing& listing) {
    const int count = listing.kind == ITEM ? listing.item.Pieces() : 1;
    int worth = INT_MAX, least = INT_MAX;
    for (const Ware& each : stock) {
        if (each.kind != listing.kind) continue;
        least = std::min(least, each.price / each.count);
        if (each.id == listing.Id()) worth = std::min(worth, each.price * std::min(count, each.count) / each.count);
    }
    return worth < INT_MAX ? worth : least;
}

bool HasOtherBuyers(const World& world, const Account& seller) {
    return std::ranges::any_of(world.users,
                               [&](const User& each) { return IsPlayer(each) && each.account != &seller; });
}

/// Buys the oldest listing of a player that is worth its price, unless other players could buy it.
void BuyFromAPlayer(World& world) {
    Trader& self = world.Of<Trader>();
    const Account* account = &Trader::AccountIn(world);
    const long long today = ServerDay(world);
    if (std::exchange(self.day, today) != today) self.spentToday = 0;
    const int purse = world.Of<Edition>().marketTakesDiamonds ? DiamondsADay - self.spentToday : INT_MAX;
    for (Market::Listing& each : world.Of<Market>().all | std::views::reverse) {
        if (each.isSold || each.seller == account || each.endsAt <= world.Now()) continue;
        if (each.price > std::min(WorthOf(each), purse) || HasOtherBuyers(world, *each.seller)) continue;
        self.spentToday += each.price;
        return Settle(world, each);
    }
}

void BuyNowAndThen(World& world) {
    struct Buying {
        using NotSaved = void;
        bool hasBegun = false;
    };
    if (!std::exchange(world.Of<Buying>().hasBegun, true))
        world.Every(SecondsBetweenPurchases, {}, [&world] { BuyFromAPlayer(world); });
}

/// The smith sells the same weapons for a little gold, so the trader's, which cost diamonds, are improved ones.
void Improve(OwnedItem& item) {
    constexpr int enchanted = 7; // the enchant level
    item.enchantExp = static_cast<int16_t>(enchanted * KindOf(item).upgrade_exp);
    item.grinding = static_cast<uint8_t>(KindOf(item).grinding_max_count);
}

} // namespace

void StockTheMarket(World& world) {
    Account& trader = Trader::AccountIn(world);
    trader.memory = {}; // removes the trader's earnings, which nobody needs
    std::erase_if(world.Of<Market>().all, [&](const Market::Listing& each) { return each.seller == &trader; });
    Belongings own;
    House house;
    OwnedCharacter seller;
    for (const Ware& ware : stock) {
        Market::Listing listing{.seller = &trader, .kind = ware.kind, .price = ware.price};
        if (ware.kind == ITEM) listing.item = seller.Give(world, ware.id, static_cast<int16_t>(ware.count));
        else if (ware.kind == PET) listing.pet = own.GivePet(world, ware.id);
        else listing.piece = house.Give(world, ware.id);
        listing.item.tradable = listing.pet.tradable = listing.piece.tradable = 1;
        if (ware.kind == ITEM) Improve(listing.item);
        seller.items.clear();
        world.Of<Market>().Add(world, listing);
    }
    BuyNowAndThen(world);
}

ON_WAKE(BuyMeanwhile) {
    if (world.accounts.contains(Trader::Id)) BuyNowAndThen(world);
}
