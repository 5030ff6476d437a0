#pragma once
#include "ground/ui/framework/steps/Process.h"

struct WeddingProcedureContext;

/// The groom's and the bride's tasks before and during the ceremony. The scene sends them messages: "GGR" and "GCR"
/// (the groom is ready, or no longer ready), "BGR" and "BCR" (the same for the bride), "RSF", "WSF" and "BTF" (the
/// server refused to set the player ready, to start, or to toss the bouquet; with the ResultCode), "PEN" and "PEX" (a
/// player has entered, or is leaving), "PCC" (one of the couple may have entered or left).
namespace CoupleTasks {

std::shared_ptr<Process> InviteFriends(WeddingProcedureContext& context);
std::shared_ptr<Process> GetReady(WeddingProcedureContext& context, bool groomReady, bool brideReady);
std::shared_ptr<Process> ReadyBouquet(WeddingProcedureContext& context);

} // namespace CoupleTasks
