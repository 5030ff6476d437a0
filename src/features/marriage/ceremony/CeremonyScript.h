#pragma once
#include "ground/ui/framework/steps/Process.h"

struct WeddingInfo;
struct WeddingProcedureContext;

/// The steps of the whole ceremony.
namespace CeremonyScript {

Processes ForAll(WeddingProcedureContext& context, const WeddingInfo& wedding);
Processes ForTheCouple(WeddingProcedureContext& context, const WeddingInfo& wedding); // runs at the same time

} // namespace CeremonyScript
