#include "user/goods/Currency.h"

#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/WholeGold.h"
#include "user/goods/Purse.h"

PURSE(GOLD, FindOwnData, Gold);

Currency::Currency(E_GIFT_TYPE kind, int64_t increase) : kind(Purse::Of(kind).kind), increase(increase) {}

Currency::Currency(E_GIFT_TYPE kind, int64_t balance, int64_t told) : Currency(kind, told) {
    nextBalance = balance;
    if (increase == 0) increase = GetIncrease();
}

int64_t Currency::GetCurrBalance() const { return Purse::Of(kind).read(); }
void Currency::OnGain(bool) {
    if (kind == E_GIFT_TYPE::GOLD && nextBalance && FindOwnData()) return SetWholeGold(GetFinalBalanceToInt());
    Purse::Of(kind).write(GetFinalBalance());
}

std::string Currency::GetLog() const {
    return Format("[ReceiveGoods - {0}]\tIncrease {1}\tBalance {2}", kind, increase, GetFinalBalance());
}

int Currency::CompareTo(const IOrvaneGoods* other) const {
    const auto* currency = dynamic_cast<const Currency*>(other);
    return currency ? Compare(GetFinalBalance(), currency->GetFinalBalance()) : 0;
}
