/*
 * Registers the popup for direct crafting, which closes when it starts.
 */
#include "features/craft/DirectCraftPopupUI.h"

COMPONENT(DirectCraftPopupUI);

void DirectCraftPopupUI::OnStart() { PENDING("direct crafting", Close()); }
