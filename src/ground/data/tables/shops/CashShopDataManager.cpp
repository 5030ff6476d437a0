/*
 * Loads the shop products, indexes them by tab and sorts the social motions on sale into groups
 * for the beauty shop. The groups are filled on demand by CalcSocialMotionCashShopData and stay
 * until ReadData empties them.
 */
#include "ground/data/tables/shops/CashShopDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"

TABLE_MANAGER(CashShopDataManager);

void CashShopDataManager::ReadData(OrvaneDB& db) {
    // The groups hold pointers to rows of `products`, which the next line reads again, so they
    // must go first.
    g_SocialMotionCashShopDataList.clear();
    products.Read(db.GameDB());
    byTab.Build(products.Rows());
    // Find returns the first row with an id, so a row that isn't its own search result is a later
    // duplicate.
    for (const CashShopData& product : products.Rows())
        if (products.Find(product.id) != &product) Debugs::LogError("The key already exists");
}

std::vector<std::string> CashShopDataManager::Get(
    const std::function<std::string(const CashShopData&)>& converter) const {
    std::vector<std::string> all;
    for (const CashShopData& product : CashShopDataList())
        if (std::string each = converter(product); !each.empty()) all.push_back(std::move(each));
    return all;
}

static const SocialMotionData* MotionOf(const CashShopData& product) {
    return SocialMotionDataManager::Instance()->GetSocialMotionDataById(product.drop_list_id);
}

void CashShopDataManager::CalcSocialMotionCashShopData() {
    using enum E_SOCIAL_MOTION_CASHSHOP_TYPE;
    using enum E_SOCIAL_MOTION_KIND;
    // The four keys below are added even if the tab has no products, so the work is done once per
    // load.
    if (!g_SocialMotionCashShopDataList.empty()) return;
    auto& groups = g_SocialMotionCashShopDataList = {{ALL, {}}, {SPECIAL, {}}, {DANCE, {}}, {DANCE_SECOND, {}}};
    for (const CashShopData& product : GetCashShopDataList(static_cast<int>(ShopTabType::BeautyShop_SocialMotion))) {
        groups[ALL].push_back(&product);
        const SocialMotionData* motion = MotionOf(product);
        // A product without a known motion counts as NONE and so appears in ALL only.
        const auto kind = motion ? motion->m_eSocialType() : NONE;
        if (kind == DANCE_1) groups[DANCE].push_back(&product);
        else if (kind == DANCE_2 || kind == DANCE_3) groups[DANCE_SECOND].push_back(&product);
    }
}

const SocialMotionData* CashShopDataManager::GetSocialMotionDataById(int nId) const {
    if (g_SocialMotionCashShopDataList.empty()) return nullptr;
    const auto& motions = g_SocialMotionCashShopDataList.at(E_SOCIAL_MOTION_CASHSHOP_TYPE::ALL);
    // nId is a product id, so only products of the social motion tab match. MotionOf then turns
    // the product into its motion through drop_list_id.
    const auto found = std::ranges::find(motions, nId, &CashShopData::id);
    return found == motions.end() ? nullptr : MotionOf(**found);
}
