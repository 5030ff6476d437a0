/*
 * Switches between the tabs of a window. The first selection of a tab creates its view from the
 * template with the same index; later ones only activate the stored object again.
 */
#include "ground/ui/framework/windows/OrvaneUITabWindow.h"

#include "engine/Fields.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

COMPONENT(OrvaneUITabView);

void OrvaneUITabView::NameFields(Fields& f) {
    f("toggleGroup", toggleGroup);
    f("viewTemplates", viewTemplates);
}

void OrvaneUITabWindow::OnChangeMenuToggle(Ref<Kit2dUIToggleButtonGroup> group) {
    // With three templates, only indices 0 to 2 pass, so the lookups below stay in range.
    if (group->SelectedIndex() < 0 || group->SelectedIndex() >= tabView->toggleButtonCount()) return;
    const auto index = static_cast<size_t>(group->SelectedIndex());
    tabView->viewObjects.resize(tabView->viewTemplates.size());
    auto tab = tabView->viewObjects[index];
    if (tab) tab->SetActive(true);
    else {
        tab = tabView->viewObjects[index] = CreateChildUIObject(tabView->viewTemplates[index], true);
        if (!isSelectScreen) tab->Get<OrvaneUIBase>()->Init(nullptr, true);
    }
    // If the same tab is selected again, both views are equal and it stays active.
    const auto before = std::exchange(tabView->currActiveView, tab->Get<OrvaneUIBase>());
    if (before && before != tabView->currActiveView) before->Object().SetActive(false);
}
