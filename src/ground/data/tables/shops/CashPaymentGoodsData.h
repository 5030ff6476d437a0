#pragma once
#include "ground/data/db/Record.h"

/// One of the goods in a package: the table "RealCashGoods".
struct CashPaymentGoodsData {
    int id;
    int group_id; // a product's realcash_goods_guroup_id
    int goods_type, goods_id, goods_cnt;
    int everyday_lastday; // the days that a daily package runs
    int everyday_pos, everyday_group_id;
    int everyday_goods_group_id; // from 1: one of the goods of a day, and its group
    int everyday_count;          // that day
    static constexpr const char* TableName = "RealCashGoods";
    COLUMNS(id, group_id, goods_type, goods_id, goods_cnt, everyday_lastday, everyday_pos, everyday_group_id,
            everyday_goods_group_id, everyday_count)

    static int64_t GroupKey(bool daily, int group) { return PairKey(daily, group); }
    int64_t Group() const {
        return everyday_goods_group_id >= 1 ? GroupKey(true, everyday_goods_group_id) : GroupKey(false, group_id);
    }
};
