#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/shops/CashShopData.h"

struct SocialMotionData;

enum class E_SOCIAL_MOTION_CASHSHOP_TYPE : int { ALL = 0, SPECIAL = 1, DANCE = 2, DANCE_SECOND = 3 };

/// The products of the cash shop, the package shops, the gacha shops and the beauty shop.
class CashShopDataManager : public OrvaneDataMono<CashShopDataManager, eDataManagerType::CashShopDataManager> {
public:
    const Records<CashShopData>& CashShopDataList() const { return products.Rows(); }
    const CashShopData* GetCashShopData(int id) const { return products.Find(id); }
    auto GetCashShopDataList(int tabType) const { return byTab.All(tabType); }
    /// Calls the converter for each product and returns the results that aren't empty, such as the ids in an app store.
    std::vector<std::string> Get(const std::function<std::string(const CashShopData&)>& converter) const;

    // The social motions in the beauty shop. Call CalcSocialMotionCashShopData before you read them.
    using Products = std::vector<const CashShopData*>;
    std::map<E_SOCIAL_MOTION_CASHSHOP_TYPE, Products> g_SocialMotionCashShopDataList;
    const SocialMotionData* GetSocialMotionDataById(int nId) const; // by product id
    void CalcSocialMotionCashShopData();

    void ReadData(OrvaneDB& db) override;

private:
    Table<&CashShopData::id, Duplicates::FirstWins> products;
    Index<&CashShopData::shop_tab> byTab;
};
