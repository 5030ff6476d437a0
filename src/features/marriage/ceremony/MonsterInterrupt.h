#pragma once
#include "ground/ui/framework/steps/Process.h"

struct WeddingProcedureContext;

/// A monster that loves one of the couple bursts into the ceremony. Each client plays this by its own clock, up to the
/// moment when the server has real monsters appear; who came later doesn't see it.
std::shared_ptr<Process> MonsterInterrupt(WeddingProcedureContext& context);
