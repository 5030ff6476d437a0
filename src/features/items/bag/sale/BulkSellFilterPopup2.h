#pragma once
#include "features/items/bag/sale/BulkSellFilterPopup.h"
#include "features/shop/sale/SaleList.h"

/// A plainer bulk sale, for a window whose template carries it: one list without tabs and filters, sold in the order in
/// which it was marked. It opens with a Popup_Bulk_Sell_Filter2 too, and tells it of its closing.
class BulkSellFilterPopup2 : public OrvaneUIControl {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    bool IsPets() const { return uiData->type == E_BULK_SELL_TYPE::PET; }
    void ShowDetails(Ref<CommonSlot> slot);
    void AskToSell();
    void SendSellReq();
    void ResetList();

    std::shared_ptr<Popup_Bulk_Sell_Filter2> uiData;
    SaleList list;

    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<CustomTextMesh> tabTMesh, totalPrice;
    Ref<Kit2dUIItem> ResetBtn, AllSell;
    Ref<SceneObject> detailPlace;
};
