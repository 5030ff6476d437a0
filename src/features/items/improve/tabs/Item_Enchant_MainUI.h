#pragma once
#include "features/items/improve/tabs/ImproveTab.h"

class CommonButton;
class CustomTextMesh;
class CustomUIProgressBar;

/// The bag's enchant page: up to five items are converted to experience for another. The gauge shows the expected
/// level.
class Item_Enchant_MainUI : public ImproveTab {
public:
    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

protected:
    bool Fits(const UserItemData& item) const override;
    void Choose(const Item& item) override;
    Items Chosen() const override { return materialItemList; }
    void Reset() override;

private:
    static bool CheckEnchantable(const UserItemData& item);
    bool CheckMaterialItem(const UserItemData& item) const;
    void SelectMaterialItem(const Item& item);
    void RegistMaterial(const Item& item); // selecting the same item again deselects it
    void ExtractEquipmentSlot();
    void SetMaterialSlotInfo();
    void UpdateEnchantInfo();
    void ShowLevel(float level);
    void SendEnchantReq();
    void ShowEnchantResultAnimation(const Item& previous, const Item& next);

    Item enchantItem;
    Items materialItemList; // in the order of selection, which is also sent
    float destinyValue = 0; // the level after using the materials, including the progress to the next
    float shownLevel = 0;
    int m_nCost = 0;
    bool isRunning = false; // while the gauge moves from shownLevel to destinyValue

    Ref<SceneObject> SelectGO, enchantGO;
    std::vector<Ref<SceneObject>> materialGOs;
    Ref<CommonSlot> m_TargetSlot;
    std::vector<Ref<CommonSlot>> materialSlotArr;
    Ref<CustomTextMesh> equipmentName, enchantCost;
    Ref<CustomUIProgressBar> enchantGauge;
    Ref<CommonButton> m_btnExtract, m_btnEnchant;
};
