#pragma once
#include "ground/data/tables/shops/CashShopData.h"
#include "sample/server/User.h"

/// How the server hands over the products of one `goods_type`. A feature adds its own from its own file:
///     static const ProductKind draw(4, [](User& user, const CashShopData& product, GSObject& reply) { ... });
/// The price is paid by then, so it can't refuse any more; what there is no room for goes to the mailbox (Pay.h).
struct ProductKind {
    using Give = std::function<void(User& user, const CashShopData& product, GSObject& reply)>;
    using GiveAsked =
        std::function<void(User& user, const CashShopData& product, const Request& request, GSObject& reply)>;
    /// Before that: it may refuse. True if it has taken something else than the price.
    using Prepare = std::function<bool(User& user, const CashShopData& product, const Request& request)>;
    ProductKind(uint8_t goodsType, Give give); // throws if the type has one
    ProductKind(uint8_t goodsType, GiveAsked give, Prepare prepare);

    /// Refuses an unknown product or type.
    static const CashShopData& Row(int productId);
    static const ProductKind& Of(const CashShopData& product);

    GiveAsked give;
    Prepare prepare; // may be empty
};

/// The prices are the server's own. `together` is one that several may have instead of their sum.
void Sell(User& user, const std::vector<int>& ids, const Request& request, GSObject& reply,
          std::optional<int> together = {});

/// Begins the product's time without a bonus for a first purchase; false if that runs already, or there is no bonus.
bool NoteFirstPurchase(User& user, const CashShopData& product);
