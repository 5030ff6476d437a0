#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <string>
#include <vector>

class Kit2dUIToggleButton;

/// Tabs, of which at most one is on. Unless a template lists them, they are the toggle buttons below its object.
class Kit2dUIToggleButtonGroup : public Component {
public:
    Signal<Ref<Kit2dUIToggleButtonGroup>> OnChange;

    const std::vector<Ref<Kit2dUIToggleButton>>& ToggleBtns();
    int SelectedIndex() const { return selectedIndex; } // -1 for none
    void SetSelectedIndex(int index);                   // outside the tabs: none
    void SetToggleButtonUsingSelectedIndex();

    /// Shows so many of the template's tabs, side by side over a width in pixels.
    void SetDynamicTab(int tabCount, float width, float space, bool updateLabelOverflowSize);
    // An index beyond the tabs does nothing.
    void SetText(int index, const std::string& text);
    void SetText(int index, int textId);
    void SetBlock(int index, bool block);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Ref<Kit2dUIToggleButton> Tab(int index);
    void SetUp();
    void ButtonToggle(Ref<Kit2dUIToggleButton> tab);

    std::vector<Ref<Kit2dUIToggleButton>> toggleBtns, m_SaveBtns;
    int selectedIndex = 0;
    Ref<Kit2dUIToggleButton> selectedToggleButton;
};
