/*
 * Works out what a shop product costs, how that price is shown and when its sale ends. Real-money
 * products take the icon and number format of the edition's currency, while all other pay types
 * take their icon from PayType and show `pay` as a whole number.
 */
#include "ground/data/tables/shops/CashShopData.h"

#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/shops/CurrencyCode.h"

namespace {

bool CostsMoney(const CashShopData& product) { return ePayType(product.pay_type) == ePayType::MONEY; }

/// Null if the game's constants define no currency. The price is then shown without an icon.
const CurrencyCode* Currency() {
    return CashShopData::IsKorea() ? CurrencyCode::KRW : CurrencyCode::LocalPriceCurrencyCode();
}

} // namespace

bool CashShopData::IsKorea() {
    return Project::ContainProjectType(ProjectType::Tessary_KR, ProjectType::Tessary_KR_OneStore);
}

bool CashShopData::IsSetItem() const {
    // drop_list_id is tried as an item id here. If it matches no item, the product doesn't count
    // as a set.
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(drop_list_id);
    return item && item->m_nSetTableId != 0;
}

const PayType* CashShopData::payType() const { return PayType::GetPayType(pay_type); }

std::string CashShopData::PayIconOf(int payTypeKey) {
    if (ePayType(payTypeKey) == ePayType::MONEY) {
        const CurrencyCode* currency = Currency();
        return currency ? std::string(currency->IconName) : "";
    }
    const PayType* type = PayType::GetPayType(payTypeKey);
    return type ? type->imgId2() : "";
}

std::string CashShopData::FinalPayPrice() const {
    if (!CostsMoney(*this)) return FormatNumber(pay, "n0");
    const CurrencyCode* currency = Currency();
    const std::string_view format = currency ? currency->FormatString : "n2";
    // Currency() also depends on IsKorea, so the format and the price column chosen here belong to
    // the same currency.
    return IsKorea() ? FormatNumber(price, format) : FormatNumber(local_price, format);
}

DateTime CashShopData::TimeOut() const {
    // The result is kept, so changing `timeout` after the first call has no effect.
    if (!cachedTimeOut) cachedTimeOut = timeout.empty() ? ServerTime() : DateTime::Parse(timeout);
    return *cachedTimeOut;
}

bool CashShopData::CanBuyCostume() const {
    const DateTime end = TimeOut();
    // An empty `timeout` gives an end that isn't later than now, so such a costume can't be
    // bought.
    return visable == 2 && ServerTime() < end;
}
