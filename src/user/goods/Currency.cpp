#include "user/goods/Currency.h"

#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/hub/WholeGold.h"
#include "game/skills/SkillTreeManager.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace {

Ref<AccountDataManager> Account() { return AccountDataManager::Instance(); }
AccountNightmareInfo* Nightmare() { return &Account()->NightmareInfo; }

/// Where a currency is kept. While its holder is absent it reads as 0 and can't be written.
struct Purse {
    E_GIFT_TYPE kind;
    int64_t (*read)();
    void (*write)(int64_t);
};

template <auto Holder, auto Get, auto Set>
constexpr Purse PurseAt(E_GIFT_TYPE kind) {
    return {kind,
            []() -> int64_t {
                const auto holder = Holder();
                return holder ? ((*holder).*Get)() : 0;
            },
            [](int64_t balance) {
                if (const auto holder = Holder()) ((*holder).*Set)(static_cast<decltype(((*holder).*Get)())>(balance));
            }};
}

#define PURSE(kind, holder, Class, Name) PurseAt<holder, &Class::Name, &Class::Set##Name>(E_GIFT_TYPE::kind)
constexpr Purse Purses[] = {
    PURSE(DIA, Account, AccountDataManager, FreeDia),
    PURSE(REAL_CASH, Account, AccountDataManager, PaidDia),
    PURSE(BLUE_DIA, Account, AccountDataManager, BlueDia),
    PURSE(MILEAGE, Account, AccountDataManager, Mileage),
    PURSE(GOLD, FindOwnData, UserCharacterData, Gold),
    PURSE(BUDDY_POINT, FriendManager::Instance, FriendManager, FriendPoint),
    PURSE(SKILL_ENCHANTPOINT, SkillTreeManager::Instance, SkillTreeManager, SkillEnchantPoint),
    PURSE(GUILD_COIN, GuildManager::Instance, GuildManager, GuildCoin),
    PurseAt<Nightmare, &AccountNightmareInfo::GetMorpSeedCount, &AccountNightmareInfo::SetMorpSeedCount>(
        E_GIFT_TYPE::MORPH_SEED),
};

const Purse& PurseOf(E_GIFT_TYPE kind) {
    for (const Purse& purse : Purses)
        if (purse.kind == kind) return purse;
    throw ArgumentError(Format("{0} is no currency", kind), "kind");
}

} // namespace

Currency::Currency(E_GIFT_TYPE kind, int64_t increase) : kind(PurseOf(kind).kind), increase(increase) {}

Currency::Currency(E_GIFT_TYPE kind, int64_t balance, int64_t told) : Currency(kind, told) {
    nextBalance = balance;
    if (increase == 0) increase = GetIncrease();
}

int64_t Currency::GetCurrBalance() const { return PurseOf(kind).read(); }
void Currency::OnGain(bool) {
    if (kind == E_GIFT_TYPE::GOLD && nextBalance && FindOwnData()) return SetWholeGold(GetFinalBalanceToInt());
    PurseOf(kind).write(GetFinalBalance());
}

std::string Currency::GetLog() const {
    return Format("[ReceiveGoods - {0}]\tIncrease {1}\tBalance {2}", kind, increase, GetFinalBalance());
}

int Currency::CompareTo(const IOrvaneGoods* other) const {
    const auto* currency = dynamic_cast<const Currency*>(other);
    return currency ? Compare(GetFinalBalance(), currency->GetFinalBalance()) : 0;
}
