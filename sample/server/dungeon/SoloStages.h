#pragma once
#include "sample/server/User.h"

struct InfiniteTowerData;

/// What the solo dungeons share. The client plays a stage by itself, in a room of its own, where the server knows the
/// monsters so as to answer blows.
namespace SoloStages {

const InfiniteTowerData& Named(int floorSeq, int from, int to); // refuses what lies outside those keys
/// Lets the character in, after the reply, and hands out the accept code.
void Start(User& user, const InfiniteTowerData& stage, GSObject& reply);
/// The stage that the report says was cleared; null for a lost one. It refuses a code that isn't due, and each counts
/// once.
const InfiniteTowerData* End(User& user, const GSObject& report, GSObject& reply);
/// The gifts of its row, and the experience.
void Pay(User& user, const InfiniteTowerData& stage, GSObject& reply);

} // namespace SoloStages
