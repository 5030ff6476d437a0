/*
 * Leads from one popup to the separate books and starts a guide for them. Both signals bound on
 * waking run the same check, so a guide can begin after a UI change or as soon as a new guide
 * tutorial is announced.
 */
#include "features/items/book/BookSelectUI.h"

#include "game/Window.h"
#include "game/menu/BFMenuUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(BookSelectUI);

void BookSelectUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f.Action("OpenPets", &BookSelectUI::OpenPets);
    f.Action("OpenMonsters", &BookSelectUI::OpenMonsters);
    f.Action("OpenItems", &BookSelectUI::OpenItems);
    f.Action("OpenCostumes", &BookSelectUI::OpenCostumes);
}

void BookSelectUI::OnWake() {
    OrvaneUIManager::Instance()->OnAfterChangeUI.Add(this, &BookSelectUI::StartGuides);
    TutorialManager::Instance()->OnNewGuideTutorial.Add(this, &BookSelectUI::StartGuides);
}

void BookSelectUI::StartGuides() {
    if (hasTaught || !OrvaneUIManager::FindTopUIControlByUIView(UIControlType::GAME_POPUP_BOOK_SELECT)) return;
    using enum eGuideTutorial;
    // The order is the priority: PetBook is tried first, and returning once a guide is playing
    // keeps the later books from starting theirs over it.
    for (const eGuideTutorial book : {PetBook, MonsterBook, ItemBook}) {
        TutorialManager::Instance()->OnGuideTutorial(book, false);
        if ((hasTaught = TutorialManager::Instance()->isPlayingGuideTutorial())) return;
    }
}

void BookSelectUI::OpenPets() { BFMenuUI::OpenUI(MenuItemType::PetBook); }
void BookSelectUI::OpenMonsters() { BFMenuUI::OpenUI(MenuItemType::MonsterBook); }
void BookSelectUI::OpenItems() { BFMenuUI::OpenUI(MenuItemType::ItemBook); }

void BookSelectUI::OpenCostumes() {
    // Costumes have no condition of their own; this window opens only when the ItemBook content
    // does.
    if (TutorialManager::Instance()->GetOpenContents(eGuideTutorial::ItemBook, true))
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_COSTUMEBOOK);
}
