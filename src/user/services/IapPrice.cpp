/*
 * Chooses the price text that a shop product shows. IapPriceRepository holds the products sold for
 * money and the prices that the store has reported for them. It must be installed with
 * InitPriceService before GetFormattedPrice can use store prices; until then, and for products the
 * store didn't report, the text is made from the table.
 */
#include "user/services/IapPrice.h"

#include "engine/PerRun.h"
#include "engine/Text.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/tables/shops/CurrencyCode.h"
#include "ground/data/tables/shops/ShopTabType.h"

using Tab = ShopTabType;

/// Only products on these tabs can be bought with real money.
static constexpr Tab MoneyTabs[] = {
    Tab::CashShop_Dia,       Tab::CashShop_Gold,     Tab::CashShop_Mileage,  Tab::CashShop_Buff,
    Tab::CashShop_Potion,    Tab::CashShop_Dye,      Tab::CashShop_Key,      Tab::CashShop_BluDia,
    Tab::PackageShop_Custom, Tab::PackageShop_Daily, Tab::PackageShop_Quest, Tab::PackageShop_Level,
    Tab::PackageShop_Limit,
};

// Null until InitPriceService is called.
static PerRun<std::shared_ptr<IapPriceRepository>> installedPrices;

eStoreType IapUtility::GetStoreType() {
    const auto edition = Project::curProjectInfo();
    // Without an edition, the Google store is assumed.
    return edition ? edition->store : eStoreType::GOOGLE;
}

std::string IapUtility::GetStoreProductId(const CashShopData& product) {
    switch (GetStoreType()) {
    case eStoreType::T_STORE: return product.tstore_product_id;
    case eStoreType::APPLE: return product.apple_product_id;
    default: return product.google_product_id;
    }
}

bool IapUtility::IsSoldForMoney(const CashShopData& product) {
    // The ID must exist for this edition's store: a product with only a Google ID isn't sold for
    // money in an Apple edition.
    return std::ranges::count(MoneyTabs, ShopTabType{product.shop_tab}) && !GetStoreProductId(product).empty();
}

/// The price from the table, in case the store doesn't provide a text.
static std::string PriceInTheTable(const CashShopData& product) {
    // Korea uses KRW, other places their local currency. A final price of 1100 becomes "KRW 1100",
    // or just "1100" if no currency is found.
    const CurrencyCode* currency = CashShopData::IsKorea() ? CurrencyCode::KRW : CurrencyCode::LocalPriceCurrencyCode();
    return currency ? Format("{0} {1}", currency->Code, product.FinalPayPrice()) : product.FinalPayPrice();
}

StoreProductPrice IapPrice::ToStoreProductPrice(const CashShopData& product) {
    // Stands in for a store price. The price field comes from local_price, but the text is built
    // from FinalPayPrice.
    const CurrencyCode* currency = CurrencyCode::LocalPriceCurrencyCode();
    return {IapUtility::GetStoreProductId(product), currency ? std::string(currency->Code) : "", product.local_price,
            PriceInTheTable(product)};
}

std::shared_ptr<IapPriceRepository> IapPriceRepository::Create() {
    // The repository keeps pointers to the table's rows, not copies, so the rows must stay in
    // place as long as it is in use.
    std::vector<const CashShopData*> offered;
    for (const Tab tab : MoneyTabs)
        for (const CashShopData& product : CashShopDataManager::Instance()->GetCashShopDataList(static_cast<int>(tab)))
            if (product.visable != 0 && IapUtility::IsSoldForMoney(product)) offered.push_back(&product);
    return std::make_shared<IapPriceRepository>(std::move(offered));
}

void IapPriceRepository::AddProductPrices(const std::vector<StoreProductPrice>& storeProducts) {
    for (const StoreProductPrice& price : storeProducts) {
        const auto isSame = [&](const StoreProductPrice& held) {
            return Text::EqualsIgnoreCase(held.productId, price.productId);
        };
        // The first price for an ID stays, and case is ignored: with "Gold_1" held, a later
        // "gold_1" is dropped. Adding prices again therefore doesn't update them, and duplicates
        // within one list are caught as well.
        if (std::ranges::none_of(storeProductPrices, isSame)) storeProductPrices.push_back(price);
    }
}

std::optional<StoreProductPrice> IapPriceRepository::GetPrice(int cashShopId) const {
    const auto product = std::ranges::find(products, cashShopId, &CashShopData::id);
    // Empty only if the product isn't among those offered. A missing store price gives the table's
    // price instead.
    if (product == products.end()) return {};
    const std::string id = IapUtility::GetStoreProductId(**product); // case matters here
    // If the store reported "GOLD_1" and the table has "gold_1", nothing matches and the table's
    // price is used.
    const auto held = std::ranges::find(storeProductPrices, id, &StoreProductPrice::productId);
    return held == storeProductPrices.end() ? IapPrice::ToStoreProductPrice(**product) : *held;
}

std::vector<std::string> IapPriceRepository::GetProductNames() const {
    std::vector<std::string> names;
    // Keeps the order of the products. Two products with the same store ID give it twice.
    for (const CashShopData* product : products) names.push_back(IapUtility::GetStoreProductId(*product));
    return names;
}

std::string IapPriceRepository::ToString() const {
    std::string text = "CashShopData\nid,google,apple,tstore,price,local_price\n";
    // Values aren't quoted, so a comma inside one would look like another column.
    for (const CashShopData* each : products)
        text += Format("{0},{1},{2},{3},{4},{5}\n", each->id, each->google_product_id, each->apple_product_id,
                       each->tstore_product_id, each->price, each->local_price);
    text += "StoreProductPrice\nproductId, currencyCode, price, priceWithCurrencyCode\n";
    for (const StoreProductPrice& each : storeProductPrices)
        text += Format("{0},{1},{2},{3}\n", each.productId, each.currencyCode, each.price, each.priceWithCurrencyCode);
    return text;
}

bool IapPrice::IsInited() { return *installedPrices != nullptr; }
// Replaces the former repository with its prices. A null one puts IsInited back to false.
void IapPrice::InitPriceService(std::shared_ptr<IapPriceRepository> repository) {
    *installedPrices = std::move(repository);
}
std::shared_ptr<IapPriceRepository> IapPrice::Repository() { return *installedPrices; }

std::string IapPrice::GetFormattedPrice(const CashShopData& product) {
    const bool isMoney = ePayType(product.pay_type) == ePayType::MONEY;
    // Only money products are looked up. Others get the bare number, for example "300", because
    // the currency code would be wrong for them. A money product without a found price gets the
    // table's text with its code.
    const auto price = isMoney && IsInited() ? (*installedPrices)->GetPrice(product.id) : std::nullopt;
    return price ? price->priceWithCurrencyCode : isMoney ? PriceInTheTable(product) : product.FinalPayPrice();
}
