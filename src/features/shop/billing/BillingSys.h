#pragma once
#include "features/shop/billing/PurchaseFiles.h"
#include "features/shop/billing/Task.h"
#include "ground/net/RequestGuard.h"
#include "user/services/AppStore.h"
#include "user/services/IapPrice.h"

/// A store as the chains see it. A new operation takes the place of one that runs.
class IBillingSys : public Mortal {
public:
    using OnEnd = std::function<void(const IAPReuslt&)>;
    explicit IBillingSys(Component& runner) : tasks(runner) {}
    virtual ~IBillingSys() = default;
    void Init(std::function<void(bool)> callback);
    virtual void PurchaseProduct(const CashShopData& product, OnEnd callback) = 0;
    virtual void HandleUnpayedProducts(OnEnd callback) = 0; // paid for in an earlier run
    virtual void QueryAllProducts(std::shared_ptr<IapPriceRepository> prices, std::function<void(bool)> callback) = 0;
    void Stop() { tasks.StopTask(); }

protected:
    using Next = Promise<Task::List>;
    /// Checks, asks for a payload and pays; then come the tasks that `next` makes of the payment.
    Task Purchase(const CashShopData& product, std::function<Task::List(const IAPPurchaseInfo&)> next);
    Task Pay(IAPPurchaseInfo info); // has the game server grant it
    static IAPPurchaseInfo InfoOf(int shopID, const GooglePurchase& purchase);

    TaskProccess tasks;
    ReceiptHandler receipts;
    InventoryCacheHandler inventoryCache;

private:
    RequestGuard guard;
};

/// Purchases are consumed before the server grants them, and their receipts kept meanwhile.
class AndroidBillingSys : public IBillingSys {
public:
    using IBillingSys::IBillingSys;
    void PurchaseProduct(const CashShopData& product, OnEnd callback) override;
    void HandleUnpayedProducts(OnEnd callback) override;
    void QueryAllProducts(std::shared_ptr<IapPriceRepository> prices, std::function<void(bool)> callback) override;

private:
    Task HandleUnpayedProduct(); // of the inventory cache's product, and of the kept receipt
    Task ConsumeAndPay(const IAPPurchaseInfo& info);
};

/// Nothing is consumed at this store, and it has no list of prices.
class OneStoreBillingSys : public IBillingSys {
public:
    using IBillingSys::IBillingSys;
    void PurchaseProduct(const CashShopData& product, OnEnd callback) override;
    void HandleUnpayedProducts(OnEnd callback) override;
    void QueryAllProducts(std::shared_ptr<IapPriceRepository> prices, std::function<void(bool)> callback) override;
};
