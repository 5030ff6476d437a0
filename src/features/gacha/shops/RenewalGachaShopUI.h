#pragma once
#include "features/gacha/shops/GachaMenuShop.h"

/// A card of the second shop: its sign tells what it draws, its colours for which currency.
class RenewalGachaProduct : public GachaProductCard {
public:
    Ref<Kit2dSlicedSprite> titleBackSprite;
    Ref<CustomTextMesh> tradableTMesh;
    void NameFields(Fields& f) override;

protected:
    void SetLook(const CashShopData& row) override;
    bool TakesBlueDia() const override { return true; }
};

/// The second draw shop, with a machine for each kind of draw.
class RenewalGachaShopUI : public GachaMenuShop {
public:
    using Targets = std::vector<GachaResultUITarget>;
    // Of plain gains; ids without a row are left out.
    static Targets GetPetTargets(const std::vector<int>& ids);
    static Targets GetItemTargets(const std::vector<int>& ids);

protected:
    const Rules& Way() const override;
    bool ShowsInOneRow() const override { return true; }
    bool HasFreePet() const override;
    bool SendsAsFreeGatcha() const override { return false; }
};
