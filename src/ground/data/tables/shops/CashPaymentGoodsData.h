#pragma once
#include "ground/data/db/Record.h"

/// One item of a package. The table is "RealCashGoods".
struct CashPaymentGoodsData {
    int id;
    int group_id; // realcash_goods_guroup_id of the product
    int goods_type, goods_id, goods_cnt;
    int everyday_lastday; // number of days of a daily package
    int everyday_pos, everyday_group_id;
    /// Above 0: the item is given on one day of a daily package, and this is the group of all its days.
    int everyday_goods_group_id;
    int everyday_count; // the day on which the item is given, from 1
    static constexpr const char* TableName = "RealCashGoods";
    COLUMNS(id, group_id, goods_type, goods_id, goods_cnt, everyday_lastday, everyday_pos, everyday_group_id,
            everyday_goods_group_id, everyday_count)

    static int64_t GroupKey(bool daily, int group) { return PairKey(daily, group); }
    int64_t Group() const {
        return everyday_goods_group_id >= 1 ? GroupKey(true, everyday_goods_group_id) : GroupKey(false, group_id);
    }
};
