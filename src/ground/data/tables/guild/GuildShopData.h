#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/texts/cText.h"

#include <vector>

/// A product of the guild shop, which contains up to three different things.
struct GuildShopData {
    int shop_id, name_id, desc_id;
    int guild_point; // points that the guild gets for the purchase
    uint8_t pay_type;
    int pay;
    uint8_t product_type1, product_type2, product_type3; // gift types; 0: none
    int product_id1, product_size1, product_id2, product_size2, product_id3, product_size3;
    /// What must reach authority_value. 0: nothing. 1: the guild's level. 2 to 6: the level of its skill ATK_PER,
    /// DEF_PER, GOLD_PER, ITEM_SELL_ELLY_SALE or ITEM. 7: the buyer's position (1 vice master, 2 master).
    uint8_t authority_type;
    int authority_value;
    uint8_t limit_count, limit_day_type, limit_id; // purchases allowed per period; 0: no limit
    uint8_t icon, tab;
    int tab_lid;
    uint8_t tab_order, tendency;
    COLUMNS(shop_id, name_id, desc_id, guild_point, pay_type, pay, product_type1, product_id1, product_size1,
            product_type2, product_id2, product_size2, product_type3, product_id3, product_size3, authority_type,
            authority_value, limit_count, limit_day_type, limit_id, icon, tab, tab_lid, tab_order, tendency)

    static constexpr int EveryTendency = 3;

    std::string productName() const { return cText::GetText(name_id); }
    std::string description() const { return cText::GetText(desc_id); }
    std::string tabName() const { return cText::GetText(tab_lid); }
    std::string iconName() const { return std::to_string(icon); }

    const PayType* payType() const { return PayType::GetPayType(pay_type); }
    std::string PayIcon() const; // for real money, the icon of this edition's currency
    std::vector<GiftData> GetGiftList() const;
};
