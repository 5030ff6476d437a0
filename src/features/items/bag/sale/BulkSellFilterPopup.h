#pragma once
#include "features/shop/npc/ReBuySlotTemplate.h"
#include "features/shop/sale/SaleCandidates.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CheckBox;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;

enum class E_BULK_SELL_TYPE : int { ITEM, PET };

/// Opens the bulk sale of items or pets. The popup only selects them: `applyDelegate` must sell the given serial
/// numbers, and then call `done`.
struct Popup_Bulk_Sell_Filter2 : UICreateData {
    using Apply = std::function<void(const std::vector<int64_t>& serials, std::function<void()> done)>;
    Popup_Bulk_Sell_Filter2(E_BULK_SELL_TYPE type, Apply applyDelegate, std::function<void()> refreshDelegate = {});
    E_BULK_SELL_TYPE type;
    Apply applyDelegate;
    std::function<void()> refreshDelegate; // called after something was bought back
    std::function<void()> cancelDelegate;  // called when a BulkSellFilterPopup2 closes
};

class BulkSellFilterPopup : public OrvaneUIWindow {
public:
    enum class TabType : int { Inventory, Select, ReBuy };

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    using Goods = SaleCandidates::Goods;
    TabType Tab() const;
    bool IsPets() const { return data->type == E_BULK_SELL_TYPE::PET; }
    void Repaint(); // updates the candidates, the total price and the current tab
    void ShowSlots(const std::vector<Goods>& shown);
    void ShowTotal();

    bool IsSelected(const Goods& goods) const;
    void OnSelectItem(Ref<CommonSlot> slot);
    void Select(const Goods& goods);
    void Deselect(const Goods& goods);
    void OnCleckSelectFiltering();
    void AskToSell();
    void SendSellReq();
    void ResetList();

    ShopReBuyService ReBuyService() const;
    void OnReBuyScroll();
    void OnClickReBuyBtn(const RebuyProductSlotData& entry);

    std::shared_ptr<Popup_Bulk_Sell_Filter2> data;
    std::vector<Goods> selectedGoodsList;
    std::vector<Ref<CommonSlot>> slotList;
    std::vector<RebuyProductSlotData> reBuyItemList;
    IWrapContentHelper<ReBuySlotTemplate, RebuyProductSlotData> helper;
    bool needsRepaint = false;

    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<Kit2dUIToggleButtonGroup> dynamicTab;
    Ref<CustomTextMesh> textTotalPrice;
    Ref<Kit2dUIItem> btnReset, btnSell, btnSelect;
    std::vector<Ref<CheckBox>> filterItem, filterPet; // in the order of SaleFilter
    Ref<SceneObject> itemFilters, petFilters, footerRoot, emptyText;
    Ref<WrapContent> scroll;
};
