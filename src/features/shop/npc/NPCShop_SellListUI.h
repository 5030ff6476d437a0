#pragma once
#include "features/shop/npc/ReBuySlotTemplate.h"
#include "features/shop/sale/SaleList.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;

/// Sells the hero's items and the account's pets to an NPC: either the one in the detail panel, or all marked ones. Two
/// more tabs buy back things sold recently.
class NPCShop_SellListUI : public OrvaneUIWindow {
public:
    enum class SHOW_TYPE : int { ITEM, PET, ITEM_REBUY, PET_REBUY };

    Ref<Kit2dUIToggleButtonGroup> tabToggleGroup;
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<WrapContent> reBuyScroll;
    Ref<SceneObject> lower;
    Ref<CustomTextMesh> totalPrice, hint;

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    using Slot = Ref<CommonSlot>;
    bool IsReBuying() const { return currentListShowType >= SHOW_TYPE::ITEM_REBUY; }
    void OnChangeTabToggle();
    void ResetList();

    void ShowDetail(Slot slot);
    void SendSellItemReq(Slot shown);
    void AllSell();
    std::function<void()> Selling(const std::vector<Slot>& slots);

    ShopReBuyService ReBuyServiceHandle() const;
    void RequestReBuyList();
    void OnClickReBuyBtn(const RebuyProductSlotData& entry);

    SHOW_TYPE currentListShowType = SHOW_TYPE::ITEM;
    SaleList list;
    std::vector<RebuyProductSlotData> reBuyProductList;
    IWrapContentHelper<ReBuySlotTemplate, RebuyProductSlotData> helper;
};
