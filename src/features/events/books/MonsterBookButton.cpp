#include "features/events/books/MonsterBookButton.h"

#include "engine/Fields.h"
#include "game/hud/BFMenuUI.h"

COMPONENT(MonsterBookButton);

void MonsterBookButton::NameFields(Fields& f) { f.Action("OpenBook", &MonsterBookButton::Open); }

void MonsterBookButton::Open() { BFMenuUI::OpenUI(MenuItemType::MonsterBook); }
