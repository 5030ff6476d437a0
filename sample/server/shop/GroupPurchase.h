#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/User.h"

/// A sale with refunds that grow with the number sold to everyone: `world.Of<GroupSale>()`. Started by StartGroupSale.
struct GroupSale {
    struct Product {
        int id = 0, price = 0;
        GiftData gift;
        int mostInAll = 0, mostEach = 0;        // 0: no limit
        std::vector<std::pair<int, int>> steps; // number sold, refund per piece
        std::map<std::string, int> bought;      // by account id
        int Sold() const;
    };
    int season = 0;
    long long endsAt = 0;
    std::vector<Product> products;
};
void StartGroupSale(World& world, double hours);
void TellOfGroupSale(User& user, GSObject& userInfo);
