#pragma once
#include "ground/ui/framework/steps/Process.h"

struct WeddingInfo;
struct WeddingProcedureContext;

/// The steps of the whole ceremony.
namespace CeremonyScript {

Processes ForAll(WeddingProcedureContext& context, const WeddingInfo& wedding);
// additional steps for the couple, which run at the same time
Processes ForTheCouple(WeddingProcedureContext& context, const WeddingInfo& wedding);

} // namespace CeremonyScript
