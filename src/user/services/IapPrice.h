#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/shops/CashShopData.h"

#include <memory>
#include <vector>

/// The price of a product, from the store or from the table.
struct StoreProductPrice {
    std::string productId, currencyCode;
    double price = 0;
    std::string priceWithCurrencyCode; // a text for the player
};

/// The prices of all products that can be bought in the store. If the store hasn't sent a price, the table's is used.
class IapPriceRepository {
public:
    /// Includes all products that this edition can sell for real money.
    static std::shared_ptr<IapPriceRepository> Create();
    explicit IapPriceRepository(std::vector<const CashShopData*> products) : products(std::move(products)) {}

    /// If there is already a price for an id, it isn't replaced.
    void AddProductPrices(const std::vector<StoreProductPrice>& storeProducts);
    std::optional<StoreProductPrice> GetPrice(int cashShopId) const; // nullopt if it isn't for sale
    std::vector<std::string> GetProductNames() const;                // the ids used by the store
    std::string ToString() const;

private:
    std::vector<const CashShopData*> products;
    std::vector<StoreProductPrice> storeProductPrices;
};

namespace IapUtility {
eStoreType GetStoreType();
/// The product's id in this edition's store; empty if it isn't sold there. Always use this id to search for, buy and
/// consume a product.
std::string GetStoreProductId(const CashShopData& product);
bool IsSoldForMoney(const CashShopData& product); // depends on its tab and this edition's store
} // namespace IapUtility

/// The price texts of all shops.
namespace IapPrice {
bool IsInited();
void InitPriceService(std::shared_ptr<IapPriceRepository> repository); // call after the store has replied
std::shared_ptr<IapPriceRepository> Repository();                      // null before InitPriceService
std::string GetFormattedPrice(const CashShopData& product);
StoreProductPrice ToStoreProductPrice(const CashShopData& product); // the price from the table
} // namespace IapPrice
