#pragma once
#include "ground/ui/framework/steps/Process.h"

struct WeddingProcedureContext;

/// What the groom and the bride have to do themselves. They hear from the scene: "GGR" and "GCR" (the groom is ready,
/// or not any more), "BGR" and "BCR" (the bride), "RSF", "WSF" and "BTF" (the server refused to take their readiness,
/// to start, to have the bouquet tossed: with the ResultCode), "PEN" and "PEX" (somebody has entered, is leaving),
/// "PCC" (one of the two may have come or gone).
namespace CoupleTasks {

std::shared_ptr<Process> InviteFriends(WeddingProcedureContext& context);
std::shared_ptr<Process> GetReady(WeddingProcedureContext& context, bool groomReady, bool brideReady);
std::shared_ptr<Process> ReadyBouquet(WeddingProcedureContext& context);

} // namespace CoupleTasks
