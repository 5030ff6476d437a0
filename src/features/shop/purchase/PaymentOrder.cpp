/*
 * Performs the checks and requests that come before a payment: whether the limits allow it, the
 * payload text from the server, and the index of a limited-time offer. Each function returns a
 * promise that its callbacks settle later, with refusals turned into the PurchaseException that
 * Checkout translates for the player. Special packages are judged by what the account or hero
 * already has, other limited products by a count from the server.
 */
#include "features/shop/purchase/PaymentOrder.h"

#include "features/shop/package/LimitedPackages.h"
#include "features/shop/purchase/BillingAgeQuota.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/Response.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

using enum PurchaseError;
using PackageType = CashShopData::PackageType;

static bool IsSpecialPackage(const CashShopData& product) {
    const PackageType type = product.GetPackageType();
    // Without a limit of at least 1, even these package types are handled as ordinary products,
    // both in CheckLimit and in the payload request.
    return product.limit_count >= 1 && (type == PackageType::Start || type == PackageType::IlIlDia ||
                                        type == PackageType::Scenario || type == PackageType::LevelDalseong);
}

/// For these packages, the limit depends on which ones the account or the hero already has.
static bool BuyableSpecialPackage(const CashShopData& product) {
    switch (product.GetPackageType()) {
    // Only the lowest bit matters here: a value of 2 still allows the purchase, 3 doesn't.
    case PackageType::Start: return !(OwnData().packagePurchaseInfoVal & 1);
    case PackageType::IlIlDia: return !AccountDataManager::Instance()->IsDailyPurchase();
    // A negative step means that the package isn't owned yet; 0 already blocks another purchase.
    case PackageType::Scenario: return OwnData().CharQuestInfo.rwdPackageRwdStep < 0;
    case PackageType::LevelDalseong: return OwnData().levelRwdPackageRwdStep < 0;
    default: return true;
    }
}

static Promise<> RequestHasRemainCount(const CashShopData& product) {
    const Promise<> result;
    // The product is kept by address until the counts arrive, so it must outlive the request.
    AccountDataManager::Instance()->AccountLimitInfo().GetBillingLimitInfo(
        [result, row = &product](const AccountLimitInfo::Counts& counts) {
            const auto bought = counts.find(static_cast<int16_t>(row->id));
            // A product missing from the counts hasn't been bought yet. With a limit of 3, a count
            // of 2 still passes and a count of 3 is rejected.
            if (bought == counts.end() || bought->second < row->limit_count) result.Resolve();
            else result.Reject(PurchaseException(ExceedLimitCount));
        },
        [result] { result.Reject(PurchaseException(Error)); });
    return result;
}

Promise<> PaymentOrder::CheckLimit(const CashShopData& product, bool skipCheckLimitCount) {
    // Tested before skipCheckLimitCount, so that flag can't bypass the rule for special packages.
    // It only spares other products the request for their count.
    if (IsSpecialPackage(product))
        return BuyableSpecialPackage(product) ? Promise<>::Resolved()
                                              : Promise<>::Rejected(PurchaseException(ExceedLimitCount));
    return product.limit_count < 1 || skipCheckLimitCount ? Promise<>::Resolved() : RequestHasRemainCount(product);
}

Promise<std::string> PaymentOrder::RequestPayload(RequestGuard& guard, const CashShopData& product) {
    const Record request = Keys({{"4", product.id}});
    // NotPackage stands in for products that don't count as special, so none of the three extra
    // keys is sent for them.
    const PackageType type = IsSpecialPackage(product) ? product.GetPackageType() : PackageType::NotPackage;
    if (type == PackageType::Scenario) request->PutInt("1", 0);
    if (type == PackageType::LevelDalseong) request->PutInt("2", 0);
    if (type == PackageType::Start) request->PutInt("3", 0);

    const Promise<std::string> result;
    const auto take = [result](const Record& reply) {
        const RecordReader read("payment", *reply);
        // This call also informs the player or opens the age popup. The rejection with
        // ExceedBudget therefore stops the payment without a second message.
        if (BillingAgeQuotaSettingService::ResolvePayLimitType(read.Get<uint8_t>("2")))
            result.Resolve(read.Get<std::string>("1"));
        else result.Reject(PurchaseException(ExceedBudget));
    };
    const auto refuse = [result](const Failure& failure) {
        const auto* why = failure.As<PurchaseException>();
        // The server can still find the limit reached after CheckLimit has passed. That refusal
        // gets the same error as the earlier check, so the player reads the same text; other
        // failures are passed on unchanged.
        const bool isLimit = why && why->RCode == ResultCode::BUY_LIMITED;
        result.Reject(isLimit ? PurchaseException(ExceedLimitCount) : failure);
    };
    RealCashShop::Ask(guard, Protocol::REQUEST_GET_PAYLOAD, request, Error).Then(&guard, take).Catch(&guard, refuse);
    return result;
}

Promise<int> PaymentOrder::RequestLimitedPackageIfNeeded(RequestGuard& guard, const CashShopData& product) {
    // Products from other tabs need no request and resolve at once to -1.
    if (ShopTabType{product.shop_tab} != ShopTabType::PackageShop_Limit) return Promise<int>::Resolved(-1);
    const Promise<int> result;
    // The id is copied, so this callback doesn't depend on the product. An offer that is no longer
    // in the list has ended, which rejects the promise before any money is asked for.
    const auto choose = [result, id = product.id](const std::vector<LimitedPackage>& offers) {
        const auto offer = std::ranges::find(offers, id, &LimitedPackage::CashShopID);
        if (offer != offers.end()) result.Resolve(offer->LimitedIndex);
        else result.Reject(PurchaseException(ExpiredLimitedPackage, cText::GetText(PurchaseTexts::OfferEnded)));
    };
    const auto fail = [result](const Failure& failure) {
        if (failure.As<CannotRequestException>()) result.Resolve(-1); // the server finds the offer itself
        else result.Reject(failure);
    };
    LimitedPackageService::GetLimitedPackages(guard).Then(&guard, choose).Catch(&guard, fail);
    return result;
}
