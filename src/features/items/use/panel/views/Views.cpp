#include "features/items/use/panel/views/Item_Detail_Equipment_Equip.h"
#include "features/items/use/panel/views/Item_Detail_Equipment_Set.h"
#include "features/items/use/panel/views/Item_Detail_Normal_Info.h"
COMPONENT(Item_Detail_Equipment_Equip);
COMPONENT(Item_Detail_Equipment_Set);
COMPONENT(Item_Detail_Normal_Info);
