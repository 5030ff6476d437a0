#pragma once
#include "ground/ui/framework/steps/Process.h"

struct WeddingProcedureContext;

/// A monster that loves the groom or the bride interrupts the ceremony. Each client plays this scene with its own
/// timing, until the server spawns real monsters. Players who arrive later don't see it.
std::shared_ptr<Process> MonsterInterrupt(WeddingProcedureContext& context);
