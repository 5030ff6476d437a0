#pragma once
#include "user/goods/IOrvaneGoods.h"

/// The hero's new number of HP potions after receiving some, and the seconds until the next one is refilled.
class HpPotionGoods final : public IOrvaneGoods {
public:
    HpPotionGoods(int remindPotion, int remindTime);

    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::HP_POTION; }
    std::optional<GiftData> ToGiftData() const override { return GiftData(E_GIFT_TYPE::HP_POTION, 0, increase); }
    std::string GetLog() const override;
    void OnGain(bool) override;
    std::string GetName() const override;

private:
    int remindPotion, remindTime, increase;
};
