#include "ground/ui/widgets/popups/MainWindow.h"

#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

COMPONENT(MainWindow);
COMPONENT(MainWindowView);

void MainWindow::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    tabView->Object().SetLocalPosition({0, 0, -10});
}

void MainWindow::GetView() {
    tabView = viewObject->Get<MainWindowView>();
    tabView->toggleGroup->OnChange.Add(this, &MainWindow::OnChangeMenuToggle);
}

void MainWindow::SetScreen(const OpenRequest& data) {
    const auto tabs = tabView->toggleGroup;
    isSelectScreen = data != nullptr;
    if (!data || data->screen == UIScreen::WINDOW_MAIN_CHARACTER_STATUS_DEFAULT) tabs->SetSelectedIndex(0);
    else if (data->screen == UIScreen::WINDOW_ACCOUNT_BOARD) tabs->SetSelectedIndex(1);
    OnChangeMenuToggle(tabs); // called directly, as the tab may already have been selected
    if (data) tabView->currActiveView->Init(data, true);
    isSelectScreen = false;
}
