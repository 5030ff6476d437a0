#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/shops/CashShopData.h"

#include <memory>
#include <vector>

/// What a store, or else the table, asks for a product.
struct StoreProductPrice {
    std::string productId, currencyCode;
    double price = 0;
    std::string priceWithCurrencyCode; // as it is shown
};

/// The prices of the products that are offered to the store: its own where it has told them, else the table's.
class IapPriceRepository {
public:
    /// Of all products that this edition can sell for real money.
    static std::shared_ptr<IapPriceRepository> Create();
    explicit IapPriceRepository(std::vector<const CashShopData*> products) : products(std::move(products)) {}

    /// The first price of an id stays.
    void AddProductPrices(const std::vector<StoreProductPrice>& storeProducts);
    std::optional<StoreProductPrice> GetPrice(int cashShopId) const; // absent for what isn't offered
    std::vector<std::string> GetProductNames() const;                // the store's ids
    std::string ToString() const;

private:
    std::vector<const CashShopData*> products;
    std::vector<StoreProductPrice> storeProductPrices;
};

namespace IapUtility {
eStoreType GetStoreType();
/// The id that this edition's store knows a product by; empty for one that it doesn't sell. Search, buy and consume
/// under this one alone.
std::string GetStoreProductId(const CashShopData& product);
bool IsSoldForMoney(const CashShopData& product); // by its tab and this edition's store
} // namespace IapUtility

/// The price texts of all shops.
namespace IapPrice {
bool IsInited();
void InitPriceService(std::shared_ptr<IapPriceRepository> repository); // after the store has answered
std::shared_ptr<IapPriceRepository> Repository();                      // null before that
std::string GetFormattedPrice(const CashShopData& product);
StoreProductPrice ToStoreProductPrice(const CashShopData& product); // from the table
} // namespace IapPrice
