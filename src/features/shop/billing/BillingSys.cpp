#include "features/shop/billing/BillingSys.h"

#include "features/shop/purchase/PaymentOrder.h"
#include "features/shop/purchase/PurchaseException.h"
#include "features/shop/purchase/PurchaseReport.h"
#include "features/shop/purchase/RealCashShop.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/net/AuthServerList.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using List = Task::List;

static void Report(const std::string& what) { OrvaneUIManager::YesPopup("[BillingSys] " + what); }

// Shared by both stores.

void IBillingSys::Init(std::function<void(bool)> callback) {
    AppStore::Instance().Start().Then(this, [callback] { callback(true); }).Catch(this, [callback](const Failure&) {
        callback(false);
    });
}

IAPPurchaseInfo IBillingSys::InfoOf(int shopID, const GooglePurchase& purchase) {
    return {AuthServerList::defaultUserSeq(), static_cast<uint8_t>(IapUtility::GetStoreType()), shopID,
            purchase.productId, purchase.receipt, purchase.signature};
}

Task IBillingSys::Purchase(const CashShopData& product, std::function<List(const IAPPurchaseInfo&)> next) {
    const auto start = [this, next, row = &product](IAPReuslt& result) {
        const Next ends;
        const std::string id = IapUtility::GetStoreProductId(*row);
        const auto paid = [=, this](const GooglePurchase& purchase) {
            ReportPurchase(*row, purchase);
            const IAPPurchaseInfo info = InfoOf(row->id, purchase);
            receipts.SaveReceipt(info); // first, so that nothing can go wrong before it is saved
            ends.Resolve(next(info));
        };
        const auto failed = [=, this, &result](const Failure& failure) {
            inventoryCache.Clear();
            const auto* why = failure.As<PurchaseException>();
            const bool isLimit = why && why->error == PurchaseError::ExceedLimitCount;
            result.purchaseTaskResult = isLimit ? TaskResult::AcceptedError : TaskResult::Error;
            isLimit ? ends.Resolve() : ends.Reject(failure);
        };
        PaymentOrder::CheckLimit(*row, false)
            .Then(this, [=, this] {
                inventoryCache.Write(row->id, id);
                return PaymentOrder::RequestPayload(guard, *row);
            })
            .Then(this, [=](const std::string& payload) { return AppStore::Instance().Purchase(id, payload); })
            .Then(this, paid)
            .Catch(this, failed);
        return ends;
    };
    return {start, [](IAPReuslt& result) { result.purchaseTaskResult = TaskResult::Error; }};
}

Task IBillingSys::Pay(IAPPurchaseInfo info) {
    return {[this, info](IAPReuslt& result) {
        const Next ends;
        const eStoreType store{info.StoreType};
        if (store > eStoreType::T_STORE || info.ReceiptORSignedData.empty()) {
            receipts.ClearReceipt(info); // this payment can never succeed
            Report(store > eStoreType::T_STORE ? "Pay : Fail : StoreType Dismatch"
                                               : "Pay : Error : purchaseInfo.ReceiptORSignedData is Empty!!");
            ends.Reject();
            return ends;
        }
        const auto ask = [=, this](int limitedIndex) {
            return RealCashShop::RequestGrant(
                guard, {info.shopID, store, info.ProductID, info.ReceiptORSignedData, info.Signature, limitedIndex});
        };
        const auto granted = [=, this, &result] {
            receipts.ClearReceipt(info);
            result.payedProductList.push_back(info.shopID);
            ends.Resolve();
        };
        const auto refused = [=, this](const Failure& refusal) {
            if (RealCashShop::IsDone(refusal)) receipts.ClearReceipt(info);
            Report("Pay : Fail : Already Payed");
            ends.Reject(refusal);
        };
        const CashShopData* product = CashShopDataManager::Instance()->GetCashShopData(info.shopID);
        const Promise<int> offer =
            product ? PaymentOrder::RequestLimitedPackageIfNeeded(guard, *product) : Promise<int>::Resolved(-1);
        const Promise<int> index; // a paid product is granted even if its limited offer has ended
        offer.Then(this, [index](int found) { index.Resolve(found); }).Catch(this, [index](const Failure&) {
            index.Resolve(-1);
        });
        index.Then(this, ask).Then(this, granted).Catch(this, refused);
        return ends;
    }};
}

// Google's store.

void AndroidBillingSys::PurchaseProduct(const CashShopData& product, OnEnd callback) {
    const auto next = [this](const IAPPurchaseInfo& info) {
        return List{ConsumeAndPay(info), WriteResult(&IAPReuslt::purchaseTaskResult)};
    };
    tasks.StartTask({HandleUnpayedProduct(), Purchase(product, next)}, std::move(callback));
}

void AndroidBillingSys::HandleUnpayedProducts(OnEnd callback) {
    tasks.StartTask({HandleUnpayedProduct()}, std::move(callback));
}

Task AndroidBillingSys::ConsumeAndPay(const IAPPurchaseInfo& info) {
    return {[this, info](IAPReuslt&) {
        const Next ends;
        const auto pay = [=, this] {
            inventoryCache.Clear();
            ends.Resolve({Pay(info)});
        };
        receipts.SaveReceipt(info);
        AppStore::Instance().Consume(info.ProductID).Then(this, pay).Catch(this, [=](const Failure& failure) {
            // an earlier, interrupted attempt may have consumed the purchase
            const auto* why = failure.As<StoreError>();
            if (why && why->code == StoreError::BILLING_RESPONSE_RESULT_ITEM_NOT_OWNED) pay();
            else ends.Reject(failure);
        });
        return ends;
    }};
}

Task AndroidBillingSys::HandleUnpayedProduct() {
    return {[this](IAPReuslt&) {
        const Next ends;
        const auto cached = inventoryCache.Read();
        const auto saved = receipts.ReadReceipt();
        const auto plan = [=, this](const StoreInventory& held) {
            List next;
            if (saved) next.push_back(ConsumeAndPay(*saved));
            for (const GooglePurchase& each : held.purchases)
                if (!saved || saved->ReceiptORSignedData != each.receipt)
                    next.push_back(ConsumeAndPay(InfoOf(cached.shopID, each)));
            if (!next.empty()) next.push_back(WriteResult(&IAPReuslt::payingUnexpectedTaskResult));
            ends.Resolve(next);
        };
        if (cached.shopID < 1 || cached.productID.empty()) {
            plan({});
            return ends;
        }
        AppStore::Instance()
            .QueryInventory({cached.productID})
            .Then(this, plan)
            .Catch(this, [=](const Failure& failure) {
                Report("InventoryQuery : Fail : " + failure.Message());
                ends.Reject(failure);
            });
        return ends;
    }};
}

void AndroidBillingSys::QueryAllProducts(std::shared_ptr<IapPriceRepository> prices,
                                         std::function<void(bool)> callback) {
    const Task query{[this, prices](IAPReuslt&) {
        return AppStore::Instance()
            .QueryInventory(prices->GetProductNames())
            .Then(this, [prices](const StoreInventory& held) {
                std::vector<StoreProductPrice> all;
                for (const StoreProduct& each : held.products)
                    all.push_back({each.productId, each.currencyCode, static_cast<double>(each.microUnits) / 1'000'000,
                                   each.price});
                prices->AddProductPrices(all);
                return List{WriteResult(&IAPReuslt::queryAllProductResult)};
            });
    }};
    tasks.StartTask({query}, [callback](const IAPReuslt& result) {
        callback(result.queryAllProductResult == TaskResult::Success);
    });
}

// OneStore.

void OneStoreBillingSys::PurchaseProduct(const CashShopData& product, OnEnd callback) {
    const auto next = [this](const IAPPurchaseInfo& info) {
        return List{Pay(info), WriteResult(&IAPReuslt::purchaseTaskResult)};
    };
    tasks.StartTask({Purchase(product, next)}, std::move(callback));
}

void OneStoreBillingSys::HandleUnpayedProducts(OnEnd callback) {
    const auto saved = receipts.ReadReceipt();
    tasks.StartTask(saved ? List{Pay(*saved), WriteResult(&IAPReuslt::payingUnexpectedTaskResult)} : List{},
                           std::move(callback));
}

void OneStoreBillingSys::QueryAllProducts(std::shared_ptr<IapPriceRepository>, std::function<void(bool)>) {
    throw NotSupportedError("This store has no list of prices");
}
