#pragma once
#include "features/costume/shop/BeautyShopNBuyPopup.h"
#include "features/costume/shop/BeautyShopNUI.h"
#include "features/costume/shop/BeautyShopTabs.h"

// The first beauty shop, which the game no longer opens. It sells the same goods, but previews costumes as worn items,
// has no discounts for sets, and buys each costume separately.

class BeautyShopWindowUI : public BeautyShopNUI {
public:
    void SetScreen(const OpenRequest& data) override;
};

/// A row in the lists of this shop, with only one tag. For costumes, there is also a button to try them on.
class BeautyShopItemSlot : public BeautyShopNListSlot {
protected:
    void ShowTags() override;
    std::string TimeLeft() const override;
    void SetViewBtn() override;
};

/// Who can wear a costume, and the options that it can have.
std::string InfoOf(const ItemGameData& costume);

/// Shows the set bonus of the goods. Requires diamonds, whatever the goods' currency.
class BeautyShopBuyPopup : public BeautyShopNBuyPopup {
public:
    void NameFields(Fields& f) override;

protected:
    void SetDisplayData(const BeautyGoods& goods) override;
    bool CanPay() const override;

private:
    Ref<CustomTextMesh> setEffectText;
};

/// The total price without discounts.
BeautyTotal PlainTotalOf(const BeautyGoods& goods);

class BeautyShop_CostumeInventory : public BeautyShopNCostumeWindow {
public:
    void NameFields(Fields& f) override;

protected:
    Pose PoseOfFigure() const override;
    void InitData() override;
    void PutOn(const CostumePart& part, const ItemGameData& costume) override;
    BeautyShopNListSlot::Buttons GetButtons() override;
    BeautyTotal GetTotal() const override { return PlainTotalOf(TriedOn()); }
    bool IsBuyBlocked(const BeautyTotal& total) const override { return total.price < 1; }
    void BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) override;
    void OnClickReset() override;

private:
    Ref<SceneObject> jobWarningIcon; // in the tooltip of costumes for another job
};

class BeautyShop_CosmeticInventory : public BeautyShopNCosmeticWindow {
protected:
    void InitData() override;
    bool SoundsWhenTouched() const override { return true; }
    void BuyEndEvent(const BeautyGoods& paid) override;
    bool IsBuyBlocked(const BeautyTotal& total) const override { return total.price < 1; }
    void OnClickReset() override;
};

/// The tab for social motions, with a separate list for dances.
class BeautyShop_SocialInventory : public BeautyShopNSocialWindow {
protected:
    void UpdateSocialMotionData() override;
    bool SoundsWhenTouched() const override { return true; }
    bool IsBuyBlocked(const BeautyTotal& total) const override { return total.price < 1; }
};
