#pragma once
#include "features/costume/shop/BeautyPurchase.h"
#include "features/costume/shop/BeautyShopSlots.h"
#include "ground/core/ValueSets.h"
#include "ground/ui/widgets/lists/RowList.h"

class BeautyShopNBuyPopup;
class BeautyTill;
class FittingModel;
class Kit2dUIToggleButtonGroup;

/// A tab of the beauty shop: lists of goods, the slots of what is tried on, and what that costs together. The figure,
/// which all tabs dress, is a copy of the playing character; what it tries on changes nobody else.
class BeautyShopNWindow : public Component {
public:
    struct Shop {
        Ref<FittingModel> figure;
        Ref<BeautyShopNBuyPopup> buyPopup;
        std::function<void()> refreshListEvent; // a list has been filled anew
    };
    void Init(Shop shared);
    virtual void ShowWindow();
    virtual void HideWindow() { Object().SetActive(false); }

    bool IsExistSlot() const { return !GetSlotList().empty(); }
    const std::vector<Ref<BeautyShopNListSlot>>& GetSlotList() const { return list.rows; }

    void NameFields(Fields& f) override;

protected:
    // What a tab sells, and how it is tried on.
    struct Pose {
        float scale, lift;
        bool showsWeapon;
    };
    virtual Pose PoseOfFigure() const = 0;
    virtual void InitData() = 0;                                        // fills dataArray
    virtual int GetEquipSlotIndex(const CashShopData& goods) const = 0; // where it is tried on; -1 for nowhere
    virtual bool IsSame(const CashShopData& a, const CashShopData& b) const { return &a == &b; }
    virtual bool IsOwnLook(const CashShopData& /*goods*/) const {
        return false;
    }                                              // to try that on is to take off the rest
    virtual void SetCharacterData(int /*slot*/) {} // dresses the figure in what the slot holds, or its own look
    virtual BeautyShopNListSlot::Buttons GetButtons() = 0;
    virtual bool SoundsWhenTouched() const { return false; }
    void OnClickListSlot(const CashShopData& goods);
    // How it is bought.
    virtual BeautyTotal GetTotal() const { return TotalOf(TriedOn()); }
    virtual bool IsBuyBlocked(const BeautyTotal& total) const;
    virtual void BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) = 0;
    virtual void BuyEndEvent(const BeautyGoods& paid);
    virtual void OnClickReset();

    /// Puts it on, or takes it off if it is on. False for what has no slot.
    bool ChangeEquipSlot(const CashShopData& goods);
    void FillEquipSlot(int slot, const CashShopData* goods);
    void ResetEquipSlot();
    const CashShopData* InSlot(int slot) const;
    BeautyGoods TriedOn() const;
    int SlotCount() const { return static_cast<int>(equipSlot.size()); }
    void PoseFigure();
    void RefreshSlotList();
    void RefreshDisplayData(); // prices, and which goods are marked
    /// The products of the shop's tab that the playing character can use.
    static BeautyGoods GoodsOf(int shopTab, bool (*fitsJob)(JobBaseType));
    static void SortByOrder(BeautyGoods& goods);

    Shop shop;
    std::vector<BeautyGoods> dataArray; // for each of its own tabs
    BeautyPurchase purchase;
    Ref<BeautyTill> till;
    Ref<Kit2dUIToggleButtonGroup> slotMenuToggle;

private:
    void OnClickBuy();
    std::vector<Ref<BeautyShopNEquipSlot>> equipSlot;
    RowList<BeautyShopNListSlot> list;
    Ref<SceneObject> equipRow;
};
