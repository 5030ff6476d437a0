#include "game/menu/shortcuts/NewShortCutMenu.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/quest/QuestRequests.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"

COMPONENT(NewShortCutMenu);

void NewShortCutMenu::Init() {
    button->OnClick.Add(this, [this] { if (!DoubleTap::IsSecondHalf()) Show(!menuRoot->ActiveSelf()); });
    questButton->OnClick.Add(this, [] { OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(0)); });
    itemInvenButton->OnClick.Add(this, [] { Window_Item_Inventory::Open(true, 0, true); });
    petInvenButton->OnClick.Add(this, [] { Window_Pet_Inventory::Open(0); });
    mailButton->OnClick.Add(this, [] { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_MAIL); });
    Hide();
}

void NewShortCutMenu::Show(bool open) {
    buttonSprite->SetSprite(open ? "c_icon_22" : "c_icon_9");
    menuRoot->SetActive(open);
}

void NewShortCutMenu::NameFields(Fields& f) {
    f("button", button);
    f("buttonSprite", buttonSprite);
    f("menuRoot", menuRoot);
    f("questButton", questButton);
    f("itemInvenButton", itemInvenButton);
    f("petInvenButton", petInvenButton);
    f("mailButton", mailButton);
}
