#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/tables/social/SocialMotionData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/shop/Charge.h"
#include "sample/server/shop/Products.h"
#include "sample/server/social/Motions.h"

#include <cmath>
#include <set>

using Rows = std::vector<const CashShopData*>;

// Costumes and motions are sold like other products, but a set of costumes may have a discount.

static void GiveCostume(User& user, const CashShopData& product, const Request&, GSObject& reply) {
    const auto given = Pay(user, {{E_GIFT_TYPE::ITEM, product.drop_list_id, 1}});
    if (!reply.ContainsKey("1")) return reply.PutGSArray("1", given);
    for (const GSDataWrapper& each : *given) reply.GetGSArray("1")->Add(each);
}

static bool RefuseKnown(User& user, const CashShopData& product, const Request&) {
    if (PlayedBy(user).Of<LearnedMotions>().ids.contains(static_cast<int16_t>(product.drop_list_id)))
        throw Refused{ResultCode::ALREADY_EXISTS};
    return false;
}

/// Refuses a costume whose sale has ended. Items sold only as part of a set have no end date of their own.
static bool RefusePastSale(User& user, const CashShopData& product, const Request&) {
    const DateTime now = CommonUtil::LongToDateTime(user.world.Now());
    const bool ends = !product.timeout.empty() && product.not_sell_item_flag == 0;
    if (ends && DateTime::Parse(product.timeout) <= now) throw Refused{ResultCode::NOT_EXISTS};
    return false;
}

static const ProductKind costume(14, GiveCostume, RefusePastSale);
static const ProductKind motion(
    16,
    [](User& user, const CashShopData& product, const Request&, GSObject&) {
        PlayedBy(user).Of<LearnedMotions>().ids.insert(static_cast<int16_t>(product.drop_list_id));
    },
    RefuseKnown);

static const ItemData_DB& CostumeOf(const CashShopData& row) {
    return *SampleTable<&ItemData_DB::item_id>("ItemData").Find(row.drop_list_id);
}

/// The price of these costumes, with the discounts for complete sets.
static int LowestPrice(const Rows& rows) {
    std::map<int, Rows> sets;
    for (const CashShopData* row : rows) sets[CostumeOf(*row).set_table_id].push_back(row);
    int price = 0;
    for (const auto& [set, pieces] : sets) {
        int full = 0;
        for (const CashShopData* row : pieces) full += row->pay;
        const float share = pieces.size() > 1 && set != 0 ? static_cast<float>(100 - pieces[0]->sale) / 100.f : 1;
        std::set<int> types;
        for (const ItemData_DB& item : SampleTable<&ItemData_DB::item_id>("ItemData").Rows())
            if (set != 0 && item.set_table_id == set) types.insert(item.item_type);
        price += types.size() == pieces.size() ? static_cast<int>(std::floor(static_cast<float>(full) * share)) : full;
    }
    return price;
}

COMMAND(REQUEST_CHOICE_ITEMSHOP_SET) {
    Rows rows;
    for (const int id : request.GetIntArray("1")) rows.push_back(&ProductKind::Row(id));
    for (const CashShopData* row : rows)
        if (ShopTabType{row->shop_tab} != ShopTabType::BeautyShop_Costume) throw Refused{ResultCode::NOT_VALUE};
    Sell(user, request.GetIntArray("1"), request, reply, LowestPrice(rows));
}

// Face, hair and hair colour, which are shown to everyone on the map

COMMAND(BUY_ALL_BEAUTY) {
    OwnedCharacter& character = PlayedBy(user);
    uint8_t* const looks[] = {&character.face, &character.hair, &character.hairColor};
    std::vector<GSObject::Entry> keys{{"c", character.cid}};
    int price = 0;
    std::vector<std::pair<uint8_t*, uint8_t>> changes;
    for (int kind = 1; kind <= 3; kind++) {
        const int id = request.GetInt(std::to_string(kind));
        if (id == 0) continue;
        const CashShopData& row = ProductKind::Row(id);
        const bool isLook = row.shop_tab == static_cast<int>(ShopTabType::BeautyShop_Face) ||
                            row.shop_tab == static_cast<int>(ShopTabType::BeautyShop_Dying);
        if (!isLook || row.drop_list_id != kind || ePayType{row.pay_type} != ePayType::DIA)
            throw Refused{ResultCode::NOT_VALUE};
        price += row.pay;
        changes.emplace_back(looks[kind - 1], static_cast<uint8_t>(row.drop_value));
        keys.push_back({kind == 1 ? "2" : kind == 2 ? "3" : "4", static_cast<uint8_t>(row.drop_value)});
    }
    if (changes.empty()) throw Refused{ResultCode::NOT_VALUE};
    Charge(user, ePayType::DIA, price);
    for (const auto& [look, value] : changes) *look = value;
    Room::Of(user).Tell(Protocol::BUY_ALL_BEAUTY, Keys(keys), &user);
    keys.push_back({"ud", price});
    reply = GSObject(keys);
}
