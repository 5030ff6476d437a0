#pragma once
#include "features/items/improve/tabs/ImproveTab.h"

class CommonButton;
class CustomTextMesh;
class MaterialSlots;

/// The bag's upgrade page: turns a fully enchanted item into the next one. Some upgrades need materials.
class Item_Upgrade_MainUI : public ImproveTab {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnInventoryInfoChanged() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

protected:
    int EmptyListText() const override { return EnchantFirstText; }
    bool Fits(const UserItemData& item) const override;
    void Choose(const Item& item) override;             // selecting the same item again deselects it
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
