/*
 * Turns a store payment into a grant request to the game server and books the result on the
 * account. RequestGrant builds the request, Ask sends it and translates the outcome into a
 * promise, and TakeGrant applies a successful reply. IsDone then tells from a rejection whether
 * the payment is settled or has to be kept for another attempt, so the error kinds chosen in Ask
 * matter to the callers.
 */
#include "features/shop/purchase/RealCashShop.h"

#include "features/shop/purchase/PurchaseException.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

Promise<Record> RealCashShop::Ask(RequestGuard& guard, const Protocol* command, const Record& payload,
                                  PurchaseError refusal, std::function<void(const Record&)> toAccount) {
    const Promise<Record> result;
    // Captures by copy, because the answer can arrive after Ask has returned.
    const auto answered = [=](const RequestGuard::Answer& answer) {
        if (answer) {
            result.Resolve(answer.reply);
        } else if (answer.outcome == RequestGuard::Outcome::Refused) {
            // The connection ignores refusals of commands that show their own messages, even an expired login, so
            // handle that here.
            if (!command->showUserMsg && answer.code)
                NetworkManager::Instance()->Execute_RestartApp(answer.code->reactionType);
            result.Reject(PurchaseException(refusal, "", answer.code));
        } else {
            // RCode stays null here. IsDone returns false for this error, so a payment whose reply
            // was lost isn't consumed and can be sent again.
            result.Reject(PurchaseException(PurchaseError::FailToSendProtocol));
        }
    };
    AskAndTell(guard, command, payload, std::move(toAccount), answered);
    return result;
}

/// Updates the account if a package of this kind is delivered in steps.
static void TakePackage(E_GIFT_TYPE kind) {
    const auto account = AccountDataManager::Instance();
    switch (kind) {
    case E_GIFT_TYPE::EVERYDAY_GOODS: return account->SetIsDailyPurchase(true);
    case E_GIFT_TYPE::PAY_MAIN_QUEST_GOODS:
        account->questRwdPackPurchaseCnt++;
        // A newly bought package starts again at its first step, so the progress of the previous
        // one is cleared.
        OwnData().CharQuestInfo.rwdPackageRwdStep = 0;
        return;
    case E_GIFT_TYPE::PAY_LEVEL_GOODS:
        account->levelRwdPackPurchaseCnt++;
        OwnData().levelRwdPackageRwdStep = 0;
        return;
    case E_GIFT_TYPE::PAY_INVEN_EXPAND:
        // The purchase grants all the extra slots at once: a maximum of 200 and a default of 50
        // would give 150. The difference has to fit into a uint8_t.
        OwnData().inven_count =
            static_cast<uint8_t>(BasisType::INVEN_MAX_SLOT->GetInt() - BasisType::INVEN_DEFAULT_SLOT->GetInt());
        // Sets the lowest bit and leaves the others alone, so 4 becomes 5 and 5 stays 5.
        OwnData().packagePurchaseInfoVal |= 1;
        return;
    default: return;
    }
}

static void TakeGrant(int productId, const Record& reply) {
    const auto kind = static_cast<E_GIFT_TYPE>(RecordReader("granted purchase", *reply).Get<int>("2"));
    const CashShopData* product = CashShopDataManager::Instance()->GetCashShopData(productId);
    // Products without a limit aren't counted. If the product is missing from the table, just this
    // step is skipped; the mailbox hint and the package still follow.
    if (product && product->limit_count > 0)
        AccountDataManager::Instance()->AccountLimitInfo().RegisterLimitInfo(E_LIMIT_TYPE::BILLING,
                                                                             static_cast<int16_t>(productId), 1);
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL); // points at the mailbox, where the goods are
    TakePackage(kind);
}

Promise<> RealCashShop::RequestGrant(RequestGuard& guard, const Payment& payment) {
    const Record request = Keys({{"1", payment.product}, {"5", static_cast<uint8_t>(payment.store)}});
    // The field is left out, rather than sent as -1, if no limited-time offer is involved.
    if (payment.limitedIndex != -1) request->PutInt("limited", payment.limitedIndex);
    // POLL_WORTH payments carry no receipt, signature or store product id.
    if (payment.store != eStoreType::POLL_WORTH) {
        // Encrypted with this connection's key, so a payment must be encrypted again each time it is sent.
        const auto receipt = NetworkManager::Instance()->GetEncrypterWithKeyIv(payment.receipt);
        // Nothing has been sent at this point, and the error leaves the payment open for another
        // attempt.
        if (!receipt) return Promise<>::Rejected(PurchaseException(PurchaseError::FailToSendProtocol));
        const bool isApple = payment.store == eStoreType::APPLE;
        request->PutString("6", payment.storeProductId);
        // Apple receipts travel under "4" without a signature; those of the other stores travel
        // under "7" with the signature under "8".
        request->PutByteArray(isApple ? "4" : "7", receipt);
        if (!isApple) request->PutString("8", payment.signature);
    }
    // The handler captures the product id by value, since it may run after payment is gone. The
    // empty step at the end turns Promise<Record> into Promise<>.
    return Ask(guard, Protocol::REAL_CASH_SHOP, request, PurchaseError::FailRealCashShop,
               [product = payment.product](const Record& reply) { TakeGrant(product, reply); })
        .Then(nullptr, [](const Record&) {});
}

bool RealCashShop::IsDone(const Failure& refusal) {
    const auto* why = refusal.As<PurchaseException>();
    // Codes are compared by address, so RCode must point to the shared ResultCode objects, not to
    // copies.
    return why && why->error == PurchaseError::FailRealCashShop &&
           (why->RCode == ResultCode::ALEARDY_CONSUME || why->RCode == ResultCode::IAP_DUPLICATE_RECEIPT ||
            why->RCode == ResultCode::CANCEL_PAY);
}
