#include "features/shop/package/PackageShopContents.h"
#include "ground/net/ResultCode.h"

#include "features/shop/cash/CashShopGoodsTemplate.h"
#include "features/shop/cash/PurchasePopups.h"
#include "features/shop/package/PackageShopUI.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"

void PackageShopContents::Init(PackageShopUI& parent) {
    parentUI = &parent;
    Build();
}

void PackageShopContents::TurnOn() {
    Object().SetActive(true);
    Repaint();
}

void PackageShopContents::SetBlock(bool block) {
    blockVal = block;
    parentUI->billingMask->SetActive(block);
}

std::string PackageShopContents::NameOf(const CashShopData& product) const { return CashShopTexts::NameOf(product); }

// ---- Real money

namespace {

enum Text : int {
    Failed = 262469, Cancelled = 262470, LimitReached = 262471, Credited = 262476, Waiting = 264040,
    NotCredited = 269852, CreditedBefore = 269853, TakenBack = 269854, Refused = 269855,
};

int TextOf(const Failure& failure, bool isSync) {
    const auto* why = failure.As<PurchaseException>();
    const int other = isSync ? NotCredited : Failed;
    switch (why ? why->error : PurchaseError::Error) {
    case PurchaseError::ExceedLimitCount: return LimitReached;
    case PurchaseError::CancelPurchase: return isSync ? other : Cancelled;
    case PurchaseError::WaitingState: return Waiting;
    case PurchaseError::FailRealCashShop:
        if (why->RCode == ResultCode::BUY_LIMITED) return LimitReached;
        if (!isSync) return other;
        if (why->RCode == ResultCode::ALEARDY_CONSUME) return CreditedBefore;
        return why->RCode == ResultCode::CANCEL_PAY ? TakenBack : Refused;
    default: return other;
    }
}

} // namespace

void PackageShopContents::Purchase(const CashShopData& product, bool skipCheckLimitCount) {
    const auto store = PurchaseManager::Instance();
    if (blockVal || !store->IsEnable()) return;
    SetBlock(true);
    store->Purchase(product, skipCheckLimitCount)
        .Then(this, [this, row = &product] { End(nullptr, *row, false); })
        .Catch(this, [this, row = &product](const Failure& failure) { End(&failure, *row, false); });
}

void PackageShopContents::SyncPurchase(const CashShopData& product) {
    const auto store = PurchaseManager::Instance();
    if (blockVal || !store->IsEnable()) return;
    SetBlock(true);
    store->ResolveNotConsumedPurchase(product)
        .Then(this, [this, row = &product] { End(nullptr, *row, true); })
        .Catch(this, [this, row = &product](const Failure& failure) { End(&failure, *row, true); });
}

void PackageShopContents::End(const Failure* failure, const CashShopData& product, bool isSync) {
    constexpr int StarterText = 262485;
    SetBlock(false);
    if (!failure) OnGranted(product);
    Repaint();
    const bool isStarter = product.GetPackageType() == CashShopData::PackageType::Start;
    if (failure) OrvaneUIManager::YesPopup(cText::GetText(TextOf(*failure, isSync)));
    else if (isSync) OrvaneUIManager::YesPopup(cText::GetText(Credited));
    else if (isStarter && Project::ContainProjectType(ProjectType::Halden_Japan))
        OrvaneUIManager::YesPopup(cText::GetText(StarterText));
    else OpenPurchaseCheck(NameOf(product));
}
