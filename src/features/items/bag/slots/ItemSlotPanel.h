#pragma once
#include "ground/ui/widgets/lists/CommonSlotPanel.h"

class CustomTextMesh;

/// A titled strip of items of the table. It comes from the SlotPoolManager.
class ItemSlotPanel : public Component, public ISlot {
public:
    /// Only what the books show.
    void Init(std::vector<const ItemGameData*> ItemDataList, CommonSlot::OnSlot ClickEvent, int coll_size_count);
    void SetTitle(bool bValue);
    void UpdateUIItem() { if (m_CommonSlotPanel) m_CommonSlotPanel->UpdateUIItem(); }
    Ref<CommonSlotPanel> Panel() const { return m_CommonSlotPanel; }

    void OnInitInPoolMng() override { SetTitle(true); }
    void OnDestroyInPoolMng() override { if (m_CommonSlotPanel) m_CommonSlotPanel->RemoveSlotList(); }
    void NameFields(Fields& f) override;

private:
    Ref<CommonSlotPanel> m_CommonSlotPanelTemplate, m_CommonSlotPanel;
    Ref<CustomTextMesh> m_textTitle;
    Ref<SceneObject> m_spriteTitle;
};
