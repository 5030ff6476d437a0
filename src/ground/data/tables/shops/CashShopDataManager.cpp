#include "ground/data/tables/shops/CashShopDataManager.h"

#include "ground/core/Debugs.h"

TABLE_MANAGER(CashShopDataManager);

void CashShopDataManager::ReadData(OrvaneDB& db) {
    products.Read(db.GameDB());
    byTab.Build(products.Rows());
    for (const CashShopData& product : products.Rows())
        if (products.Find(product.id) != &product) Debugs::LogError("The key already exists");
}
