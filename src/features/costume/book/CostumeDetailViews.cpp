#include "features/costume/book/CostumeDetailViews.h"

COMPONENT(Item_Detail_Costume_Info);
COMPONENT(Item_Detail_Costume_Set);
