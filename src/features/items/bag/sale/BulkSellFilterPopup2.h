#pragma once
#include "features/items/bag/sale/BulkSellFilterPopup.h"
#include "features/shop/sale/SaleList.h"

/// A simpler bulk sale, for windows whose template contains it: one list without tabs or filters. Things are sold in
/// the order in which they were marked. It is also opened with a Popup_Bulk_Sell_Filter2.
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
