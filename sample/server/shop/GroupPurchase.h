#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/User.h"

/// A sale in which all buy together: `world.Of<GroupSale>()`. None runs until StartGroupSale.
struct GroupSale {
    struct Product {
        int id = 0, price = 0;
        GiftData gift;
        int mostInAll = 0, mostEach = 0;        // 0: any number
        std::vector<std::pair<int, int>> steps; // so many sold: so much back for each
        std::map<std::string, int> bought;      // by account
        int Sold() const;
    };
    int season = 0;
    long long endsAt = 0;
    std::vector<Product> products;
};
void StartGroupSale(World& world, double hours);
void TellOfGroupSale(User& user, GSObject& userInfo);
