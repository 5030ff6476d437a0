#pragma once
#include "features/items/improve/tabs/ImproveTab.h"

class CheckBox;
class CommonButton;
class CustomTextMesh;
class OrvaneUIControl;

/// The bag's grinding page: each success adds to an item's figures, each attempt wears it down. One that is worn down
/// may break, unless a ticket protects it.
class Item_Grinding_MainUI : public ImproveTab {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

protected:
    int EmptyListText() const override { return TooPlainToGrindText; }
    bool Fits(const UserItemData& item) const override;
    void Choose(const Item& item) override; // a second time: no more
    Items Chosen() const override { return equipmentItem ? Items{equipmentItem} : Items{}; }
    void Reset() override { Select(nullptr); }

private:
    void Select(const Item& item);
    void SetEquipmentSlotInfo();
    void SetGrindingWarningText(int durability);
    void RequestGrindingItem();
    void OfferTickets();
    void GrindingWithoutProtectTicket();
    void SendItemGrindingReq(const Item& ticket = nullptr);
    void ShowResult(const Item& previous, const Item& next, bool isSuccess, bool isProtected);

    Item equipmentItem;
    int nCost = 0;
    Ref<OrvaneUIControl> grindingPopup; // what is asked before

    Ref<SceneObject> SelectGO, equipSlotPos;
    Ref<CommonSlot> m_TargetSlot;
    Ref<CustomTextMesh> equipmentName, durabillity, grindingCount, grindingCost, probability, grindingInfo;
    Ref<CommonButton> m_btnExtract, m_btnGrinding;
    Ref<CheckBox> useProtectTicketCheckBox;
};
