#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/shops/ItemShopData.h"
#include "sample/server/Basis.h"
#include "sample/server/account/CountItem.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/marriage/WeddingHall.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/social/Friendships.h"

namespace {

/// Items that a character has sold and can buy back, newest last.
struct SoldItems {
    struct Sold {
        OwnedItem item;
        int price;
        long long at;
    };
    static constexpr size_t Most = 30;
    std::list<Sold> all;
};

int PriceOf(User& user, const OwnedItem& item, int count, bool toNpc) {
    const ItemData_DB& kind = *SampleTable<&ItemData_DB::item_id>("ItemData").Find(item.id);
    const int price = kind.sell_gold * count;
    return price + GuildShare(user, GuildSkillType::ITEM_SELL_ELLY_SALE, price) +
           (toNpc ? static_cast<int>(int64_t{price} * Basis(BasisType::TOWN_SELL_PRICE) / 1000) : 0);
}

bool IsWorn(const OwnedItem& item) { return item.position > ITEM_POS::COS_INVEN; }

int SellOwned(User& user, int64_t serial, bool toNpc) {
    OwnedCharacter& character = PlayedBy(user);
    auto& sold = character.Of<SoldItems>().all;
    const OwnedItem& item = character.Item(serial);
    const int price = PriceOf(user, item, item.Pieces(), toNpc);
    sold.push_back({item, price, user.world.Now()});
    if (sold.size() > SoldItems::Most) sold.pop_front();
    character.items.remove_if([&](const OwnedItem& each) { return each.serial == serial; });
    EarnGold(user, price);
    return price;
}

const OwnedItem* Sellable(User& user, int64_t serial) {
    for (const OwnedItem& item : PlayedBy(user).items)
        if (item.serial == serial) return IsWorn(item) ? nullptr : &item;
    return nullptr;
}

void RefuseSale(GSObject& reply) { reply.PutByte("0", ResultCode::NOT_SELL_ITEM->Key); }

/// Sells all items, or none.
void SellToNpc(User& user, const std::set<int64_t>& serials, GSObject& reply) {
    int gold = 0;
    for (const int64_t serial : serials)
        if (!Sellable(user, serial)) throw Refused{ResultCode::NOT_EXISTS};
    for (const int64_t serial : serials) gold += SellOwned(user, serial, true);
    reply.PutInt("1", gold);
}

/// If the client has a wrong count, replies with the right one.
void SellOne(User& user, int64_t serial, int count, GSObject& reply) {
    const OwnedItem* item = Sellable(user, serial);
    if (!item) throw Refused{ResultCode::NOT_EXISTS};
    if (item->Pieces() == count) return reply.PutInt("1", SellOwned(user, serial, false));
    RefuseSale(reply);
    reply.PutInt("1", item->Pieces());
}

/// Sells the items whose counts match the client's. The reply lists the others.
void SellBulk(User& user, const GSArray& wanted, GSObject& reply) {
    int gold = 0;
    const auto left = std::make_shared<GSArray>();
    for (const GSDataWrapper& each : wanted) {
        const int64_t serial = each.GetGSObject()->GetLong("1");
        const OwnedItem* item = Sellable(user, serial);
        if (item && item->Pieces() == each.GetGSObject()->GetInt("2")) gold += SellOwned(user, serial, false);
        else left->AddGSObject(Keys({{"1", serial}}));
    }
    reply.PutInt("1", gold);
    if (left->Size() == 0) return;
    RefuseSale(reply);
    reply.PutGSArray("4", left);
}

/// The partner who gets a wedding gift.
Account& GiftedBy(User& user, const ItemShopData& line) {
    const WeddingHall& hall = WeddingHall::Of(user);
    const int cid = line.ShopType() == ShopType::MarryGiftGroom ? hall.groom : hall.bride;
    const Known gifted = FindCharacter(user.world, cid);
    if (!gifted) throw Refused{ResultCode::NOT_EXISTS};
    return *gifted.account;
}

void SendWeddingGift(User& user, Account& gifted, const ItemShopData& line) {
    constexpr int bestWishes = 985175;
    GiftData gift(E_GIFT_TYPE::ITEM, line.item_id, std::max(line.count, 1));
    gift.senderName = PlayedBy(user).name;
    gift.contents_id = bestWishes;
    SendLetter(user.world, gifted, std::move(gift));
}

} // namespace

COMMAND(REQUEST_BUY_ITEM_SHOP) {
    const ItemShopData* line = SampleTable<&ItemShopData::id>().Find(request.GetInt("1"));
    if (!line || line->npc_id != request.GetInt("2")) throw Refused{ResultCode::NOT_EXISTS};
    Account* gifted = line->IsWeddingGift() ? &GiftedBy(user, *line) : nullptr;
    if (!gifted) CheckRoom(user, {{E_GIFT_TYPE::ITEM, line->item_id, 1}});
    if (const auto [currency, price] = line->Price(); currency) Charge(user, currency->ConvertToPayType()->Key, price);
    if (gifted) return SendWeddingGift(user, *gifted, *line);
    const OwnedItem& bought =
        PlayedBy(user).Gain(user.world, line->item_id, static_cast<int16_t>(std::max(line->count, 1)));
    CountItem(user, line->item_id);
    reply.PutGSObject("1", WireRecords::PackedItem(bought));
}

COMMAND(REQUEST_SELL_ITEM) {
    const std::vector<int64_t>& serials = request.GetLongArray("1");
    if (request.ContainsKey("4")) SellBulk(user, *request.GetGSArray("4"), reply);
    else if (request.ContainsKey("2")) SellToNpc(user, {serials.begin(), serials.end()}, reply);
    else if (serials.size() == 1) SellOne(user, serials.front(), request.GetInt("3"), reply);
    else throw Refused{ResultCode::NOT_VALUE};
}

COMMAND(REQUEST_REBUY_ITEM_LIST) {
    const auto listed = std::make_shared<GSArray>();
    for (const auto& sold : PlayedBy(user).Of<SoldItems>().all)
        listed->AddGSObject(Keys({{"1", WireRecords::PackedItem(sold.item)},
                                  {"2", static_cast<uint8_t>(sold.item.position)},
                                  {"3", sold.price},
                                  {"4", int64_t{sold.at}}}));
    reply.PutGSArray("1", listed);
}

COMMAND(REQUEST_REBUY_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    auto& sold = character.Of<SoldItems>().all;
    const int64_t serial = request.GetLong("2");
    const auto found = std::ranges::find(sold, serial, [](const auto& each) { return each.item.serial; });
    if (found == sold.end()) throw Refused{ResultCode::NOT_EXISTS};
    CheckRoom(user, {{E_GIFT_TYPE::ITEM, found->item.id, 1}});
    Charge(user, ePayType::ELLY, found->price);
    reply.PutGSObject("1", WireRecords::PackedItem(character.items.emplace_back(found->item)));
    sold.erase(found);
}
