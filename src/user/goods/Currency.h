#pragma once
#include "user/goods/IOrvaneGoods.h"

/// An amount of a currency that the player receives. OnGain sets the balance, whatever it was before. For a currency
/// stored in 32 bits, only the low 32 bits are used.
class Currency : public IOrvaneGoods {
public:
    /// If `increase` is 0, it is calculated from the current balance. Throws ArgumentError if `kind` isn't a currency.
    Currency(E_GIFT_TYPE kind, int64_t nextBalance, int64_t increase);
    /// Adds `increase` to the balance at the time of the call, not to the one at construction.
    Currency(E_GIFT_TYPE kind, int64_t increase);

    int64_t GetCurrBalance() const;
    int64_t GetFinalBalance() const { return nextBalance ? *nextBalance : GetCurrBalance() + increase; }
    int GetFinalBalanceToInt() const { return static_cast<int>(GetFinalBalance()); }
    // the change that OnGain would still make
    int64_t GetIncrease() const { return GetFinalBalance() - GetCurrBalance(); }
    int increaseToInt() const { return static_cast<int>(increase); }             // the received amount

    E_GIFT_TYPE GetOrvaneGoodsType() const override { return kind; }
    std::optional<GiftData> ToGiftData() const override { return GiftData(kind, 0, increaseToInt()); }
    std::string GetLog() const override;
    void OnGain(bool) override;
    bool NeedRecord() const override { return increase != 0; }
    int CompareTo(const IOrvaneGoods* other) const override; // compares final balances

private:
    E_GIFT_TYPE kind;
    std::optional<int64_t> nextBalance;
    int64_t increase;
};

template <E_GIFT_TYPE Kind>
struct BalanceGoods final : Currency {
    BalanceGoods(int64_t nextBalance, int64_t increase) : Currency(Kind, nextBalance, increase) {}
};
using DiaGoods = BalanceGoods<E_GIFT_TYPE::DIA>;
using PaidDiaGoods = BalanceGoods<E_GIFT_TYPE::REAL_CASH>;
using BlueDiaGoods = BalanceGoods<E_GIFT_TYPE::BLUE_DIA>;
using BluDiaGoods = BlueDiaGoods;
using MileageGoods = BalanceGoods<E_GIFT_TYPE::MILEAGE>;
using GoldGoods = BalanceGoods<E_GIFT_TYPE::GOLD>;
using BuddyPointGoods = BalanceGoods<E_GIFT_TYPE::BUDDY_POINT>;
using SkillEnchantPointGoods = BalanceGoods<E_GIFT_TYPE::SKILL_ENCHANTPOINT>;
using MorphSeedGoods = BalanceGoods<E_GIFT_TYPE::MORPH_SEED>;
using GuildCoinGoods = BalanceGoods<E_GIFT_TYPE::GUILD_COIN>;

template <E_GIFT_TYPE Kind>
struct AdditionalGoods final : Currency {
    explicit AdditionalGoods(int64_t increase) : Currency(Kind, increase) {}
};
using AdditionalGoldGoods = AdditionalGoods<E_GIFT_TYPE::GOLD>;
using AdditionalMileageGoods = AdditionalGoods<E_GIFT_TYPE::MILEAGE>;
using AdditionalBuddyPointGoods = AdditionalGoods<E_GIFT_TYPE::BUDDY_POINT>;
using AdditionalBlueDiaGoods = AdditionalGoods<E_GIFT_TYPE::BLUE_DIA>;
