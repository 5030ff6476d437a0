#pragma once
#include "sample/server/User.h"

struct InfiniteTowerData;

/// Shared by the solo dungeons. The client runs a stage on its own, in a separate room. The server tracks its monsters
/// only to answer attacks.
namespace SoloStages {

// the stage's row; refuses if `floorSeq` isn't between `from` and `to`
const InfiniteTowerData& Named(int floorSeq, int from, int to);
/// Starts the stage after the reply, which contains the accept code.
void Start(User& user, const InfiniteTowerData& stage, GSObject& reply);
/// The stage that was cleared, or null if it was lost. Refuses a wrong accept code; each code is valid once.
const InfiniteTowerData* End(User& user, const GSObject& report, GSObject& reply);
/// Gives the stage's gifts and experience.
void Pay(User& user, const InfiniteTowerData& stage, GSObject& reply);

} // namespace SoloStages
