#include "sample/server/events/Happened.h"
#include "sample/server/shop/Products.h"

#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/shops/CashPaymentGoodsData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Packed.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Potions.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/shop/ProductLimits.h"

#include <stdexcept>

namespace {

auto& Kinds() {
    static std::map<uint8_t, ProductKind> kinds;
    return kinds;
}

// The cash shop's products. Currencies aren't in the reply, because the client adds them itself.

void GiveItems(User& user, const CashShopData& product, GSObject& reply) {
    reply.PutGSArray("1", Pay(user, {{E_GIFT_TYPE::ITEM, product.drop_list_id, std::max(product.drop_value, 1)}}));
}

void GiveBundle(User& user, const CashShopData& product, GSObject& reply) {
    std::vector<GiftData> gifts;
    for (const CashPaymentGoodsData& row : SampleTable<&CashPaymentGoodsData::id>("RealCashGoods").Rows())
        if (row.group_id == product.realcash_goods_guroup_id && row.everyday_goods_group_id < 1)
            gifts.emplace_back(static_cast<E_GIFT_TYPE>(row.goods_type), row.goods_id, row.goods_cnt);
    reply.PutGSArray("1", Pay(user, gifts));
}

void GivePotions(User& user, const CashShopData& product, GSObject& reply) {
    OwnedCharacter& character = PlayedBy(user);
    character.potions += product.drop_value;
    reply.PutInt("4", RefillPotions(user.world, character));
    reply.PutInt("h1", character.potions);
}

void GiveBuff(User& user, const CashShopData& product, GSObject& reply) {
    const long long now = user.world.Now();
    const auto* buff = PlayedBy(user).Of<Buffs>().Prolong(now, product.drop_list_id, product.drop_value * 60'000LL);
    if (!buff) throw Refused{ResultCode::NOT_EXISTS};
    const auto given = std::make_shared<GSArray>();
    given->AddByteArray(Packed(uint8_t{}, PlayedBy(user).cid, static_cast<int16_t>(product.drop_list_id),
                               int64_t{buff->endsAt - now}));
    reply.PutGSArray("b", given);
}

const ProductKind kinds[] = {
    {6, GiveBundle},
    {8, GiveBuff},
    {7, [](User& user, const CashShopData& row, GSObject&) { Belongings::Of(user).freeDia += row.drop_value; }},
    {9, [](User& user, const CashShopData& row, GSObject&) { EarnGold(user, row.drop_value); }},
    {10, [](User& user, const CashShopData& row, GSObject&) { Belongings::Of(user).blueDia += row.drop_value; }},
    {18, GivePotions},
    {19, GiveItems}, // a box
    {20, GiveItems},
};

struct FirstPurchases {
    std::map<int, std::optional<long long>> until; // empty: no end
};

} // namespace

ProductKind::ProductKind(uint8_t goodsType, GiveAsked give, Prepare prepare)
    : give(std::move(give)), prepare(std::move(prepare)) {
    if (!Kinds().emplace(goodsType, *this).second) throw std::logic_error("this type of goods is sold elsewhere");
}
ProductKind::ProductKind(uint8_t goodsType, Give give)
    : ProductKind(goodsType, [give](User& user, const CashShopData& product, const GSObject&, GSObject& reply) {
          give(user, product, reply);
      }, {}) {}

const CashShopData& ProductKind::Row(int productId) {
    const CashShopData* row = SampleTable<&CashShopData::id>().Find(productId);
    if (!row || row->visable == 0) throw Refused{ResultCode::NOT_EXISTS};
    return *row;
}

const ProductKind& ProductKind::Of(const CashShopData& product) {
    const auto found = Kinds().find(product.goods_type);
    if (found == Kinds().end()) throw Refused{ResultCode::NOT_VALUE};
    return found->second;
}

bool NoteFirstPurchase(User& user, const CashShopData& product) {
    constexpr long long day = 86'400'000;
    const long long now = user.world.Now();
    auto& until = user.account->Of<FirstPurchases>().until;
    const auto before = until.find(product.id);
    if (product.first_day_type == 0 || (before != until.end() && before->second.value_or(now + 1) > now)) return false;
    const DateTime today = CommonUtil::LongToDateTime(now);
    const DateTime nextMonth = DateTime(today.Year(), today.Month(), 1).AddMonths(1);
    switch (product.first_day_type) {
    case 1: until[product.id] = now + day; break;
    case 2: until[product.id] = now + 7 * day; break;
    case 3: until[product.id] = now + static_cast<long long>((nextMonth - today).TotalMilliseconds()); break;
    default: until[product.id] = std::nullopt;
    }
    return true;
}

/// A bonus in the same currency. Given before the product, because the client adds the product to this balance.
static void GiveFirstBonus(User& user, const CashShopData& product, GSObject& reply) {
    const std::map<int, E_GIFT_TYPE> currencies{
        {7, E_GIFT_TYPE::DIA}, {9, E_GIFT_TYPE::GOLD}, {10, E_GIFT_TYPE::BLUE_DIA}};
    const auto currency = currencies.find(product.goods_type);
    if (currency == currencies.end()) return;
    reply.PutGSArray("1", Pay(user, {{currency->second, 0, product.drop_value * product.first_rate / 1000}}));
}

COMMAND(REQUEST_USER_FIRST_GOODS_INFO) {
    const auto listed = std::make_shared<GSArray>();
    for (const auto& [product, until] : user.account->Of<FirstPurchases>().until)
        if (const int64_t left = until ? *until - user.world.Now() : -1; left > 0 || !until)
            listed->AddGSObject(Keys({{"1", product}, {"2", left}}));
    reply.PutGSArray("1", listed);
}

void Sell(User& user, const std::vector<int>& ids, const Request& request, GSObject& reply,
          std::optional<int> together) {
    const int currency = request.GetInt("2");
    int price = 0;
    std::vector<std::pair<const CashShopData*, const ProductKind*>> wanted;
    for (const int id : ids) {
        const CashShopData& row = ProductKind::Row(id);
        ProductLimits::Check(user, E_LIMIT_TYPE::CASH_ITEM, static_cast<int16_t>(id), DAY_TYPE{row.limit_day_type},
                             row.limit_count);
        const ProductKind& kind = ProductKind::Of(row);
        wanted.emplace_back(&row, &kind);
        if (kind.prepare && kind.prepare(user, row, request)) continue;
        if (row.pay_type != currency) throw Refused{ResultCode::NOT_VALUE};
        price += row.pay;
    }
    // The discount applies only if the client has shown it, which it does while the whole set is tried on.
    if (together && request.GetInt("3") == *together) price = *together;
    if (price > 0) Charge(user, ePayType{currency}, price);
    int mileage = 0;
    for (const auto& [row, kind] : wanted) {
        if (NoteFirstPurchase(user, *row)) GiveFirstBonus(user, *row, reply);
        kind->give(user, *row, request, reply);
        if (row->limit_count > 0)
            ProductLimits::Used(user, E_LIMIT_TYPE::CASH_ITEM, static_cast<int16_t>(row->id),
                                DAY_TYPE{row->limit_day_type})++;
        mileage += row->MileageInAll();
    }
    if (mileage == 0) return;
    Belongings::Of(user).mileage += mileage;
    reply.PutInt("m", mileage);
}

COMMAND(REQUEST_CHOICE_ITEMSHOP) { Sell(user, {request.GetInt("1")}, request, reply); }
