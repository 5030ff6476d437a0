#include "engine/Text.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/sets/Tier.h"
#include "sample/server/Basis.h"
#include "sample/server/Edition.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/account/Texts.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/PageOf.h"
#include "sample/server/field/Room.h"
#include "sample/server/market/Market.h"
#include "sample/server/shop/Charge.h"

// Offers of other players: first as groups of the same item, then one by one

using enum E_GIFT_TYPE;

namespace {

constexpr int PageLength = 10;

struct TodaysTrades {
    int16_t count = 0;
    long long day = 0;
};
TodaysTrades& Trades(User& user) {
    TodaysTrades& trades = user.account->Of<TodaysTrades>();
    if (trades.day != ServerDay(user.world)) trades = {0, ServerDay(user.world)};
    return trades;
}

struct Goods {
    int group = 0, name = 0, grade = 0;
    uint8_t subType = 0;
};
Goods Of(const Market::Listing& listing) {
    if (listing.kind == PET) {
        const auto& pet = *SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(listing.pet.id);
        return {pet.m_group_id, pet.pet_name_id, pet.pet_tier, pet.weapon_type};
    }
    if (listing.kind == FURNI_ITEM) {
        const FurniData& piece = listing.piece.Kind();
        return {piece.m_group_id, piece.furni_name_id, piece.furni_grade, static_cast<uint8_t>(piece.furni_layer)};
    }
    const auto& item = *SampleTable<&ItemData_DB::item_id>("ItemData").Find(listing.item.id);
    return {item.item_group_id, item.name_id, item.item_tier, item.item_type};
}

bool IsOpen(User& user, const Market::Listing& each) {
    return !each.isSold && each.seller != user.account && each.endsAt > user.world.Now();
}

/// Whether these goods match a search, for one kind or for all kinds of a category.
bool IsMeant(const Request& request, const Market::Listing& each, const Goods& goods) {
    enum : uint8_t { Weapons = 1, Armor = 2, Costumes = 4, OtherItems = 29 };
    const ItemBaseType type{goods.subType};
    const auto is = [&](uint8_t category) {
        if (category == Weapons) return ItemDataManager::IsWeapon(type);
        return category == Armor ? ItemDataManager::IsArmor(type) : ItemDataManager::IsCostume(type);
    };
    if (!request.ContainsKey("3")) return !request.ContainsKey("5") || is(request.GetByte("5"));
    const uint8_t wanted = request.GetByte("3");
    if (each.kind == ITEM && wanted == OtherItems) return !is(Weapons) && !is(Armor) && !is(Costumes);
    return wanted == goods.subType;
}

bool IsNamed(User& user, const Goods& goods, const std::string& part) {
    return part.empty() || Text::ContainsIgnoreCase(TextFor(user, goods.name), part);
}

/// Choice 1 is any grade; the others are ordered by rarity.
bool IsOfGrade(const Goods& goods, int choice) {
    if (choice <= 1) return true;
    const Tier* tier = Tier::GetTypeByKey(static_cast<uint8_t>(goods.grade));
    return tier->Order() == choice - 2;
}

Record OfferOf(const Market::Listing& listing) {
    if (listing.kind == FURNI_ITEM)
        return Keys({{"1", listing.serial},
                     {"2", listing.piece.serial},
                     {"3", listing.piece.id},
                     {"4", listing.piece.looksLike},
                     {"5", listing.price}});
    const Record offer =
        listing.kind == PET ? WireRecords::PackedPet(listing.pet) : WireRecords::PackedItem(listing.item);
    offer->PutInt("sg", listing.price);
    offer->PutLong("se", listing.serial);
    return offer;
}

Record Group(int group, E_GIFT_TYPE kind, int count) {
    return Keys({{"1", group}, {"2", static_cast<uint8_t>(kind)}, {"3", count}});
}

/// Writes one page. Returns true if there are more.
bool Page(const std::vector<Record>& all, int number, GSObject& reply) {
    const auto [page, hasNext] = PageOf(all, number - 1, PageLength);
    const auto listed = std::make_shared<GSArray>();
    for (const Record& each : page) listed->AddGSObject(each);
    reply.PutGSArray("1", listed);
    return hasNext;
}

} // namespace

ACCOUNT_BLOCK(TodaysTrades, WriteTrades) { block.WriteShort(Trades(user).count); }

COMMAND(REQUEST_MARKET_SEARCH) {
    const E_GIFT_TYPE kind{request.GetByte("2")};
    const std::string name = request.ContainsKey("1") ? request.GetString("1") : "";
    std::map<int, int> counts;
    for (const Market::Listing& each : user.world.Of<Market>().all) {
        if (each.kind != kind || !IsOpen(user, each)) continue;
        const Goods goods = Of(each);
        if (IsNamed(user, goods, name) && IsMeant(request, each, goods)) counts[goods.group]++;
    }
    std::vector<Record> groups;
    for (const auto& [group, count] : counts) groups.push_back(Group(group, kind, count));
    reply.PutBool("2", Page(groups, request.GetInt("4"), reply));
}

COMMAND(REQUEST_MARKET_BOOKMARK) {
    const auto marked = std::make_shared<GSArray>();
    for (const int group : request.GetIntArray("1"))
        for (const E_GIFT_TYPE kind : {ITEM, PET, FURNI_ITEM}) {
            const int count =
                static_cast<int>(std::ranges::count_if(user.world.Of<Market>().all, [&](const auto& each) {
                    return each.kind == kind && IsOpen(user, each) && Of(each).group == group;
                }));
            if (count > 0) marked->AddGSObject(Group(group, kind, count));
        }
    reply.PutGSArray("1", marked);
}

COMMAND(REQUEST_USER_MARKET_LIST) {
    const E_GIFT_TYPE kind{request.GetByte("2")};
    std::vector<const Market::Listing*> found;
    for (const Market::Listing& each : user.world.Of<Market>().all)
        if (each.kind == kind && IsOpen(user, each) && Of(each).group == request.GetInt("1") &&
            IsOfGrade(Of(each), request.GetByte("4")))
            found.push_back(&each);
    const bool cheapestFirst = request.GetByte("5") == 1;
    std::ranges::stable_sort(found, {}, [=](const auto* each) { return cheapestFirst ? each->price : -each->price; });
    std::vector<Record> offers;
    for (const Market::Listing* each : found) {
        offers.push_back(OfferOf(*each));
    }
    reply.PutBool("3", Page(offers, request.GetInt("3"), reply));
    reply.PutInt("2", static_cast<int>(offers.size()));
}

COMMAND(REQUEST_USER_MARKET_BUY) {
    Market& market = user.world.Of<Market>();
    const auto found = std::ranges::find(market.all, request.GetLong("1"), &Market::Listing::serial);
    if (found == market.all.end() || found->isSold || found->endsAt <= user.world.Now())
        throw Refused{ResultCode::NOT_EXISTS};
    if (found->seller == user.account || found->price != request.GetInt("3") ||
        Trades(user).count >= Basis(BasisType::MARKET_BUY_LIMIT))
        throw Refused{ResultCode::IMPOSSIBLE};
    CheckRoom(user, {{found->kind, found->Id(), 1}});
    const bool inDiamonds = user.world.Of<Edition>().marketTakesDiamonds;
    try {
        Charge(user, inDiamonds ? ePayType::DIA : ePayType::BLUE_DIA, found->price);
    } catch (const Refused&) {
        throw Refused{ResultCode::NOT_ENOUGHT_GOLD}; // the market uses this code for any currency
    }
    Trades(user).count++;
    reply.PutGSObject("1", HandOver(user, *found));
    Settle(user.world, *found);
}

void Settle(World& world, Market::Listing& listing) {
    constexpr int theMarket = 106131, somethingSold = 106151; // texts of the mail
    listing.isSold = true;
    const int proceeds = listing.price - listing.price * Basis(BasisType::MARKET_CAL_FEES) / 1000;
    GiftData money(world.Of<Edition>().marketTakesDiamonds ? DIA : BLUE_DIA, 0, proceeds);
    money.whois_id = theMarket, money.contents_id = somethingSold;
    SendLetter(world, *listing.seller, std::move(money));
    for (User& seller : world.users)
        if (seller.account == listing.seller)
            seller.Send(Protocol::RESULT_MARKET_SELL_ALARM, std::make_shared<GSObject>());
}
