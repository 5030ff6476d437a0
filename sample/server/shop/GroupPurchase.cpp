#include "sample/server/shop/GroupPurchase.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/shop/Charge.h"

int GroupSale::Product::Sold() const {
    int sold = 0;
    for (const auto& [account, count] : bought) sold += count;
    return sold;
}

namespace {
struct Settled { // an account's refunds that the client hasn't been told about
    int paybacks = 0;
};
} // namespace

/// After the end of the sale, mails the refunds for the steps that were reached.
static void Settle(World& world) {
    constexpr int store = 936901, payback = 936924;
    auto& sale = world.Of<GroupSale>();
    if (world.Now() < sale.endsAt) return; // another sale has started since
    for (const GroupSale::Product& product : sale.products) {
        int back = 0;
        for (const auto& [need, value] : product.steps)
            if (product.Sold() >= need) back = value;
        for (const auto& [id, count] : product.bought) {
            const auto account = world.accounts.find(id);
            if (back == 0 || account == world.accounts.end()) continue;
            GiftData gift(E_GIFT_TYPE::DIA, 0, back * count);
            gift.whois_id = store;
            gift.contents_id = payback;
            SendLetter(world, account->second, gift);
            account->second.Of<Settled>().paybacks++;
        }
    }
    sale.products.clear();
}

ON_WAKE(AwaitTheSalesEnd) {
    const auto* sale = world.Kept<GroupSale>();
    if (!sale || sale->products.empty()) return;
    world.After(static_cast<double>(sale->endsAt - world.Now()) / 1000, {}, [&world] { Settle(world); });
}

void StartGroupSale(World& world, double hours) {
    auto& sale = world.Of<GroupSale>();
    Settle(world); // the previous sale
    sale.season++;
    sale.endsAt = world.Now() + static_cast<long long>(hours * 3'600'000);
    // A golden key and potions, cheaper than in the shop even without a refund.
    sale.products = {{1, 25, {E_GIFT_TYPE::ITEM, 3201, 1}, 50, 3, {{2, 3}, {5, 6}, {10, 9}}},
                     {2, 8, {E_GIFT_TYPE::HP_POTION, 0, 100}, 0, 0, {{10, 1}, {20, 2}}}};
    AwaitTheSalesEnd(world);
}

void TellOfGroupSale(User& user, GSObject& userInfo) {
    const auto& sale = user.world.Of<GroupSale>();
    if (user.account->Of<Settled>().paybacks > 0) userInfo.PutBool("gb", true);
    if (sale.endsAt <= user.world.Now()) return;
    userInfo.PutInt("gb_s", sale.season);
    userInfo.PutLong("gb_r", sale.endsAt - user.world.Now());
}

static bool IsTradable(const GiftData& gift) {
    const auto* item =
        gift.Kind() == E_GIFT_TYPE::ITEM ? SampleTable<&ItemData_DB::item_id>("ItemData").Find(gift.gift) : nullptr;
    return item && item->enable_trade;
}

COMMAND(REQUEST_GROUP_BUYING_INFO) {
    const auto& sale = user.world.Of<GroupSale>();
    if (sale.endsAt <= user.world.Now()) return;
    const auto listed = std::make_shared<GSArray>();
    for (const GroupSale::Product& each : sale.products) {
        const auto mine = each.bought.find(user.account->id);
        const Record record =
            Keys({{"1", each.id}, {"2", static_cast<uint8_t>(each.id)}, {"3", static_cast<uint8_t>(ePayType::DIA)},
                  {"4", each.price}, {"5", each.gift.gift_type}, {"6", each.gift.gift}, {"7", each.gift.item_count},
                  {"8", each.mostInAll}, {"9", each.mostEach}, {"10", uint8_t{IsTradable(each.gift)}},
                  {"t_n", each.Sold()}, {"m_n", mine == each.bought.end() ? 0 : mine->second}});
        for (size_t i = 0; i < each.steps.size(); i++) {
            record->PutInt(Format("d{0}_n", i + 1), each.steps[i].first);
            record->PutInt(Format("d{0}_r", i + 1), each.steps[i].second);
        }
        listed->AddGSObject(record);
    }
    reply.PutInt("2", sale.season);
    reply.PutGSArray("3", listed);
    reply.PutLong("4", sale.endsAt - user.world.Now());
}

COMMAND(REQUEST_GROUP_BUYING) {
    auto& sale = user.world.Of<GroupSale>();
    const auto product = std::ranges::find(sale.products, request.GetInt("2"), &GroupSale::Product::id);
    if (sale.endsAt <= user.world.Now() || request.GetInt("1") != sale.season || product == sale.products.end())
        throw Refused{ResultCode::NOT_EXISTS};
    int& bought = product->bought[user.account->id];
    if ((product->mostEach && bought >= product->mostEach) ||
        (product->mostInAll && product->Sold() >= product->mostInAll))
        throw Refused{ResultCode::LIMITED_GOODS};
    Charge(user, ePayType::DIA, product->price);
    bought++;
    reply.PutGSObject("2", Pay(user, {product->gift})->GetGSObject(0));
    reply.PutInt("3", product->Sold());
}

COMMAND(REQUEST_GROUP_BUYING_REWARD) {
    const int paybacks = std::exchange(user.account->Of<Settled>().paybacks, 0);
    reply.PutInt("1", paybacks);
    reply.PutInt("2", paybacks);
}
