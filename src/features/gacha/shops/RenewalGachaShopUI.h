#pragma once
#include "features/gacha/shops/GachaMenuShop.h"

/// A card of the second gacha shop: its sign shows the kind of prizes, its colours the currency.
class RenewalGachaProduct : public GachaProductCard {
public:
    Ref<Kit2dSlicedSprite> titleBackSprite;
    Ref<CustomTextMesh> tradableTMesh;
    void NameFields(Fields& f) override;

protected:
    void SetLook(const CashShopData& row) override;
    bool TakesBlueDia() const override { return true; }
};

/// The second gacha shop, with a machine for each kind of draw.
class RenewalGachaShopUI : public GachaMenuShop {
public:
    using Targets = std::vector<GachaResultUITarget>;
    // Result cards for pets or items that don't come from a draw in this shop, such as mail; ids that aren't in the
    // tables are skipped.
    static Targets GetPetTargets(const std::vector<int>& ids);
    static Targets GetItemTargets(const std::vector<int>& ids);

protected:
    const Rules& Way() const override;
    bool ShowsInOneRow() const override { return true; }
    bool HasFreePet() const override;
    bool SendsAsFreeGatcha() const override { return false; }
};
