/*
 * Registers the NPC talk window as a component and defines its start.
 */
#include "npc/talk/NewCommonTalkUI.h"

COMPONENT(NewCommonTalkUI);

void NewCommonTalkUI::OnStart() { PENDING("talks with NPCs", Close()); }
