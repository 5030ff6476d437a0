#include "ground/data/tables/shops/CashPaymentGoodsDataManager.h"

TABLE_MANAGER(CashPaymentGoodsDataManager);

void CashPaymentGoodsDataManager::ReadData(OrvaneDB& db) { goods.Read(db.GameDB(), "RealCashGoods"); }

CashPaymentGoodsDataManager::Goods CashPaymentGoodsDataManager::GetCashGoodsData(int group_id) const {
    return goods.All(CashPaymentGoodsData::GroupKey(false, group_id));
}

CashPaymentGoodsDataManager::Goods CashPaymentGoodsDataManager::GetDailyGoodsDataGroup(int everyday_group_id) const {
    return goods.All(CashPaymentGoodsData::GroupKey(true, everyday_group_id));
}
