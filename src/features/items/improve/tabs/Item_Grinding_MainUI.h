#pragma once
#include "features/items/improve/tabs/ImproveTab.h"

class CheckBox;
class CommonButton;
class CustomTextMesh;
class OrvaneUIControl;

/// The bag's grinding page: a success improves an item's stats, and each attempt reduces its durability. Without any
/// durability left the item may break, unless a ticket protects it.
class Item_Grinding_MainUI : public ImproveTab {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

protected:
    int EmptyListText() const override { return TooPlainToGrindText; }
    bool Fits(const UserItemData& item) const override;
    void Choose(const Item& item) override; // selecting the same item again deselects it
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
    Ref<OrvaneUIControl> grindingPopup; // the open confirmation

    Ref<SceneObject> SelectGO, equipSlotPos;
    Ref<CommonSlot> m_TargetSlot;
    Ref<CustomTextMesh> equipmentName, durabillity, grindingCount, grindingCost, probability, grindingInfo;
    Ref<CommonButton> m_btnExtract, m_btnGrinding;
    Ref<CheckBox> useProtectTicketCheckBox;
};
