#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/shops/CashPaymentGoodsData.h"

/// The contents of packages.
class CashPaymentGoodsDataManager
    : public OrvaneDataMono<CashPaymentGoodsDataManager, eDataManagerType::CashPaymentGoodsDataManager> {
public:
    using Goods = RowRange<CashPaymentGoodsData, int64_t>;

    const Records<CashPaymentGoodsData>& CashGoodsDataList() const { return goods.Rows(); }
    /// What a package gives immediately. A daily package's first row has the number of days and the daily group.
    Goods GetCashGoodsData(int group_id) const;
    Goods GetDailyGoodsDataGroup(int everyday_group_id) const;
    std::vector<const CashPaymentGoodsData*> GetDailyGoodsDatas(int everyday_group_id, int day) const; // from 1
    void ReadData(OrvaneDB& db) override;

private:
    Table<&CashPaymentGoodsData::Group, Duplicates::FirstWins> goods;
};
