/*
 * Carries a real-money purchase through limit check, payload, store payment, server grant and
 * store consumption, and picks up payments that an earlier attempt left unfinished. After a join
 * or reconnect, the store's listing refills notConsumedPurchases, which decides whether a product
 * counts as purchasable, waiting or still to be granted. The paid, granted and consumed tokens
 * correct that listing and keep a retry from repeating a finished step. A purchase is consumed
 * after the server has settled it, because consumption removes it from the list and ends the
 * chance to retry.
 */
#include "features/shop/purchase/PurchaseManager.h"

#include "engine/Text.h"
#include "features/shop/purchase/PaymentOrder.h"
#include "game/field/JoinReply.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"

using enum PurchaseError;

bool PurchaseManager::SellsForMoney() { return !Project::ContainProjectType(ProjectType::Castor_Global); }

static PurchaseException SoldNowhere() {
    return PurchaseException(FailPurchase, cText::GetText(PurchaseTexts::NothingForMoney));
}

// App store.

/// Requests the store's prices after each join, until they have been received.
static const bool asksForPrices = OnJoin.Add([] {
    if (IapPrice::IsInited()) return;
    const auto store = PurchaseManager::Instance();
    // Each step needs the one before it: the listing needs a started store, and the price service
    // needs the filled repository.
    store->Initialize()
        .Then(store.Get(), [store] { return store->CreateIapPriceAndLoadNotConsumedPurchases(); })
        .Then(store.Get(), IapPrice::InitPriceService)
        .Catch(store.Get(), [](const Failure& failure) { Debugs::Log("No app store: " + failure.Message()); });
});

Promise<> PurchaseManager::Initialize() {
    auto& reconnected = NetworkManager::Instance()->OnReconnect;
    // Initialize can run again on a later join; without the removal, one reconnect would then
    // trigger several refreshes.
    reconnected.RemoveOwner(this);
    reconnected.Add(this, &PurchaseManager::RefreshUnconsumedProducts);
    const Promise<> started = storeController->Initialize();
    // A failed start keeps IsEnable false until a later Initialize succeeds.
    started.Then(this, [this] { state = InitState::Success; }).Catch(this, [this](const Failure&) {
        state = InitState::Fail;
    });
    return Locked(started);
}

Promise<IStoreController::Inventory> PurchaseManager::QueryInventory(const std::vector<std::string>& productNames) {
    // Counts as an operation, so even a background refresh turns IsEnable off until the store has
    // answered.
    return Locked(storeController->QueryInventory(productNames));
}

Promise<std::shared_ptr<IapPriceRepository>> PurchaseManager::CreateIapPriceAndLoadNotConsumedPurchases() {
    const auto repository = IapPriceRepository::Create();
    return QueryInventory(repository->GetProductNames())
        .Then(this, [this, repository](const IStoreController::Inventory& inventory) {
            TakeNotConsumed(inventory.purchases);
            repository->AddProductPrices(inventory.prices);
            return repository;
        });
}

void PurchaseManager::RefreshUnconsumedProducts(bool) {
    const auto prices = IapPrice::Repository();
    // Without a repository there are no product names to ask for; the join handler loads the
    // purchases together with the prices.
    if (!prices) return;
    QueryInventory(prices->GetProductNames())
        .Then(this, [this](const IStoreController::Inventory& inventory) {
            TakeNotConsumed(inventory.purchases);
            // Must follow TakeNotConsumed, because it looks the purchases up in the updated list.
            ConsumeGranted();
        })
        .Catch(this, [](const Failure&) {}); // the old list is kept
}

/// Consumes purchases that were granted earlier, but that the store couldn't consume at that time.
void PurchaseManager::ConsumeGranted() {
    // The purchase is looked up anew for each row, since a completed consumption erases its entry
    // from the list. After a failure the token stays in granted, so the next reconnect tries
    // again.
    for (const CashShopData& row : CashShopDataManager::Instance()->CashShopDataList())
        if (const GooglePurchase* purchase = GetNotConsumedPurchase(row); purchase && granted.contains(purchase->token))
            Locked(Consume(row)).Catch(this, [](const Failure&) {});
}

// Paid purchases that aren't consumed yet.

void PurchaseManager::TakeNotConsumed(std::vector<GooglePurchase> listed) {
    // Drops consumed purchases that an outdated listing still contains, then carries over paid
    // ones that it lacks. With listed {A, B}, consumed {A} and a paid C in the old list, the
    // result is {B, C}.
    std::erase_if(listed, [this](const GooglePurchase& each) { return consumed.contains(each.token); });
    for (const GooglePurchase& each : notConsumedPurchases)
        if (paid.contains(each.token) && !std::ranges::count(listed, each.token, &GooglePurchase::token))
            listed.push_back(each);
    notConsumedPurchases = std::move(listed);
}

static auto IsOfProduct(const std::string& productId) {
    // Captures productId by reference, so the string must outlive the predicate.
    return [&](const GooglePurchase& purchase) { return Text::EqualsIgnoreCase(purchase.productId, productId); };
}

// The pointer leads into notConsumedPurchases and may dangle once that list changes, so copy the
// purchase before waiting for a reply.
const GooglePurchase* PurchaseManager::GetNotConsumedPurchase(const CashShopData& product) const {
    const std::string id = IapUtility::GetStoreProductId(product);
    const auto found = std::ranges::find_if(notConsumedPurchases, IsOfProduct(id));
    return found == notConsumedPurchases.end() ? nullptr : &*found;
}

ProductPurchaseState PurchaseManager::GetProductPurchaseState(const CashShopData& product) const {
    const GooglePurchase* purchase = GetNotConsumedPurchase(product);
    if (!purchase) return ProductPurchaseState::Purchasable;
    return purchase->isWaiting ? ProductPurchaseState::Waiting : ProductPurchaseState::NeedSyncPurchase;
}

std::vector<GooglePurchase> PurchaseManager::GetNotConsumedPurchases(
    const std::vector<const CashShopData*>& products) const {
    // Holds copies, which stay valid when the list changes; products without a purchase are left
    // out.
    std::vector<GooglePurchase> found;
    for (const CashShopData* product : products)
        if (const GooglePurchase* purchase = GetNotConsumedPurchase(*product)) found.push_back(*purchase);
    return found;
}

bool PurchaseManager::RemoveInNotConsumedPurchase(const std::string& productId) {
    const auto found = std::ranges::find_if(notConsumedPurchases, IsOfProduct(productId));
    if (found == notConsumedPurchases.end()) return false;
    // The token must be read before erase invalidates found. Keeping it stops a later outdated
    // listing from bringing the purchase back.
    consumed.insert(found->token);
    notConsumedPurchases.erase(found);
    return true;
}

// Paying, granting and consuming.

Promise<> PurchaseManager::Purchase(const CashShopData& product, bool skipCheckLimitCount) {
    if (!SellsForMoney()) return Promise<>::Rejected(SoldNowhere());
    // The steps keep the address of product, not a copy, so the row must live until the chain has
    // ended. They are nested because the grant needs limitedIndex from the step before the
    // payment.
    const auto buy = [this, row = &product](const std::string& payload) {
        return PaymentOrder::RequestLimitedPackageIfNeeded(guard, *row).Then(this, [=, this](int limitedIndex) {
            return Pay(*row, payload).Then(this, [=, this](const GooglePurchase& purchase) {
                return GrantAndConsume(*row, purchase, limitedIndex);
            });
        });
    };
    // A rejected step ends the chain, so the store isn't asked for money after a failed limit
    // check or payload request. Locked keeps IsWorking true up to the end of the consumption.
    return Locked(PaymentOrder::CheckLimit(product, skipCheckLimitCount)
                      .Then(this, [this, row = &product] { return PaymentOrder::RequestPayload(guard, *row); })
                      .Then(this, buy));
}

Promise<GooglePurchase> PurchaseManager::Pay(const CashShopData& product, const std::string& payload) {
    // A separate promise, because an error from the store can still end in success if FindCharged
    // finds the payment.
    const Promise<GooglePurchase> result;
    const auto take = [this, result](const GooglePurchase& purchase) {
        // Recorded before the promise resolves, so that the entry is there for the consumption to
        // remove or for a retry to find. The paid token protects it from a listing that doesn't
        // show it yet.
        paid.insert(purchase.token);
        notConsumedPurchases.push_back(purchase);
        result.Resolve(purchase);
    };
    const auto fail = [this, result, row = &product](const Failure& failure) {
        FindCharged(*row, failure)
            .Then(this, [result](const GooglePurchase& purchase) { result.Resolve(purchase); })
            .Catch(this, [result](const Failure& left) { result.Reject(left); });
    };
    storeController->Purchase(product, payload).Then(this, take).Catch(this, fail);
    return result;
}

/// The store may have charged the player even though it reports an error, or it may refuse because an earlier payment
/// is still pending.
Promise<GooglePurchase> PurchaseManager::FindCharged(const CashShopData& product, const Failure& failure) {
    const auto* why = failure.As<PurchaseException>();
    if (why && why->error == CancelPurchase) return Promise<GooglePurchase>::Rejected(failure);
    const auto find = [this, failure, row = &product](const IStoreController::Inventory& inventory) {
        TakeNotConsumed(inventory.purchases);
        const GooglePurchase* charged = GetNotConsumedPurchase(*row);
        // Without an entry the store's own error stands. If the store reported FailPurchase but
        // lists a completed payment, the promise resolves below and the purchase goes on to the
        // grant as if no error had occurred.
        if (!charged) return Promise<GooglePurchase>::Rejected(failure);
        if (charged->isWaiting) return Promise<GooglePurchase>::Rejected(PurchaseException(WaitingState));
        return Promise<GooglePurchase>::Resolved(*charged);
    };
    return QueryInventory(IapPriceRepository::Create()->GetProductNames()).Then(this, find);
}

Promise<> PurchaseManager::ResolveNotConsumedPurchase(const CashShopData& product) {
    if (!SellsForMoney()) return Promise<>::Rejected(SoldNowhere());
    const GooglePurchase* purchase = GetNotConsumedPurchase(product);
    if (!purchase) return Promise<>::Rejected(PurchaseException(NotExistInNotConsumedPurchase));
    if (purchase->isWaiting) return Promise<>::Rejected(PurchaseException(WaitingState));
    // If the grant succeeded earlier and just the consumption failed, the server isn't asked
    // again. The -1 means that no limited-time offer goes with the request.
    return Locked(granted.contains(purchase->token) ? Consume(product) : GrantAndConsume(product, *purchase, -1));
}

Promise<> PurchaseManager::GrantAndConsume(const CashShopData& product, const GooglePurchase& purchase,
                                           int limitedIndex) {
    const Promise<> result;
    const auto refused = [this, result, row = &product](const Failure& refusal) {
        if (!RealCashShop::IsDone(refusal)) return result.Reject(refusal); // the goods can still be granted later
        // an earlier grant may have counted towards the limit, although its reply was lost
        auto& limits = AccountDataManager::Instance()->AccountLimitInfo();
        limits.RequestLimitInfo(Bound(&limits, [&limits] { limits.OnDayResetAccount(); }));
        // Catch comes before Then so that the refusal is passed on whether or not the consumption
        // worked.
        Consume(*row).Catch(this, [](const Failure&) {}).Then(this, [=] { result.Reject(refusal); });
    };
    // The token is copied because purchase may refer to a list entry that is gone when the reply
    // arrives.
    const auto finish = [this, result, row = &product, token = purchase.token] {
        // Set before consuming: if that fails, the promise is rejected although the goods were
        // granted, and a retry just has to consume.
        granted.insert(token);
        Consume(*row).Then(this, [result] { result.Resolve(); }).Catch(this, [result](const Failure& failure) {
            result.Reject(failure);
        });
    };
    RealCashShop::RequestGrant(guard, {product.id, IapUtility::GetStoreType(), IapUtility::GetStoreProductId(product),
                                       purchase.receipt, purchase.signature, limitedIndex})
        .Then(this, finish)
        .Catch(this, refused);
    return result;
}

Promise<> PurchaseManager::Consume(const CashShopData& product) {
    // The entry leaves the list after the store has confirmed; on failure it stays for another
    // attempt.
    return storeController->Consume(product).Then(
        this, [this](const std::string& productId) { RemoveInNotConsumedPurchase(productId); });
}
