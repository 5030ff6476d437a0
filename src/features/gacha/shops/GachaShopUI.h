#pragma once
#include "features/gacha/shops/GachaMenuShop.h"

/// A card of the first gacha shop, with marks for hot, new and best.
class GachaProduct : public GachaProductCard {
public:
    Ref<Kit2dSlicedSprite> Background;
    Ref<SceneObject> HotTag, NewTag, BestTag;
    void NameFields(Fields& f) override;

protected:
    void SetLook(const CashShopData& row) override;
    bool TakesBlueDia() const override { return false; }
};

/// The first gacha shop.
class GachaShopUI : public GachaMenuShop {
public:
    void RequestTutorial(const std::vector<int>& petID, std::function<void()> afterWork) override;

protected:
    const Rules& Way() const override;
    bool ShowsInOneRow() const override;
    bool HasFreePet() const override;
    bool SendsAsFreeGatcha() const override { return true; }
};
