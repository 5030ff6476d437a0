#include "features/pvp/PVPPlayerUI.h"

#include "engine/Pending.h"

COMPONENT(PVPPlayerUI);

void PVPPlayerUI::Init(BrawlType, int, int, Ref<ACharacterHealth>) { PENDING("the arena's plates"); }
