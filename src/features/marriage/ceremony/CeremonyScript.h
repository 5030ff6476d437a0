#pragma once
#include "ground/ui/framework/steps/Process.h"

struct WeddingInfo;
struct WeddingProcedureContext;

/// The ceremony from the first word to the last.
namespace CeremonyScript {

Processes ForAll(WeddingProcedureContext& context, const WeddingInfo& wedding);
Processes ForTheCouple(WeddingProcedureContext& context, const WeddingInfo& wedding); // beside that

} // namespace CeremonyScript
