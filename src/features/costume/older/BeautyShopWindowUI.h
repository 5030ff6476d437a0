#pragma once
#include "features/costume/shop/BeautyShopNBuyPopup.h"
#include "features/costume/shop/BeautyShopNUI.h"
#include "features/costume/shop/BeautyShopTabs.h"

// The first beauty shop. Nothing in the game leads to it. It lists the same goods, but dresses the layer of worn
// costumes, knows no discount for sets, and buys each costume for itself.

class BeautyShopWindowUI : public BeautyShopNUI {
public:
    void SetScreen(const OpenRequest& data) override;
};

/// A line of its lists, with one tag at most. Its costumes are tried on by their button too.
class BeautyShopItemSlot : public BeautyShopNListSlot {
protected:
    void ShowTags() override;
    std::string TimeLeft() const override;
    void SetViewBtn() override;
};

/// Who a costume is for, and the options that it can get.
std::string InfoOf(const ItemGameData& costume);

/// Names what the goods give together, and wants diamonds for them, whatever their currency.
class BeautyShopBuyPopup : public BeautyShopNBuyPopup {
public:
    void NameFields(Fields& f) override;

protected:
    void SetDisplayData(const BeautyGoods& goods) override;
    bool CanPay() const override;

private:
    Ref<CustomTextMesh> setEffectText;
};

/// Without discounts.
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
    Ref<SceneObject> jobWarningIcon; // over the tooltip, of what is for another job
};

class BeautyShop_CosmeticInventory : public BeautyShopNCosmeticWindow {
protected:
    void InitData() override;
    bool SoundsWhenTouched() const override { return true; }
    void BuyEndEvent(const BeautyGoods& paid) override;
    bool IsBuyBlocked(const BeautyTotal& total) const override { return total.price < 1; }
    void OnClickReset() override;
};

/// With a list of its own for dances.
class BeautyShop_SocialInventory : public BeautyShopNSocialWindow {
protected:
    void UpdateSocialMotionData() override;
    bool SoundsWhenTouched() const override { return true; }
    bool IsBuyBlocked(const BeautyTotal& total) const override { return total.price < 1; }
};
