#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <string>
#include <vector>

class Kit2dUIToggleButton;

/// A group of tabs, of which at most one is on. By default, the tabs are all toggle buttons below its object.
class Kit2dUIToggleButtonGroup : public Component {
public:
    Signal<Ref<Kit2dUIToggleButtonGroup>> OnChange;

    const std::vector<Ref<Kit2dUIToggleButton>>& ToggleBtns();
    int SelectedIndex() const { return selectedIndex; } // -1: none
    void SetSelectedIndex(int index);                   // an invalid index selects none
    void SetToggleButtonUsingSelectedIndex();

    /// Shows only this number of the template's tabs, side by side within a width in pixels.
    void SetDynamicTab(int tabCount, float width, float space, bool updateLabelOverflowSize);
    // These ignore an invalid index.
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
