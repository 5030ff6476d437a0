#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"

COMPONENT(Kit2dUIToggleButtonGroup);

void Kit2dUIToggleButtonGroup::NameFields(Fields& f) {
    f("toggleBtns", toggleBtns);
    f("selectedIndex", selectedIndex);
    f.Event("OnChange", OnChange);
}

const std::vector<Ref<Kit2dUIToggleButton>>& Kit2dUIToggleButtonGroup::ToggleBtns() {
    if (toggleBtns.empty()) toggleBtns = Object().GetAllInChildren<Kit2dUIToggleButton>(true);
    return toggleBtns;
}

Ref<Kit2dUIToggleButton> Kit2dUIToggleButtonGroup::Tab(int index) {
    return index >= 0 && index < std::ssize(ToggleBtns()) ? toggleBtns[static_cast<size_t>(index)] : nullptr;
}

void Kit2dUIToggleButtonGroup::OnWake() { SetUp(); }

void Kit2dUIToggleButtonGroup::SetUp() {
    for (const auto& tab : std::vector(ToggleBtns())) {
        tab->OnToggle.RemoveOwner(this);
        tab->IsInToggleGroup = true;
        tab->SetIsOn(false);
        tab->OnToggle.Add(this, &Kit2dUIToggleButtonGroup::ButtonToggle);
    }
    SetToggleButtonUsingSelectedIndex();
}

void Kit2dUIToggleButtonGroup::SetSelectedIndex(int index) {
    if (std::exchange(selectedIndex, index) != index) SetToggleButtonUsingSelectedIndex();
}

void Kit2dUIToggleButtonGroup::SetToggleButtonUsingSelectedIndex() {
    if (const auto tab = Tab(selectedIndex)) return tab->SetIsOn(true);
    selectedIndex = -1;
    ButtonToggle(nullptr);
}

void Kit2dUIToggleButtonGroup::ButtonToggle(Ref<Kit2dUIToggleButton> tab) {
    if (tab && !tab->IsOn()) return;
    for (const auto& other : std::vector(toggleBtns))
        if (other && other != tab) other->SetIsOn(false);
    if (std::exchange(selectedToggleButton, tab) == tab) return;
    const auto found = std::ranges::find(toggleBtns, tab);
    selectedIndex = tab && found != toggleBtns.end() ? static_cast<int>(found - toggleBtns.begin()) : -1;
    OnChange(this);
}

void Kit2dUIToggleButtonGroup::SetDynamicTab(int tabCount, float width, float space, bool updateLabelOverflowSize) {
    if (tabCount < 1 || ToggleBtns().empty()) return;
    if (m_SaveBtns.empty()) m_SaveBtns = toggleBtns;
    const size_t count = std::min(static_cast<size_t>(tabCount), m_SaveBtns.size());
    toggleBtns.assign(m_SaveBtns.begin(), m_SaveBtns.begin() + static_cast<ptrdiff_t>(count));

    const float gap = space / PixelsPerUnit, n = static_cast<float>(count), tabWidth = (width - (n - 1) * gap) / n;
    for (size_t i = 0; i < m_SaveBtns.size(); i++) {
        Kit2dUIToggleButton& tab = *m_SaveBtns[i];
        tab.Object().SetActive(i < count);
        if (i >= count) { // otherwise it would still be on when it is shown again
            tab.OnToggle.RemoveOwner(this);
            tab.SetToggleState(false);
            continue;
        }
        const float x = (tabWidth - width) / 2 + static_cast<float>(i) * (gap + tabWidth);
        tab.SetDynamicSprite({tabWidth, 0}, {x / PixelsPerUnit, 0, 0});
        if (!updateLabelOverflowSize) continue;
        for (const auto& text : tab.Object().GetAllInChildren<CustomTextMesh>(true))
            if (text->OverflowOptions() == TextWrapMode::ExpandHeight) {
                text->textArea.x = tabWidth / (text->Size() * PixelsPerUnit);
                text->Changed();
            }
    }
    SetUp();
}

void Kit2dUIToggleButtonGroup::SetText(int index, const std::string& text) {
    if (const auto tab = Tab(index)) tab->SetText(text);
}

void Kit2dUIToggleButtonGroup::SetText(int index, int textId) {
    if (const auto tab = Tab(index)) tab->SetText(textId);
}

void Kit2dUIToggleButtonGroup::SetBlock(int index, bool block) {
    if (const auto tab = Tab(index)) tab->SetBlock(block);
}
