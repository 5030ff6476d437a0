#pragma once
#include "engine/Pending.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/shops/CashShopData.h"

/// The products of all shops but those of NPCs.
class CashShopDataManager : public OrvaneDataMono<CashShopDataManager, eDataManagerType::CashShopDataManager> {
public:
    const Records<CashShopData>& CashShopDataList() const { return products.Rows(); }
    const CashShopData* GetCashShopData(int id) const { return products.Find(id); }
    auto GetCashShopDataList(int tabType) const { return byTab.All(tabType); }

    // The free pet draws; times are milliseconds from now.
    int64_t FreeNormalPetLeftTime = 0;
    uint8_t FreeNormalPetCnt = 0;
    int64_t FreePetTime() const { return PENDING("free pet draws", int64_t{0}); }
    void SetFreePetTime(int64_t left) { PENDING("free pet draws"); }
    void SetFreeBlueDiaPetTime(int64_t left) { PENDING("free pet draws"); }
    void ResetNormalPet() { PENDING("free pet draws"); }

    void ReadData(OrvaneDB& db) override;

    uint8_t FreeNormalItemCnt = 0;
    void SetFreeItemTime(int64_t milliseconds) { PENDING("free draws"); }
    void SetFreeNormalItemLeft(int64_t milliseconds) { PENDING("free draws"); }
    void SetFreeBlueDiaItemTimeDate(int64_t milliseconds) { PENDING("free draws"); }
    void NoticeFreeGacha() { PENDING("free draws"); }

private:
    Table<&CashShopData::id, Duplicates::FirstWins> products;
    Index<&CashShopData::shop_tab> byTab;
};
