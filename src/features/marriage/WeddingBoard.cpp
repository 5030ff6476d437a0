/*
 * Registers the WeddingBoard component and passes its InitBoard on to PENDING.
 */
#include "features/marriage/WeddingBoard.h"

#include "engine/Pending.h"

COMPONENT(WeddingBoard);

void WeddingBoard::InitBoard() { PENDING("the wedding board"); }
