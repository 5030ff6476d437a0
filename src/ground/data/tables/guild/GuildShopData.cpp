/*
 * Works out the price icon and the contents of a guild shop product.
 */
#include "ground/data/tables/guild/GuildShopData.h"

#include "ground/data/tables/shops/CashShopData.h"

std::string GuildShopData::PayIcon() const { return CashShopData::PayIconOf(pay_type); }

// Unused slots are left out and the order is kept: types 4, 0, 2 give two gifts.
std::vector<GiftData> GuildShopData::GetGiftList() const {
    std::vector<GiftData> goods;
    if (product_type1 != 0) goods.emplace_back(product_type1, product_id1, product_size1);
    if (product_type2 != 0) goods.emplace_back(product_type2, product_id2, product_size2);
    if (product_type3 != 0) goods.emplace_back(product_type3, product_id3, product_size3);
    return goods;
}
