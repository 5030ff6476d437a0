/*
 * Defines the currency rows and picks the local one by a game constant: 7 gives THB.
 */
#include "ground/data/tables/shops/CurrencyCode.h"

#include "ground/data/tables/constants/BasisDataManager.h"

DEFINE_ENUM(CurrencyCode, CURRENCY_CODES)

const CurrencyCode* CurrencyCode::LocalPriceCurrencyCode() {
    return GetByKey(BasisDataManager::Instance()->GetInt(BasisType::LOCAL_PRICE_CURRENCY_CODE));
}
