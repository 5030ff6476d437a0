#pragma once
#include "sample/server/User.h"

#include <set>

class Files;
class Server;
struct CashShopData;

/// An account's payments with real money, and its monthly limit.
struct Payments {
    struct Payment {
        int cid = 0, title = 0; // the buyer, and the text id of the product's name
        long long at = 0;
        int amount = 0; // in the unit of the products' `price`
    };
    std::vector<Payment> all; // newest last
    uint8_t age = 0;          // age group declared by the user; 0: none yet

    int PaidThisMonth(long long now) const;
    int PayableAMonth() const;
};

/// Kept in the world: the key with which the app store signs receipts.
struct StoreKey {
    using NotSaved = void;
    std::vector<uint8_t> key;
};

/// Kept in the world: accepted orders, by the order number that the store signs into the receipt.
struct PaymentOrders {
    struct Order {
        std::string account;
        int cid = 0, product = 0, offer = -1;
    };
    std::map<std::string, Order> byNumber;
};

/// Kept in the world: the store purchases already delivered, by token. Delivery and entry are saved together.
struct Ledger {
    struct Grant {
        std::string account;
        int product = 0;
    };
    std::map<std::string, Grant> granted;
};

/// Receives the publisher's sales in its own shop, through a page of the file server.
void TakePublisherSales(Files& files, Server& server);
