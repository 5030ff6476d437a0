#pragma once
#include "features/items/improve/tabs/ImproveTab.h"

class CommonButton;
class CustomTextMesh;
class MaterialSlots;

/// The bag's upgrade page: what is fully enchanted becomes the next item, some with materials.
class Item_Upgrade_MainUI : public ImproveTab {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnInventoryInfoChanged() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

protected:
    int EmptyListText() const override { return EnchantFirstText; }
    bool Fits(const UserItemData& item) const override; // CheckEnchantable
    void Choose(const Item& item) override;             // a second time: no more
    Items Chosen() const override { return selectedItem ? Items{selectedItem} : Items{}; }
    void Reset() override { Select(nullptr); }

private:
    void Select(const Item& item);
    void SetActiveMaterialPanel(bool value);
    void SendItemUpgradeReq();
    void UpgradeItem();
    void ShowResult(const Item& previous, const Item& next);

    Item selectedItem;
    int cost = 0;

    Ref<SceneObject> SelectGO, targetRoot, upgradeSlot;
    Ref<CommonSlot> m_TargetSlot;
    Ref<MaterialSlots> materialSlots;
    Ref<CustomTextMesh> equipmentName, upgradeCost;
    Ref<CommonButton> extractButton, m_btnUpgrade;
};
