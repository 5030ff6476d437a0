#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"

class ItemSlotPanel;
class Kit2dUIToggleButtonGroup;

/// The item book: every item that it may show, by who wears it and by type, each with its grades side by side.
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

    std::string m_strCurrDicKey; // of the tab that shows
    RowList<ItemSlotPanel> panels;
    Ref<Kit2dUIToggleButtonGroup> m_SideTapGroup, m_MainTapGroup;
};
