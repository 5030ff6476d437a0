#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Packed.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/EventBoard.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/gacha/FreeDraws.h"
#include "sample/server/gacha/Odds.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/shop/Products.h"

using enum E_GIFT_TYPE;

namespace {

struct DrawHistory {
    struct Draw {
        int product = 0, price = 0; // product: a text id; price: in the currency of `paidWith`
        uint8_t paidWith = 0;
        int64_t at = 0;
        std::string goods;
    };
    std::vector<Draw> draws;
};

/// A type of gacha draw: the number of prizes, and the action that the draw counts as.
struct Kind {
    int count;
    const Deed* deed;
};
const std::map<uint8_t, Kind> kinds{
    {1, {1, &Deeds::PetDraw}},    {21, {1, &Deeds::PetDraw}}, {2, {11, &Deeds::PetDraw}}, {22, {11, &Deeds::PetDraw}},
    {3, {10, &Deeds::PetDraw}},   {28, {3, &Deeds::PetDraw}}, {4, {1, &Deeds::ItemDraw}}, {5, {1, &Deeds::ItemDraw}},
    {17, {11, &Deeds::ItemDraw}}, {37, {1, nullptr}},         {38, {11, nullptr}},
};

E_GAME_EVENT_TYPE EventOf(const CashShopData& product) {
    const Deed* deed = kinds.at(product.goods_type).deed;
    return deed == &Deeds::PetDraw    ? E_GAME_EVENT_TYPE::CashShopPetDrop
           : deed == &Deeds::ItemDraw ? E_GAME_EVENT_TYPE::CashShopItemDrop
                                      : E_GAME_EVENT_TYPE::CashShopCostumeDrop;
}

/// Pays with a ticket for this draw instead of money.
bool PayWithTicket(User& user, const CashShopData& product, const Request& request) {
    if (request.ContainsKey("5") && request.GetBool("5") && !EventCalendar::Find(user.world, EventOf(product)))
        throw Refused{ResultCode::NOT_IN_PROGRESS};
    if (ePayType{request.GetInt("2")} != ePayType::GACHA_ITEM) return false;
    OwnedCharacter& character = PlayedBy(user);
    OwnedItem& ticket = character.Item(request.GetLong("6"));
    const auto& kind = *SampleTable<&ItemData_DB::item_id>("ItemData").Find(ticket.id);
    if (ItemBaseType{kind.item_type} != ItemBaseType::GACHA_ITEM || kind.item_value_min != product.id)
        throw Refused{ResultCode::NOT_VALUE};
    character.UseUp(ticket);
    return true;
}

/// For currencies, the client's animations read the amount from a separate key.
Record Give(User& user, const GiftData& gift) {
    const Record given = Pay(user, {gift})->GetGSObject(0);
    const std::map<E_GIFT_TYPE, const char*> amounts{{DIA, "d"}, {MILEAGE, "mi"}, {BUDDY_POINT, "b"}, {GOLD, "e"}};
    if (const auto key = amounts.find(gift.Kind()); key != amounts.end()) given->PutInt(key->second, gift.item_count);
    return given;
}

void Remember(User& user, const CashShopData& product, ePayType paidWith, const std::vector<GiftData>& drawn) {
    std::string goods;
    for (const GiftData& gift : drawn)
        goods += (goods.empty() ? "" : ",") + std::to_string(gift.gift_type) + ":" + std::to_string(gift.gift);
    user.account->Of<DrawHistory>().draws.push_back(
        {product.desc_id, product.pay, static_cast<uint8_t>(paidWith), user.world.Now(), goods});
}

/// The last of eleven prizes is a free extra. Some products add a bonus prize.
void GiveDraw(User& user, const CashShopData& product, const Request& request, GSObject& reply) {
    const Kind& kind = kinds.at(product.goods_type);
    const auto job = JobBaseType{PlayedBy(user).job};
    const Odds odds = Odds::Now(user.world, product.id, job, false);
    std::vector<GiftData> drawn;
    for (int i = 0; i < kind.count; i++) drawn.push_back(odds.Draw(user.world));
    const bool hasExtra = kind.count == 11;
    const auto given = std::make_shared<GSArray>();
    for (size_t i = 0; i < drawn.size() - hasExtra; i++) given->AddGSObject(Give(user, drawn[i]));
    reply.PutGSArray("1", given);
    if (hasExtra) reply.PutGSObject("2", Give(user, drawn.back()));
    if (product.drop_value != 0) {
        drawn.push_back(Odds::Now(user.world, product.id, job, true).Draw(user.world));
        reply.PutGSObject("bn", Give(user, drawn.back()));
    }
    Remember(user, product, ePayType{request.GetInt("2")}, drawn);
    const bool isOfCostumes = EventOf(product) == E_GAME_EVENT_TYPE::CashShopCostumeDrop;
    if (kind.deed) Happened(user, isOfCostumes ? Deeds::CostumeDraw : *kind.deed, kind.count);
}

bool CheckFreeDraw(User& user, const CashShopData& product, const Request&) {
    FreeDraws::Check(user, product.goods_type);
    return true;
}

void GiveFreeDraw(User& user, const CashShopData& product, const GSObject&, GSObject& reply) {
    const GiftData drawn = Odds::Now(user.world, product.id, JobBaseType{PlayedBy(user).job}, false).Draw(user.world);
    reply.PutGSObject("11", Give(user, drawn));
    FreeDraws::Use(user, product.goods_type);
    Remember(user, product, ePayType::FREE_GATCHA, {drawn});
    const bool isOfPets = product.goods_type == 31 || product.goods_type == 33 || product.goods_type == 35;
    if (product.goods_type != 34) Happened(user, isOfPets ? Deeds::PetDraw : Deeds::ItemDraw);
}

const std::vector<ProductKind> products = [] {
    std::vector<ProductKind> all;
    for (const auto& [goodsType, kind] : kinds) all.emplace_back(goodsType, GiveDraw, PayWithTicket);
    for (uint8_t goodsType = 31; goodsType <= 36; goodsType++) all.emplace_back(goodsType, GiveFreeDraw, CheckFreeDraw);
    return all;
}();

} // namespace

COMMAND(REQUEST_GACHA_HISTORY) {
    const auto draws = std::make_shared<GSArray>();
    for (const auto& [product, price, paidWith, at, goods] : user.account->Of<DrawHistory>().draws)
        draws->AddGSObject(Keys({{"1", product}, {"2", price}, {"3", paidWith}, {"4", at}, {"5", goods}}));
    reply.PutGSArray("1", draws);
}

COMMAND(CASH_SHOP_WEIGHT) {
    const Odds odds =
        Odds::Now(user.world, request.GetInt("1"), JobBaseType{request.GetByte("2")}, request.GetBool("5"));
    const auto entries = std::make_shared<ByteArray>();
    for (const auto& [gift, weight] : odds.prizes) Append(*entries, gift.gift_type, gift.gift, weight);
    reply.PutLong("1", odds.Total());
    reply.PutInt("2", static_cast<int>(odds.prizes.size()));
    reply.PutByteArray("3", entries);
}
