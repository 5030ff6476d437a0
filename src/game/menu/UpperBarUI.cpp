/*
 * Connects the menu, the shortcuts, the group purchase button and the background panel through
 * signals: opening the menu hides the shortcuts, the shortcut button closes the menu, and a
 * completed map change folds both.
 */
#include "game/menu/UpperBarUI.h"

#include "game/menu/GroupPurchaseButton.h"
#include "game/menu/UpperMenuListUI.h"
#include "game/menu/shortcuts/NewShortCutMenu.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(UpperBarUI);
COMPONENT(FieldGoodsUI);

void UpperBarUI::Init() {
    menu->Init();
    shortcuts->Init();
    menu->onToggle.Add(this, [this](bool open) {
        panel->SetActive(open);
        if (open) shortcuts->Hide();
    });
    menu->onChangeMenuState.Add(groupPurchase.Get(), &GroupPurchaseButton::OnChangeUpperMenuList);
    shortcuts->button->OnClick.Add(this, [this] { menu->CloseMenu(); });
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &UpperBarUI::Fold);
}

void UpperBarUI::Fold() {
    shortcuts->Hide();
    menu->CloseMenu();
    // Must come after CloseMenu, which does nothing unless the state is Open. If the state became
    // SoloField first, onToggle(false) wouldn't be raised and the panel would stay visible.
    menu->CheckMenuState();
    groupPurchase->Init();
    // Passed on by hand, because leaving SoloField raises no signal.
    groupPurchase->OnChangeUpperMenuList(menu->State());
}

void UpperBarUI::BeforePlacementDestroy() {
    menu->BeforeDestroy();
    GameSettingsManager::Instance()->OnCompletedMapChange.RemoveOwner(this);
}

void UpperBarUI::NameFields(Fields& f) {
    f("menu", menu);
    f("shortcuts", shortcuts);
    f("groupPurchase", groupPurchase);
    f("panel", panel);
}
