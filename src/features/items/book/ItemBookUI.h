#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"

class ItemSlotPanel;
class Kit2dUIToggleButtonGroup;

/// The item book: all visible items, by job and by type, with their grades next to each other.
class ItemBookUI : public OrvaneUIWindow {
public:
    Signal<Ref<ItemBookUI>> OnEndItemListLoad;
    const std::vector<Ref<ItemSlotPanel>>& ItemSlotPanelList() const { return panels.rows; }

    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    float RoomForTabs() const; // in pixels
    void LayTabs();
    void ChangeSection();
    void Repaint();

    std::string m_strCurrDicKey; // key of the selected tab
    RowList<ItemSlotPanel> panels;
    Ref<Kit2dUIToggleButtonGroup> m_SideTapGroup, m_MainTapGroup;
};
