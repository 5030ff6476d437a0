#include "features/dungeon/select/DungeonTypeSelectUI.h"

#include "features/dungeon/local/tower/InfiniteTowerEntryUI.h"
#include "features/dungeon/select/DungeonSelectUI.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(DungeonTypeSelectSlotUIView);
COMPONENT(DungeonTypeSelectUI);

void DungeonTypeSelectSlotUIView::NameFields(Fields& f) {
    f("kind", kind);
    f("isOpen", isOpen);
    f("btnShow", btnShow);
    f.Action("Enter", &DungeonTypeSelectSlotUIView::Enter);
}

void DungeonTypeSelectSlotUIView::Enter() {
    if (!isOpen) return OrvaneUIManager::YesPopup(RefusalTexts::NotAvailable);
    switch (kind) {
    case 0: return void(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_DAY_DUNGEON));
    case 1: return void(OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_DungeonSelect>()));
    case 2:
        return void(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_INFINITE_TOWER,
                                                   std::make_shared<Window_InfiniteTower>()));
    case 3: return void(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_EXP_DUNGEON));
    default: return;
    }
}

void DungeonTypeSelectUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("slotUIList", slotUIList);
}

void DungeonTypeSelectUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::Dungeon, false);
}
