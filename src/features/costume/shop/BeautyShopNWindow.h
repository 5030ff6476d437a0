#pragma once
#include "features/costume/shop/BeautyPurchase.h"
#include "features/costume/shop/BeautyShopSlots.h"
#include "ground/core/ValueSets.h"
#include "ground/ui/widgets/lists/RowList.h"

class BeautyShopNBuyPopup;
class BeautyTill;
class FittingModel;
class Kit2dUIToggleButtonGroup;

/// Base class for the tabs of the beauty shop: lists of goods, the slots of goods being tried on, and their total
/// price. All tabs share the figure, a copy of the hero; trying things on doesn't change the hero.
class BeautyShopNWindow : public Component {
public:
    struct Shop {
        Ref<FittingModel> figure;
        Ref<BeautyShopNBuyPopup> buyPopup;
        std::function<void()> refreshListEvent; // called after a list has been rebuilt
    };
    void Init(Shop shared);
    virtual void ShowWindow();
    virtual void HideWindow() { Object().SetActive(false); }

    bool IsExistSlot() const { return !GetSlotList().empty(); }
    const std::vector<Ref<BeautyShopNListSlot>>& GetSlotList() const { return list.rows; }

    void NameFields(Fields& f) override;

protected:
    // What the tab sells, and how the player tries on the goods.
    struct Pose {
        float scale, lift;
        bool showsWeapon;
    };
    virtual Pose PoseOfFigure() const = 0;
    virtual void InitData() = 0;                                        // fills dataArray
    // the slot for trying on these goods; -1 if there is none
    virtual int GetEquipSlotIndex(const CashShopData& goods) const = 0;
    virtual bool IsSame(const CashShopData& a, const CashShopData& b) const { return &a == &b; }
    // Trying on the hero's own look empties its slot.
    virtual bool IsOwnLook(const CashShopData& /*goods*/) const { return false; }
    // shows the goods in that slot on the figure, or if it is empty, the hero's own look
    virtual void SetCharacterData(int /*slot*/) {}
    virtual BeautyShopNListSlot::Buttons GetButtons() = 0;
    virtual bool SoundsWhenTouched() const { return false; }
    void OnClickListSlot(const CashShopData& goods);
    // How goods are bought.
    virtual BeautyTotal GetTotal() const { return TotalOf(TriedOn()); }
    virtual bool IsBuyBlocked(const BeautyTotal& total) const;
    virtual void BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) = 0;
    virtual void BuyEndEvent(const BeautyGoods& paid);
    virtual void OnClickReset();

    /// Puts the goods on, or takes them off if already on. Returns false if there is no slot for them.
    bool ChangeEquipSlot(const CashShopData& goods);
    void FillEquipSlot(int slot, const CashShopData* goods);
    void ResetEquipSlot();
    const CashShopData* InSlot(int slot) const;
    BeautyGoods TriedOn() const;
    int SlotCount() const { return static_cast<int>(equipSlot.size()); }
    void PoseFigure();
    void RefreshSlotList();
    void RefreshDisplayData(); // updates prices and marks
    /// The products on the shop's tab that the hero can use.
    static BeautyGoods GoodsOf(int shopTab, bool (*fitsJob)(JobBaseType));
    static void SortByOrder(BeautyGoods& goods);

    Shop shop;
    std::vector<BeautyGoods> dataArray; // one list for each sub tab
    BeautyPurchase purchase;
    Ref<BeautyTill> till;
    Ref<Kit2dUIToggleButtonGroup> slotMenuToggle;

private:
    void OnClickBuy();
    std::vector<Ref<BeautyShopNEquipSlot>> equipSlot;
    RowList<BeautyShopNListSlot> list;
    Ref<SceneObject> equipRow;
};
