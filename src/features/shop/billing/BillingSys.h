#pragma once
#include "features/shop/billing/PurchaseFiles.h"
#include "features/shop/billing/Task.h"
#include "ground/net/RequestGuard.h"
#include "user/services/AppStore.h"
#include "user/services/IapPrice.h"

/// Interface to an app store, for the task chains. Starting a new operation cancels the current one.
class IBillingSys : public Mortal {
public:
    using OnEnd = std::function<void(const IAPReuslt&)>;
    explicit IBillingSys(Component& runner) : tasks(runner) {}
    virtual ~IBillingSys() = default;
    void Init(std::function<void(bool)> callback);
    virtual void PurchaseProduct(const CashShopData& product, OnEnd callback) = 0;
    virtual void HandleUnpayedProducts(OnEnd callback) = 0; // products paid for in an earlier run
    virtual void QueryAllProducts(std::shared_ptr<IapPriceRepository> prices, std::function<void(bool)> callback) = 0;
    void Stop() { tasks.StopTask(); }

protected:
    using Next = Promise<Task::List>;
    /// Checks the order, requests a payload and pays, then continues with the tasks that `next` returns for the
    /// payment.
    Task Purchase(const CashShopData& product, std::function<Task::List(const IAPPurchaseInfo&)> next);
    Task Pay(IAPPurchaseInfo info); // asks the game server to grant the goods
    static IAPPurchaseInfo InfoOf(int shopID, const GooglePurchase& purchase);

    TaskProccess tasks;
    ReceiptHandler receipts;
    InventoryCacheHandler inventoryCache;

private:
    RequestGuard guard;
};

/// Purchases are consumed before the server grants them, so their receipts are kept until then.
class AndroidBillingSys : public IBillingSys {
public:
    using IBillingSys::IBillingSys;
    void PurchaseProduct(const CashShopData& product, OnEnd callback) override;
    void HandleUnpayedProducts(OnEnd callback) override;
    void QueryAllProducts(std::shared_ptr<IapPriceRepository> prices, std::function<void(bool)> callback) override;

private:
    // grants what the saved receipt and the store's inventory list as paid for in an earlier run
    Task HandleUnpayedProduct();
    Task ConsumeAndPay(const IAPPurchaseInfo& info);
};

/// This store doesn't consume purchases, and has no price list.
class OneStoreBillingSys : public IBillingSys {
public:
    using IBillingSys::IBillingSys;
    void PurchaseProduct(const CashShopData& product, OnEnd callback) override;
    void HandleUnpayedProducts(OnEnd callback) override;
    void QueryAllProducts(std::shared_ptr<IapPriceRepository> prices, std::function<void(bool)> callback) override;
};
