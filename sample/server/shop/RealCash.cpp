#include "engine/Json.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "ground/core/util/AesEncrypter.h"
#include "ground/data/tables/sets/PayType.h"
#include "sample/files/Files.h"
#include "sample/server/Downloads.h"
#include "sample/server/Server.h"
#include "sample/server/account/OtherLogins.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/shop/Payments.h"
#include "sample/server/shop/ProductLimits.h"
#include "sample/server/shop/Products.h"
#include "sample/services/SampleAccounts.h"
#include "sample/services/SamplePublisher.h"
#include "sample/store/SampleStore.h"
#include "user/services/IapPrice.h"

// A payment starts with an order. The store signs the order number into the receipt, so that only the account that
// ordered can redeem it, at any later time. Products for a character go to the one that ordered.

static const CashShopData& PaidRow(int id) {
    const CashShopData& row = ProductKind::Row(id);
    if (ePayType{row.pay_type} != ePayType::MONEY || !IapUtility::IsSoldForMoney(row))
        throw Refused{ResultCode::NOT_VALUE};
    return row;
}

static void CheckLimit(User& user, const CashShopData& row) {
    ProductLimits::Check(user, E_LIMIT_TYPE::BILLING, static_cast<int16_t>(row.id), DAY_TYPE{row.limit_day_type},
                         row.IsRewardPackage() ? 0 : row.limit_count);
}

/// Whether this would exceed the account's monthly limit. Before a user declares an age, there is no limit.
static bool IsOverTheLimit(User& user, const CashShopData& row) {
    const Payments& payments = user.account->Of<Payments>();
    return payments.age != 0 && payments.PaidThisMonth(user.world.Now()) + row.price > payments.PayableAMonth();
}

/// Returns the same as GrantPaid.
static uint8_t Deliver(User& user, OwnedCharacter& buyer, const CashShopData& row) {
    const uint8_t kind = GrantPaid(user, buyer, row);
    if (row.limit_count > 0)
        ProductLimits::Used(user, E_LIMIT_TYPE::BILLING, static_cast<int16_t>(row.id), DAY_TYPE{row.limit_day_type})++;
    user.account->Of<Payments>().all.push_back({buyer.cid, row.desc_id, user.world.Now(), row.price});
    return kind;
}

COMMAND(REQUEST_GET_PAYLOAD) {
    enum : uint8_t { NotSet = 1, Exceeded = 2 };
    const CashShopData& row = PaidRow(request.GetInt("4"));
    CheckLimit(user, row);
    CheckPackage(user, row);
    const Payments& payments = user.account->Of<Payments>();
    if (payments.age == 0) reply.PutByte("2", NotSet);
    else if (IsOverTheLimit(user, row))
        reply.PutByte("2", Exceeded);

    const auto* offer = user.account->Of<LimitedOffers>().Live(row.id, user.world.Now());
    const std::string number = Crypto::ToHex(Crypto::RandomBytes(16));
    user.world.Of<PaymentOrders>().byNumber[number] = {user.account->id, PlayedBy(user).cid, row.id,
                                                       offer ? offer->index : -1};
    reply.PutString("1", number);
}

static std::string ReceiptIn(User& user, const Request& request) {
    const DataKeys& keys = user.world.Of<DataKeys>();
    const std::string receipt = TextFrom(AesEncrypter(keys.key, keys.iv).decrypt(request.GetByteArray("7")->Bytes));
    if (SampleStore::Sign(user.world.Of<StoreKey>().key, receipt) != request.GetString("8"))
        throw Refused{ResultCode::NOT_VALUE};
    return receipt;
}

/// The character that ordered or, if it was deleted, the current one.
static OwnedCharacter& BuyerOf(User& user, const PaymentOrders::Order& order) {
    auto& characters = Belongings::Of(user).characters;
    const auto buyer = std::ranges::find(characters, order.cid, &OwnedCharacter::cid);
    return buyer == characters.end() ? PlayedBy(user) : *buyer;
}

COMMAND(REAL_CASH_SHOP) {
    const CashShopData& row = PaidRow(request.GetInt("1"));
    const Json receipt = Json::Parse(ReceiptIn(user, request));
    const auto& orders = user.world.Of<PaymentOrders>().byNumber;
    const auto order = orders.find(receipt["developerPayload"].AsText());
    if (order == orders.end() || order->second.account != user.account->id || order->second.product != row.id ||
        receipt["productId"].AsText() != IapUtility::GetStoreProductId(row))
        throw Refused{ResultCode::NOT_VALUE};

    const std::string token = receipt["purchaseToken"].AsText();
    auto& granted = user.world.Of<Ledger>().granted;
    if (granted.contains(token)) throw Refused{ResultCode::ALEARDY_CONSUME};
    granted[token] = {user.account->id, row.id};
    if (const uint8_t kind = Deliver(user, BuyerOf(user, order->second), row)) reply.PutInt("2", kind);
    for (auto& offer : user.account->Of<LimitedOffers>().all)
        if (offer.index == order->second.offer) offer.isSoldOut = true;
}

// Sales in the publisher's own shop

static bool DeliverSale(World& world, const std::string& token, int product) {
    const auto& outside = world.Of<OtherLogins>().outside;
    const auto payer = outside.find({ePlatformType::POLL_WORTH, AddressOfToken("publisher", token)});
    if (payer == outside.end()) return false;
    for (User& user : world.users) {
        if (!user.inGame || user.account->id != payer->second) continue;
        try {
            const CashShopData& row = ProductKind::Row(product);
            if (!SamplePublisher::Sells(row) || IsOverTheLimit(user, row)) return false;
            CheckLimit(user, row);
            Deliver(user, PlayedBy(user), row);
            return true;
        } catch (const Refused&) {
            return false;
        }
    }
    return false;
}

void TakePublisherSales(Files& files, Server& server) {
    files.SetPage("/resources/publisher_sale", [&server](const std::string& query) {
        std::map<std::string, std::string> values;
        for (const std::string& each : Text::Split(query, "&"))
            if (const auto parts = Text::SplitAt(each, "="); parts.size() == 2) values[parts[0]] = parts[1];
        int product = 0;
        bool isDelivered = false;
        if (TryParse(values["product"], product))
            server.Do([&](World& world) { isDelivered = DeliverSale(world, values["token"], product); });
        return Files::Page{"", isDelivered ? 200 : 403};
    });
}
