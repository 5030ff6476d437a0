#include "features/shop/purchase/PurchaseManager.h"

#include "engine/Text.h"
#include "features/shop/cash/ShopTabType.h"
#include "features/shop/package/LimitedPackages.h"
#include "features/shop/purchase/BillingAgeQuota.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/account/AccountLimitInfo.h"
#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Response.h"
#include "ground/net/wire/RecordReader.h"

using enum PurchaseError;
using PackageType = CashShopData::PackageType;

static PurchaseException SoldNowhere() { // for money, in this edition
    return PurchaseException(FailPurchase, cText::GetText(264328));
}

// ---- The store

Promise<> PurchaseManager::Initialize() {
    auto& reconnected = NetworkManager::Instance()->OnReconnect;
    reconnected.RemoveOwner(this);
    reconnected.Add(this, &PurchaseManager::RefreshUnconsumedProducts);
    const Promise<> started = storeController->Initialize();
    started.Then(this, [this] { state = InitState::Success; }).Catch(this, [this](const Failure&) {
        state = InitState::Fail;
    });
    return Locked(started);
}

Promise<IStoreController::Inventory> PurchaseManager::QueryInventory(const std::vector<std::string>& productNames) {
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
    if (!prices) return;
    QueryInventory(prices->GetProductNames())
        .Then(this, [this](const IStoreController::Inventory& inventory) { TakeNotConsumed(inventory.purchases); })
        .Catch(this, [](const Failure&) {}); // the list stays
}

// ---- What is paid and not consumed

void PurchaseManager::TakeNotConsumed(std::vector<GooglePurchase> listed) {
    std::erase_if(listed, [this](const GooglePurchase& each) { return consumed.contains(each.token); });
    for (const GooglePurchase& each : notConsumedPurchases)
        if (paid.contains(each.token) && !std::ranges::count(listed, each.token, &GooglePurchase::token))
            listed.push_back(each);
    notConsumedPurchases = std::move(listed);
}

static auto IsOf(const std::string& productId) {
    return [&](const GooglePurchase& purchase) { return Text::EqualsIgnoreCase(purchase.productId, productId); };
}

const GooglePurchase* PurchaseManager::GetNotConsumedPurchase(const CashShopData& product) const {
    const std::string id = IapUtility::GetStoreProductId(product);
    const auto found = std::ranges::find_if(notConsumedPurchases, IsOf(id));
    return found == notConsumedPurchases.end() ? nullptr : &*found;
}

ProductPurchaseState PurchaseManager::GetProductPurchaseState(const CashShopData& product) const {
    const GooglePurchase* purchase = GetNotConsumedPurchase(product);
    if (!purchase) return ProductPurchaseState::Purchasable;
    return purchase->isWaiting ? ProductPurchaseState::Waiting : ProductPurchaseState::NeedSyncPurchase;
}

std::vector<GooglePurchase>
PurchaseManager::GetNotConsumedPurchases(const std::vector<const CashShopData*>& products) const {
    std::vector<GooglePurchase> found;
    for (const CashShopData* product : products)
        if (const GooglePurchase* purchase = GetNotConsumedPurchase(*product)) found.push_back(*purchase);
    return found;
}

bool PurchaseManager::RemoveInNotConsumedPurchase(const std::string& productId) {
    const auto found = std::ranges::find_if(notConsumedPurchases, IsOf(productId));
    if (found == notConsumedPurchases.end()) return false;
    consumed.insert(found->token);
    notConsumedPurchases.erase(found);
    return true;
}

// ---- Before the payment

static bool IsSpecialPackage(const CashShopData& product) {
    const PackageType type = product.GetPackageType();
    return product.limit_count >= 1 && (type == PackageType::Start || type == PackageType::IlIlDia ||
                                        type == PackageType::Scenario || type == PackageType::LevelDalseong);
}

/// These count by what the account and the character have of them.
static bool BuyableSpecialPackage(const CashShopData& product) {
    switch (product.GetPackageType()) {
    case PackageType::Start: return !(OwnData().packagePurchaseInfoVal & 1);
    case PackageType::IlIlDia: return !AccountDataManager::Instance()->IsDailyPurchase();
    case PackageType::Scenario: return OwnData().CharQuestInfo.rwdPackageRwdStep < 0;
    case PackageType::LevelDalseong: return OwnData().levelRwdPackageRwdStep < 0;
    default: return true;
    }
}

Promise<> PurchaseManager::CheckLimit(const CashShopData& product, bool skipCheckLimitCount) {
    if (IsSpecialPackage(product))
        return BuyableSpecialPackage(product) ? Promise<>::Resolved()
                                              : Promise<>::Rejected(PurchaseException(ExceedLimitCount));
    return product.limit_count < 1 || skipCheckLimitCount ? Promise<>::Resolved() : RequestHasRemainCount(product);
}

Promise<> PurchaseManager::RequestHasRemainCount(const CashShopData& product) {
    const Promise<> result;
    AccountDataManager::Instance()->AccountLimitInfo().GetBillingLimitInfo(
        [result, row = &product](const AccountLimitInfo::Counts& counts) {
            const auto bought = counts.find(static_cast<int16_t>(row->id));
            if (bought == counts.end() || bought->second < row->limit_count) result.Resolve();
            else result.Reject(PurchaseException(ExceedLimitCount));
        },
        [result] { result.Reject(PurchaseException(Error)); });
    return result;
}

Promise<std::string> PurchaseManager::RequestPayload(const CashShopData& product) {
    const Record request = Keys({{"4", product.id}});
    const PackageType type = IsSpecialPackage(product) ? product.GetPackageType() : PackageType::NotPackage;
    if (type == PackageType::Scenario) request->PutInt("1", 0);
    if (type == PackageType::LevelDalseong) request->PutInt("2", 0);
    if (type == PackageType::Start) request->PutInt("3", 0);

    const Promise<std::string> result;
    const auto take = [result](const Record& reply) {
        const RecordReader read("payment", *reply);
        if (BillingAgeQuotaSettingService::ResolvePayLimitType(read.Get<uint8_t>("2")))
            result.Resolve(read.Get<std::string>("1"));
        else result.Reject(PurchaseException(ExceedBudget));
    };
    const auto refuse = [result](const Failure& failure) {
        const auto* why = failure.As<PurchaseException>();
        const bool isLimit = why && why->RCode == ResultCode::BUY_LIMITED;
        result.Reject(isLimit ? PurchaseException(ExceedLimitCount) : failure);
    };
    RealCashShop::Ask(guard, Protocol::REQUEST_GET_PAYLOAD, request, Error).Then(this, take).Catch(this, refuse);
    return result;
}

Promise<int> PurchaseManager::RequestLimitedPackageIfNeeded(const CashShopData& product) {
    constexpr int EndedText = 269553;
    if (ShopTabType{product.shop_tab} != ShopTabType::PackageShop_Limit) return Promise<int>::Resolved(-1);
    const Promise<int> result;
    const auto choose = [result, id = product.id](const std::vector<LimitedPackage>& offers) {
        const auto offer = std::ranges::find(offers, id, &LimitedPackage::CashShopID);
        if (offer != offers.end()) result.Resolve(offer->LimitedIndex);
        else result.Reject(PurchaseException(ExpiredLimitedPackage, cText::GetText(EndedText)));
    };
    const auto fail = [result](const Failure& failure) {
        if (failure.As<CannotRequestException>()) result.Resolve(-1); // the server knows its offers by itself
        else result.Reject(failure);
    };
    LimitedPackageService::GetLimitedPackages(guard).Then(this, choose).Catch(this, fail);
    return result;
}

// ---- Payment, grant, and the end of the store's purchase

Promise<> PurchaseManager::Purchase(const CashShopData& product, bool skipCheckLimitCount) {
    if (Project::ContainProjectType(ProjectType::Castor_Global)) return Promise<>::Rejected(SoldNowhere());
    const auto buy = [this, row = &product](const std::string& payload) {
        return RequestLimitedPackageIfNeeded(*row).Then(
            this, [=, this](int limitedIndex) { return Pay(*row, payload, limitedIndex); });
    };
    return Locked(CheckLimit(product, skipCheckLimitCount)
                      .Then(this, [this, row = &product] { return RequestPayload(*row); })
                      .Then(this, buy));
}

Promise<> PurchaseManager::Pay(const CashShopData& product, const std::string& payload, int limitedIndex) {
    return storeController->Purchase(product, payload)
        .Then(this, [this, limitedIndex, row = &product](const GooglePurchase& purchase) {
            paid.insert(purchase.token);
            notConsumedPurchases.push_back(purchase);
            return GrantAndConsume(*row, purchase, limitedIndex);
        });
}

Promise<> PurchaseManager::ResolveNotConsumedPurchase(const CashShopData& product) {
    if (Project::ContainProjectType(ProjectType::Castor_Global)) return Promise<>::Rejected(SoldNowhere());
    const GooglePurchase* purchase = GetNotConsumedPurchase(product);
    if (!purchase) return Promise<>::Rejected(PurchaseException(NotExistInNotConsumedPurchase));
    if (purchase->isWaiting) return Promise<>::Rejected(PurchaseException(WaitingState));
    return Locked(GrantAndConsume(product, *purchase, -1));
}

Promise<> PurchaseManager::GrantAndConsume(const CashShopData& product, const GooglePurchase& purchase,
                                           int limitedIndex) {
    const Promise<> result;
    const auto refused = [this, result, row = &product](const Failure& refusal) {
        if (!RealCashShop::IsDone(refusal)) return result.Reject(refusal); // the payment waits for another try
        AccountDataManager::Instance()->AccountLimitInfo().RequestLimitInfo({}); // it may have counted unheard
        Consume(*row).Catch(this, [](const Failure&) {}).Then(this, [=] { result.Reject(refusal); });
    };
    const auto granted = [this, result, row = &product] {
        Consume(*row)
            .Then(this, [result] { result.Resolve(); })
            .Catch(this, [result](const Failure& failure) { result.Reject(failure); });
    };
    RealCashShop::RequestGrant(guard, {product.id, IapUtility::GetStoreType(), IapUtility::GetStoreProductId(product),
                                       purchase.receipt, purchase.signature, limitedIndex})
        .Then(this, granted)
        .Catch(this, refused);
    return result;
}

Promise<> PurchaseManager::Consume(const CashShopData& product) {
    return storeController->Consume(product).Then(
        this, [this](const std::string& productId) { RemoveInNotConsumedPurchase(productId); });
}
