#include "features/marriage/ui/WeddingBoard.h"

#include "engine/Pending.h"

COMPONENT(WeddingBoard);

void WeddingBoard::InitBoard() { PENDING("the wedding board"); }
