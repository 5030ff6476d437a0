/*
 * Marks leaving fields with a time limit as pending.
 */
#include "features/craft/GatheringCommands.h"

#include "engine/Pending.h"
#include "game/field/MultiGameManager.h"

void GatheringCommands::RequestExitBehemoth() { PENDING("fields with a time limit"); }
