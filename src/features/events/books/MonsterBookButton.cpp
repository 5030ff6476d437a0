/*
 * Defines the HUD row for the monster book button and opens the book through the menu's own entry.
 */
#include "features/events/books/MonsterBookButton.h"

#include "engine/Fields.h"
#include "game/hud/HudWidgetRow.h"
#include "game/menu/BFMenuUI.h"

COMPONENT(MonsterBookButton);

// Defined at file scope, so the row exists without a call from the class.
static const HudWidgetRow bookButton{HudWidget::MonsterBook, "MonsterBookButton",
                                     HudWidgetRow::KeepLoose<MonsterBookButton>, HudWidgetRow::Top::Container, {},
                                     HudWidgetRow::InJapan};

void MonsterBookButton::NameFields(Fields& f) { f.Action("OpenBook", &MonsterBookButton::Open); }

void MonsterBookButton::Open() { BFMenuUI::OpenUI(MenuItemType::MonsterBook); }
