/*
 * Sends purchases to the server and gathers what came of them in one result for the caller.
 * BuyOneByOne keeps the remaining goods in a queue, and BuyNext sends the next request once the
 * last one is answered. BuySet and BuyLooks send a single request. For the first two, Take reads
 * the reply into a shared Result, which Answered then adds to the total. If a purchase can't
 * start, done is not called.
 */
#include "features/costume/shop/BeautyPurchase.h"

#include "features/shop/ShopCommands.h"
#include "game/Window.h"
#include "game/events/AchieveDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/net/Protocol.h"
#include "user/account/Balance.h"
#include "user/goods/MailGoods.h"
#include "user/items/UserItemData.h"

using Result = BeautyPurchase::Result;

/// Updates the account. A reply without a costume means that none was sold.
static Result Take(const Record& reply, const PayType& currency, int price, bool areCostumes) {
    Result result;
    const RecordReader read("beauty purchase", *reply);
    // Returns before the price is deducted, so the shown balance stays as it was.
    if (areCostumes && !read.Has("1")) return result;
    if (areCostumes)
        for (const auto& goods : TakeGains(reply, {.goods = "1"})) {
            // Goods sent by mail are just counted, while costumes that arrived as items are kept,
            // so that the caller can offer to wear them.
            if (std::dynamic_pointer_cast<MailGoods>(goods)) result.mailed++;
            if (const auto item = std::dynamic_pointer_cast<UserItemData>(goods)) result.costumes.push_back(item);
        }
    DeductPrice(&currency, price);
    const auto account = AccountDataManager::Instance();
    // The reply holds the amount gained and not the new balance, so it is added. Zero changes
    // nothing.
    if (const int mileage = read.Get<int>("m")) account->SetMileage(Sum(account->Mileage(), mileage));
    return result;
}

void BeautyPurchase::BuyOneByOne(BeautyGoods goods, Done done) {
    if (!IsOpen() || goods.empty()) return;
    left = std::move(goods);
    result = {};
    // Refusals already explained are forgotten, so that a new purchase can explain them again.
    explained.clear();
    onDone = std::move(done);
    BuyNext();
}

void BeautyPurchase::BuyNext() {
    // Passes a copy, because onDone may start another purchase, which resets the member.
    if (left.empty()) return onDone(Result(result));
    const CashShopData& goods = *left[0];
    // Shared by the two callbacks below, which run after this method has returned. The goods are a
    // reference to the product itself, so it stays valid when the queue changes.
    const auto gains = std::make_shared<Result>();
    const auto take = [gains, &goods](const Record& reply) {
        if (IsCostume(goods)) AchieveDataManager::Instance()->ItemChoiceCheck(goods.goods_type);
        *gains = Take(reply, *goods.payType(), goods.pay, IsCostume(goods));
    };
    ShopCommands::Send_REQUEST_CHOICE_ITEMSHOP(guard, goods.id, goods.payType(), goods.pay, false, take,
                                               [this, gains, &goods](const RequestGuard::Answer& answer) {
                                                   // a late reply to an earlier purchase
                                                   if (left.empty() || left[0] != &goods) return;
                                                   Answered(answer, {&goods}, *gains);
                                                   // Removed even after a refusal, so one refused
                                                   // costume doesn't stop the rest. If the second of
                                                   // three is refused, the first and third are still
                                                   // bought.
                                                   left.erase(left.begin());
                                                   BuyNext();
                                               });
}

void BeautyPurchase::BuySet(BeautyGoods goods, int price, Done done) {
    if (!IsOpen() || goods.empty()) return;
    result = {};
    explained.clear();
    // The set is paid in the first product's currency, so all of them must share it.
    const PayType* currency = goods[0]->payType();
    std::vector<int> ids;
    for (const CashShopData* each : goods) ids.push_back(each->id);
    const auto gains = std::make_shared<Result>();
    ShopCommands::SendRequestChoiceItemShopSet(
        guard, ids, currency, price, false, [=](const Record& reply) { *gains = Take(reply, *currency, price, true); },
        [=, this](const RequestGuard::Answer& answer) {
            // One answer covers the whole set, so either all goods count as paid or none.
            Answered(answer, goods, *gains);
            done(Result(result));
        });
}

void BeautyPurchase::BuyLooks(const std::array<int, 3>& ids, int price, Done done) {
    if (!IsOpen()) return;
    // The hero's new look is applied by the push handler that is also used for other players.
    guard.Ask(Protocol::BUY_ALL_BEAUTY, Keys({{"1", ids[0]}, {"2", ids[1]}, {"3", ids[2]}, {"4", price}}), {},
              [this, ids, done](const RequestGuard::Answer& answer) {
                  result = {};
                  // After a refusal paid stays empty, but done is still called. Ids without a
                  // product are skipped.
                  for (const int id : ids)
                      if (const CashShopData* row = CashShopDataManager::Instance()->GetCashShopData(id); row && answer)
                          result.paid.push_back(row);
                  done(Result(result));
              });
}

void BeautyPurchase::Answered(const RequestGuard::Answer& answer, const BeautyGoods& goods, const Result& gains) {
    // insert reports whether the code is new, so three refusals with the same code are explained
    // once.
    if (!answer && explained.insert(answer.code).second) ShopCommands::ExplainRefusal(answer);
    // An accepted request for costumes can still bring none, and then isn't counted as paid. Other
    // goods don't appear in gains, so for them the answer alone decides.
    const bool gaveNothing = IsCostume(*goods[0]) && gains.costumes.empty() && gains.mailed == 0;
    if (!answer || gaveNothing) return;
    result.paid.insert(result.paid.end(), goods.begin(), goods.end());
    result.costumes.insert(result.costumes.end(), gains.costumes.begin(), gains.costumes.end());
    result.mailed += gains.mailed;
}
