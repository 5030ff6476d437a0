#include "features/market/MostListings.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/sets/PayType.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"
#include "sample/server/market/Market.h"
#include "sample/server/shop/Charge.h"

// The player's own listings: offering an item, and taking it back if no one buys it

using enum E_GIFT_TYPE;

namespace {

enum Status : uint8_t { Selling = 1, Settled = 3, Expired = 4 };

void CheckPrice(int total, int count, int least, int most) {
    if (count < 1 || total < int64_t{least} * count || total > int64_t{most} * count)
        throw Refused{ResultCode::IMPOSSIBLE};
}

OwnedItem TakeItem(User& user, int64_t serial, int count, int price) {
    OwnedCharacter& owner = PlayedBy(user);
    OwnedItem& item = owner.Item(serial);
    const ItemData_DB& kind = KindOf(item);
    const bool isStack = kind.max_count > 1;
    if (item.position != ITEM_POS::INVEN || kind.item_group_id == 0 || !(isStack ? kind.enable_trade : item.tradable))
        throw Refused{ResultCode::IMPOSSIBLE};
    if (count > item.Pieces()) throw Refused{ResultCode::NOT_VALUE};
    CheckPrice(price, count, kind.min_pay, kind.max_pay);
    Charge(user, ePayType::ELLY, Basis(BasisType::MARKET_ELLY_FEES));
    OwnedItem listed = item;
    if (isStack) listed.count = static_cast<int16_t>(count);
    owner.UseUp(item, count);
    return listed;
}

OwnedPet TakePet(User& user, int64_t serial, int count, int price) {
    Belongings& own = Belongings::Of(user);
    const OwnedPet pet = own.Pet(serial);
    const PetBookData_DB& kind = *SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(pet.id);
    if (pet.cid != 0 || !pet.tradable || kind.m_group_id == 0) throw Refused{ResultCode::IMPOSSIBLE};
    CheckPrice(price, count, kind.m_min_pay, kind.m_max_pay);
    if (count != 1) throw Refused{ResultCode::NOT_VALUE};
    Charge(user, ePayType::ELLY, Basis(BasisType::MARKET_ELLY_FEES));
    own.pets.remove_if([=](const OwnedPet& each) { return each.serial == serial; });
    return pet;
}

House::Furniture TakePiece(User& user, int64_t serial, int count, int price) {
    House& house = House::Of(user);
    const House::Furniture piece = house.Piece(serial);
    const FurniData& kind = piece.Kind();
    if (piece.isPlaced || piece.upgrade || !piece.tradable || kind.m_group_id == 0)
        throw Refused{ResultCode::IMPOSSIBLE};
    CheckPrice(price, count, kind.m_min_pay, kind.m_max_pay);
    if (count != 1) throw Refused{ResultCode::NOT_VALUE};
    Charge(user, ePayType::ELLY, Basis(BasisType::MARKET_ELLY_FEES));
    house.furniture.remove_if([=](const House::Furniture& each) { return each.serial == serial; });
    return piece;
}

} // namespace

Market::Listing& Market::Add(World& world, Listing listing) {
    const long long aMonthAgo = world.Now() - 30 * DayLength;
    std::erase_if(all, [=](const Listing& each) { return each.isSold && each.endsAt < aMonthAgo; });
    listing.serial = ++last;
    listing.endsAt = world.Now() + Basis(BasisType::MARKET_LIVE_TIME);
    return all.emplace_front(std::move(listing));
}

Record HandOver(User& user, const Market::Listing& listing) {
    switch (listing.kind) {
    case PET: Belongings::Of(user).pets.push_back(listing.pet); return WireRecords::TradedPet(listing.pet);
    case FURNI_ITEM: House::Of(user).furniture.push_back(listing.piece); return listing.piece.Record();
    default: break;
    }
    OwnedCharacter& owner = PlayedBy(user);
    // gives the stack a new serial number, because the seller may have kept a part of it
    if (KindOf(listing.item).max_count > 1)
        return WireRecords::KeyedItem(owner.Give(user.world, listing.item.id, listing.item.count));
    return WireRecords::KeyedItem(owner.items.emplace_back(listing.item));
}

COMMAND(REQUEST_USER_MARKET_REG) {
    Market& market = user.world.Of<Market>();
    const auto isOwn = [&](const Market::Listing& each) { return each.seller == user.account && !each.isSold; };
    if (std::ranges::count_if(market.all, isOwn) >= MostListings) throw Refused{ResultCode::NOT_USED_COMMAND};
    const int64_t serial = request.GetLong("1");
    const int price = request.GetInt("3"), count = request.GetInt("4");
    Market::Listing listing{.seller = user.account, .kind = E_GIFT_TYPE{request.GetByte("2")}, .price = price};
    if (listing.kind == ITEM) listing.item = TakeItem(user, serial, count, price);
    else if (listing.kind == PET) listing.pet = TakePet(user, serial, count, price);
    else if (listing.kind == FURNI_ITEM) listing.piece = TakePiece(user, serial, count, price);
    else throw Refused{ResultCode::IMPOSSIBLE};
    market.Add(user.world, listing);
    Happened(user, Deeds::MarketRegistration);
}

COMMAND(REQUEST_MY_MARKET_LIST) {
    const bool wantsSold = request.GetByte("1") == 1;
    constexpr size_t salesAPage = 10;
    std::vector<Record> listed;
    for (const Market::Listing& each : user.world.Of<Market>().all) {
        if (each.seller != user.account || each.isSold != wantsSold) continue;
        const long long left = std::max(each.endsAt - user.world.Now(), 0LL);
        const Status status = each.isSold ? Settled : left > 0 ? Selling : Expired;
        const Record entry = Keys({{"1", each.serial}, {"3", each.Id()}, {"4", static_cast<uint8_t>(each.kind)},
                                   {"5", each.price}, {"6", uint8_t{status}}, {"s", each.item.Pieces()}});
        if (!each.isSold) entry->PutLong("t", left);
        listed.push_back(entry);
    }
    // Sold items are sent in pages, the others in one list.
    const size_t first = wantsSold ? static_cast<size_t>(std::max(request.GetInt("2"), 1) - 1) * salesAPage : 0;
    const size_t end = std::min(listed.size(), wantsSold ? first + salesAPage : listed.size());
    const auto page = std::make_shared<GSArray>();
    for (size_t i = first; i < end; i++) page->AddGSObject(listed[i]);
    reply.PutGSArray("1", page);
    reply.PutBool("2", end < listed.size());
}

COMMAND(REQUEST_USER_MARKET_REG_CANGEL) {
    Market& market = user.world.Of<Market>();
    const auto found = std::ranges::find(market.all, request.GetLong("1"), &Market::Listing::serial);
    if (found == market.all.end() || found->seller != user.account || found->isSold)
        throw Refused{ResultCode::NOT_EXISTS};
    CheckRoom(user, {{found->kind, found->Id(), 1}});
    reply.PutGSObject("1", HandOver(user, *found));
    market.all.erase(found);
}
