#include "features/shop/ShopCommands.h"

#include "ground/data/tables/sets/PayType.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/services/InAppTracker.h"

bool ShopCommands::Send_REQUEST_CHOICE_ITEMSHOP(RequestGuard& guard, int nItemId, const PayType* nPayType, int nPrice,
                                                bool isDuringEvent, ToAccount toAccount, ToWindow toWindow) {
    if (!guard.IsOpen()) return false;
    InAppTracker::BuyCashShop(nItemId);
    const Record payload = Keys({{"1", nItemId}, {"2", static_cast<int>(nPayType->Key)}, {"3", nPrice}, {"4", 0}});
    if (isDuringEvent) payload->PutBool("5", true);
    return guard.Ask(Protocol::REQUEST_CHOICE_ITEMSHOP, payload, std::move(toAccount), std::move(toWindow));
}

bool ShopCommands::SendRequestChoiceItemShopSet(RequestGuard& guard, std::vector<int> ids, const PayType* payType,
                                                int price, bool isDuringEvent, ToAccount toAccount, ToWindow toWindow) {
    const Record payload = Keys({{"1", std::move(ids)}, {"2", static_cast<int>(payType->Key)}, {"3", price}});
    if (isDuringEvent) payload->PutBool("5", true);
    return guard.Ask(Protocol::REQUEST_CHOICE_ITEMSHOP_SET, payload, std::move(toAccount), std::move(toWindow));
}

void ShopCommands::ExplainRefusal(const RequestGuard::Answer& answer) {
    if (answer || !answer.reply) return; // if there was no reply, the connection already informs the player
    const RecordReader read("refusal", *answer.reply);
    if (answer.code == ResultCode::RESULT_CODE_MESSAGE && read.Has("1"))
        return void(OrvaneUIManager::YesPopup(read.Get<int>("1")));
    Protocol::REQUEST_CHOICE_ITEMSHOP->ShowMsg(answer.code);
}
