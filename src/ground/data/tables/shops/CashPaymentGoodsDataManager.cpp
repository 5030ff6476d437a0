/*
 * Loads the contents of packages and finds them by group. Rows given at once and rows given on a
 * certain day share one table, and the flag in the group key keeps them apart.
 */
#include "ground/data/tables/shops/CashPaymentGoodsDataManager.h"

TABLE_MANAGER(CashPaymentGoodsDataManager);

void CashPaymentGoodsDataManager::ReadData(OrvaneDB& db) { goods.Read(db.GameDB(), "RealCashGoods"); }

CashPaymentGoodsDataManager::Goods CashPaymentGoodsDataManager::GetCashGoodsData(int group_id) const {
    // The flag is needed because the numbers may coincide: package group 5 and daily group 5 have
    // different keys. Rows that belong to a daily group aren't included here.
    return goods.All(CashPaymentGoodsData::GroupKey(false, group_id));
}

CashPaymentGoodsDataManager::Goods CashPaymentGoodsDataManager::GetDailyGoodsDataGroup(int everyday_group_id) const {
    return goods.All(CashPaymentGoodsData::GroupKey(true, everyday_group_id));
}

std::vector<const CashPaymentGoodsData*> CashPaymentGoodsDataManager::GetDailyGoodsDatas(int everyday_group_id,
                                                                                         int day) const {
    std::vector<const CashPaymentGoodsData*> ofDay;
    // Scans all days of the group, since the key doesn't contain the day. A day can have several
    // items, and one without any gives an empty list.
    for (const CashPaymentGoodsData& row : GetDailyGoodsDataGroup(everyday_group_id))
        if (row.everyday_count == day) ofDay.push_back(&row);
    return ofDay;
}
