#pragma once
#include "ground/data/tables/shops/CashShopData.h"
#include "sample/server/User.h"

/// Defines how the server delivers products of one `goods_type`. Features add their own in their own files:
///     static const ProductKind draw(4, [](User& user, const CashShopData& product, GSObject& reply) { ... });
/// The function can't refuse any more, as the product is already paid for. Goods that don't fit go to the mailbox
/// (Pay.h).
struct ProductKind {
    using Give = std::function<void(User& user, const CashShopData& product, GSObject& reply)>;
    using GiveAsked =
        std::function<void(User& user, const CashShopData& product, const Request& request, GSObject& reply)>;
    /// Runs before payment, and can refuse. Returns true if it has already taken another form of payment.
    using Prepare = std::function<bool(User& user, const CashShopData& product, const Request& request)>;
    ProductKind(uint8_t goodsType, Give give); // throws if the type is already defined
    ProductKind(uint8_t goodsType, GiveAsked give, Prepare prepare);

    /// Refuses an unknown product.
    static const CashShopData& Row(int productId);
    static const ProductKind& Of(const CashShopData& product);

    GiveAsked give;
    Prepare prepare; // can be empty
};

/// Sells these products at the server's own prices. `together` is a lower price for all of them, which applies if the
/// client has shown it.
void Sell(User& user, const std::vector<int>& ids, const Request& request, GSObject& reply,
          std::optional<int> together = {});

/// Starts the time until the product's next first-purchase bonus. False if it is already running, or there is no bonus.
bool NoteFirstPurchase(User& user, const CashShopData& product);
