#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/shops/CashShopData.h"

/// The products of all shops but those of NPCs.
class CashShopDataManager : public OrvaneDataMono<CashShopDataManager, eDataManagerType::CashShopDataManager> {
public:
    const Records<CashShopData>& CashShopDataList() const { return products.Rows(); }
    const CashShopData* GetCashShopData(int id) const { return products.Find(id); }
    auto GetCashShopDataList(int tabType) const { return byTab.All(tabType); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&CashShopData::id, Duplicates::FirstWins> products;
    Index<&CashShopData::shop_tab> byTab;
};
