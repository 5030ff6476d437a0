/*
 * Carries one payment at a time from a shop window to PurchaseManager and reports its result. Buy
 * and Credit differ only in the promise they start and the message on success; both go through
 * Run, which marks the window busy, waits, and then ends the busy state before any message
 * appears. Failures are translated by IsGranted, which tells the window whether the goods arrived,
 * and by TextOf, which picks the text for the player.
 */
#include "features/shop/purchase/Checkout.h"

#include "features/shop/cash/PurchasePopups.h"
#include "features/shop/purchase/PurchaseManager.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/ResultCode.h"
#include "user/goods/Letters.h"

using enum PurchaseError;

namespace {

// Unscoped, so that TextOf can return these as int, where 0 stays free to mean that there is
// nothing to show.
enum PaymentText : int {
    NotCharged = 262609,
    Cancelled = 262610,
    NoStore = 936021,
    MaybeCharged = 936023,
    Credited = 262476,
    NotCredited = 269852,
    CreditedBefore = 269853,
    TakenBack = 269854,
    Unaccepted = 269855,
    StoreUnfinished = 269856,
};

/// Whether the account has received the goods despite this error.
bool IsGranted(const PurchaseException& why) {
    // Both cases are failures only for the payment process: either the store's purchase couldn't
    // be finished after crediting, or the server had credited it before.
    return why.error == FailConsume || (why.error == FailRealCashShop && why.RCode == ResultCode::ALEARDY_CONSUME);
}

/// The message for the player; 0 if the player has already been told.
int TextOf(const PurchaseException& why, bool isPaid) {
    switch (why.error) {
    // BillingAgeQuotaSettingService has already shown a popup when this error is raised.
    case ExceedBudget: return 0;
    case ExceedLimitCount: return PurchaseTexts::LimitReached;
    case ExpiredLimitedPackage: return PurchaseTexts::OfferEnded;
    case CancelPurchase: return Cancelled;
    case WaitingState: return PurchaseTexts::StoreWaits;
    case FailQueryInventory: return MaybeCharged;
    case FailConsume: return StoreUnfinished;
    case FailRealCashShop:
        if (why.RCode == ResultCode::BUY_LIMITED) return PurchaseTexts::LimitReached;
        if (why.RCode == ResultCode::ALEARDY_CONSUME) return CreditedBefore;
        return why.RCode == ResultCode::CANCEL_PAY ? TakenBack : Unaccepted;
    // For other errors, the text depends on whether a paid but uncredited purchase of the product
    // is left over, so the player learns whether money was taken.
    default: return isPaid ? NotCredited : NotCharged;
    }
}

void ThankForPurchase(const CashShopData& product) {
    constexpr int starterText = 262485, stepsText = 936908;
    using enum CashShopData::PackageType;
    const auto type = product.GetPackageType();
    // In this edition the starter package gets its own text about the mail in place of the general
    // confirmation.
    if (type == Start && Project::ContainProjectType(ProjectType::Halden_Japan))
        return TellOfMail(starterText);
    const std::string name = cText::GetText(product.desc_id);
    // the goods arrive step by step, so the mailbox is still empty
    const bool givesBySteps = type == Scenario || type == LevelDalseong;
    if (givesBySteps) OrvaneUIManager::YesPopup(FilledText(stepsText, {{"{good_name}", name}}));
    else OpenPurchaseCheck(name);
}

} // namespace

bool Checkout::IsOpen() {
    const auto store = PurchaseManager::Instance();
    const bool sells = PurchaseManager::SellsForMoney();
    if (sells && store->IsEnable()) return true;
    // The reasons are tested from general to specific: nothing is sold for money, then a purchase
    // is still being worked on, and only then is the store itself named as unavailable.
    OrvaneUIManager::YesPopup(!sells               ? PurchaseTexts::NothingForMoney
                              : store->IsWorking() ? PurchaseTexts::UnderWay
                                                   : NoStore);
    return false;
}

void Checkout::Buy(const CashShopData& product, bool skipCheckLimitCount) {
    // The busy test comes first, so a second tap during a payment is ignored silently and shows no
    // popup.
    if (IsBusy() || !IsOpen()) return;
    Run(product, PurchaseManager::Instance()->Purchase(product, skipCheckLimitCount), ThankForPurchase);
}

void Checkout::Credit(const CashShopData& product) {
    if (IsBusy() || !IsOpen()) return;
    Run(product, PurchaseManager::Instance()->ResolveNotConsumedPurchase(product),
        [](const CashShopData&) { OrvaneUIManager::YesPopup(Credited); });
}

/// Informs the player even if the shop has been closed in the meantime.
void Checkout::Run(const CashShopData& product, const Promise<>& begun, void (*thank)(const CashShopData&)) {
    payment = begun;
    setBusy(true);
    // The reference to this object is tested when the payment ends, because the window may be gone
    // by then. The product is kept by address, so callers must pass one that outlives the payment,
    // not a temporary.
    const auto end = [self = Ref(this), row = &product](bool isGranted) {
        if (self) self->End(*row, isGranted);
    };
    // No owner is given for the callbacks, so closing the window doesn't cancel them.
    payment
        .Then(nullptr, [end, thank, row = &product] {
            end(true);
            thank(*row);
        })
        .Catch(nullptr, [end, row = &product](const Failure& failure) {
            const auto* known = failure.As<PurchaseException>();
            // Any failure of another type is treated as a general Error, which leads to the
            // default text.
            const PurchaseException why = known ? *known : PurchaseException(Error);
            end(IsGranted(why));
            const int text = TextOf(why, PurchaseManager::Instance()->IsNotConsumed(*row));
            if (text == StoreUnfinished) TellOfMail(text);
            else if (text) OrvaneUIManager::YesPopup(text);
        });
}

void Checkout::End(const CashShopData& product, bool isGranted) {
    // The busy state ends before the window's callback, so a repaint there already sees the window
    // unmasked.
    setBusy(false);
    onEnd(product, isGranted);
}
