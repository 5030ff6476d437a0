#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonSlot;
class ItemSlotPanel;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;

/// The item book: every item that it may show, by who wears it and by type, each with its grades side by side.
class ItemBookUI : public OrvaneUIWindow {
public:
    Signal<Ref<ItemBookUI>> OnEndItemListLoad;
    const std::vector<Ref<ItemSlotPanel>>& ItemSlotPanelList() const { return m_ItemSlotPanelList; }

    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void ChangeSection();
    void Repaint();

    std::string m_strCurrDicKey; // of the tab that shows
    std::vector<Ref<ItemSlotPanel>> m_ItemSlotPanelList;
    Ref<Kit2dUIToggleButtonGroup> m_SideTapGroup, m_MainTapGroup;
    Ref<Kit2dUIScrollableArea> m_MainScroll;
    Ref<ItemSlotPanel> m_ItemSlotPanelTemplate;
};
