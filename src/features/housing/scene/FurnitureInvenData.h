#pragma once
#include "engine/Pending.h"
#include "game/user/goods/IOrvaneGoods.h"

class GSObject;
struct FurniData;

/// A piece of furniture that the account owns.
class FurnitureInvenData final : public IOrvaneGoods {
public:
    explicit FurnitureInvenData(const GSObject& record) { PENDING("owned furniture"); }

    const FurniData* furniData = nullptr;
    bool IsTradable() const { return PENDING("owned furniture", false); }

    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::FURNI_ITEM; }
    std::optional<GiftData> ToGiftData() const override {
        return PENDING("owned furniture", GiftData(E_GIFT_TYPE::FURNI_ITEM, 0, 1));
    }
    std::string GetLog() const override { return PENDING("owned furniture", std::string()); }
    void OnGain(bool) override { PENDING("the house's inventory"); }
};
