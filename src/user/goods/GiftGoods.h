#pragma once
#include "user/goods/IOrvaneGoods.h"

/// A gift record that can be shown like a received item. OnGain does nothing.
class GiftGoods final : public IOrvaneGoods {
public:
    explicit GiftGoods(GiftData giftData) : giftData(std::move(giftData)) {}

    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::NONE; }
    std::optional<GiftData> ToGiftData() const override { return giftData; }
    std::string GetLog() const override { return "[ReceiveGoods - GiftData] " + giftData.ToString(); }
    void OnGain(bool) override {}
    std::string GetName() const override { return giftData.contents; }
    int CompareTo(const IOrvaneGoods* other) const override {
        return other ? Compare(giftData.seq, other->GetSequence()) : 0;
    }

private:
    GiftData giftData;
};
