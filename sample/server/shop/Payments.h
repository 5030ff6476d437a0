#pragma once
#include "sample/server/User.h"

#include <set>

class Files;
class Server;
struct CashShopData;

/// What an account has paid with real money, and how much it may pay a month.
struct Payments {
    struct Payment {
        int cid = 0, title = 0; // who bought it; the text id of its name
        long long at = 0;
        int amount = 0; // in the products' `price`
    };
    std::vector<Payment> all; // the newest last
    uint8_t age = 0;          // as the owner has declared it; 0 is not yet

    int PaidThisMonth(long long now) const;
    int PayableAMonth() const;
};

/// Kept in the world: what the app store signs receipts with.
struct StoreKey {
    using OfThisRun = void;
    std::vector<uint8_t> key;
};

/// Kept in the world: what the server has agreed to sell, by the number that the store signs into its receipt.
struct PaymentOrders {
    struct Order {
        std::string account;
        int cid = 0, product = 0, offer = -1;
    };
    std::map<std::string, Order> byNumber;
};

/// Kept in the world: the store's purchases that were granted, by their tokens. A grant and its entry are one step.
struct Ledger {
    struct Grant {
        std::string account;
        int product = 0;
    };
    std::map<std::string, Grant> granted;
};

/// The publisher's own shop tells the server what it has sold, at a page of the file server.
void TakePublisherSales(Files& files, Server& server);
