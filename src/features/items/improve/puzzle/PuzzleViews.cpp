/*
 * Registers the three socket views of the detail panel as components.
 */
#include "features/items/improve/puzzle/PuzzleViews.h"

COMPONENT(Item_Detail_Equipment_Puzzle);
COMPONENT(Item_Detail_PuzzleEnchant);
COMPONENT(Item_Detail_PuzzleInfo);
