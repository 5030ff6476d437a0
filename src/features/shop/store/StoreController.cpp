#include "features/shop/store/StoreController.h"

#include "features/shop/purchase/PurchaseReport.h"
#include "features/shop/store/PurchaseCache.h"

// These handlers have no owner: a reply from the store must be processed even if nobody waits for it any more.

template <class T>
static std::function<void(const Failure&)> RejectWith(const Promise<T>& result, PurchaseError error) {
    return [=](const Failure& failure) { result.Reject(PurchaseException(error, failure.Message())); };
}

/// Adds a timeout to all store requests except payments, which may take minutes.
template <class T>
static Promise<T> InTime(const Promise<T>& answer, PurchaseError error) {
    constexpr float patience = 30; // in seconds, same as for the game server
    RealTimer(patience).Subscribe(nullptr,
                                  [=] { answer.Reject(PurchaseException(error, "The store doesn't answer")); });
    return answer;
}

Promise<> AndroidGooglePlayController::Initialize() {
    const Promise<> result;
    AppStore::Instance()
        .Start()
        .Then(nullptr, [=] { result.Resolve(); })
        .Catch(nullptr, RejectWith(result, PurchaseError::FailInitialize));
    return InTime(result, PurchaseError::FailInitialize);
}

Promise<IStoreController::Inventory> AndroidGooglePlayController::QueryInventory(
    const std::vector<std::string>& productNames) {
    const Promise<Inventory> result;
    const auto complete = [=](const StoreInventory& held) {
        Inventory inventory{held.purchases, {}};
        for (GooglePurchase& kept : PurchaseCache::ReadAll(productNames))
            if (!std::ranges::count(inventory.purchases, kept.productId, &GooglePurchase::productId))
                inventory.purchases.push_back(std::move(kept));
        for (const StoreProduct& each : held.products)
            inventory.prices.push_back(
                {each.productId, each.currencyCode, static_cast<double>(each.microUnits) / 1'000'000, each.price});
        result.Resolve(inventory);
    };
    AppStore::Instance()
        .QueryInventory(productNames)
        .Then(nullptr, complete)
        .Catch(nullptr, RejectWith(result, PurchaseError::FailQueryInventory));
    return InTime(result, PurchaseError::FailQueryInventory);
}

Promise<GooglePurchase> AndroidGooglePlayController::Purchase(const CashShopData& product, const std::string& payload) {
    const Promise<GooglePurchase> result;
    const auto paid = [result, row = &product](const GooglePurchase& purchase) {
        PurchaseCache::Write(purchase);
        ReportPurchase(*row, purchase);
        result.Resolve(purchase);
    };
    const auto failed = [=](const Failure& failure) {
        const auto* why = failure.As<StoreError>();
        const bool isCancelled = why && (why->code == StoreError::IABHELPER_USER_CANCELLED ||
                                         why->code == StoreError::BILLING_RESPONSE_RESULT_USER_CANCELED);
        RejectWith(result, isCancelled ? PurchaseError::CancelPurchase : PurchaseError::FailPurchase)(failure);
    };
    AppStore::Instance()
        .Purchase(IapUtility::GetStoreProductId(product), payload)
        .Then(nullptr, paid)
        .Catch(nullptr, failed);
    return result;
}

Promise<std::string> AndroidGooglePlayController::Consume(const CashShopData& product) {
    const Promise<std::string> result;
    const std::string id = IapUtility::GetStoreProductId(product);
    const auto done = [=] {
        PurchaseCache::Delete(id);
        result.Resolve(id);
    };
    const auto failed = [=](const Failure& failure) {
        // The purchase was consumed in an earlier run, which ended before deleting the file.
        const auto* why = failure.As<StoreError>();
        if (why && why->code == StoreError::BILLING_RESPONSE_RESULT_ITEM_NOT_OWNED) return done();
        RejectWith(result, PurchaseError::FailConsume)(failure);
    };
    AppStore::Instance().Consume(id).Then(nullptr, done).Catch(nullptr, failed);
    return InTime(result, PurchaseError::FailConsume);
}
